/*
 * Fills the key hunt's small widgets and moves them: prize and toy pictures, the particle effects
 * behind them, and the curved flight. Each widget owns a CollectEffects, which holds at most one
 * running particle per effect from Show until Hide gives it back.
 */
#include "game/events/collect_activity/collect_widgets.h"

#include "game/core/looks.h"
#include "game/core/view_flow.h"
#include "game/widgets/prop_widgets.h"

void CollectEffects::Show(engine::Object& picture, CollectEffect effect) {
  static constexpr Orvane_PrefabName kNames[] = {m_EFFECT_COLLECT_ACTIVITY_IDLE, m_EFFECT_COLLECT_ACTIVITY_TRAIL,
                                                 m_EFFECT_COLLECT_ACTIVITY_EXPLODE};
  auto& shown = shown_[static_cast<size_t>(effect)];
  // An effect that is still held is not started again, so repeated calls are harmless until Hide
  // empties the slot.
  if (shown) return;
  shown = ParticleMgr::GetInstance().Play(kNames[static_cast<size_t>(effect)], 0, 0, 0, false, &picture);
  const auto* canvas = picture.Get<engine::Canvas>();
  if (!shown || !canvas) return;
  shown->SetSortingLayer(canvas->SortingLayer());
  // One below the picture's canvas puts the particles behind it: a canvas at order 10 gives 9.
  shown->SetOrder(canvas->SortingOrder() - 1);
}

void CollectEffects::Hide(CollectEffect effect) {
  // The slot is emptied in the same step, so the next Show plays the effect anew.
  ParticleMgr::GetInstance().Recycle(std::exchange(shown_[static_cast<size_t>(effect)], nullptr));
}

void CollectEffects::HideAll() {
  for (CollectEffect effect : {CollectEffect::kIdle, CollectEffect::kTrail, CollectEffect::kExplode}) Hide(effect);
}

// Double keys have a large picture only here.
void Orvane_UICollectActivityAward::SetAward(const Orvane_PropConfig& award) {
  // Runs first for all prizes; for double keys the lines below then replace its picture and
  // outline.
  ShowReward(award_img(), award_count_txt(), award, true);
  if (award.type != fr_InfinityDoubleCollect) return;
  award_img()->SetActive(true);
  award_img().image().SetSprite(
      Orvane_ResMgr::GetInstance().GetSprite(q_UI_ICON_COMMON_PROP_INFINITY_DOUBLE_COLLECT_BANNER));
  award_count_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(0x93182F));
}

void Orvane_CollectActivityItem::SetItem(const std::string& toy, int count) {
  item_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetEntitySprite(toy));
  count_txt().text().SetText(count < 2 ? "" : "x" + std::to_string(count));
}

engine::Tween FlyInBow(engine::Rect& rect, glm::vec2 to, float lead, float bend, double seconds) {
  glm::vec2 from = rect.AnchoredPosition(), way = to - from;
  // Turns the way a quarter to the right for the bend. From (0, 0) to (100, 0) with lead 0.5 and
  // bend 0.2 the middle is (50, -20).
  glm::vec2 middle = from + lead * way + bend * glm::vec2(way.y, -way.x);
  // Holds the rect by reference, so the rect has to outlive the tween.
  auto fly = [=, &rect](float t) { rect.SetAnchoredPosition(CommonUtil::QuadBezier(t, from, middle, to)); };
  return engine::FromTo(0, 1, seconds, fly).SetTarget(&rect).SetEase(engine::Ease::kInSine);
}
