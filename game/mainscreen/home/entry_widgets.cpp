/*
 * Gives the small widgets of home their looks and motions. The hint for double collecting looks up
 * its remaining time itself, while the others show what their callers hand them. The ring keeps
 * its last share, from which its next animation starts, and the two animations are tasks that a
 * caller can await.
 */
#include "game/mainscreen/home/entry_widgets.h"

#include <algorithm>

#include "engine/motion/tween.h"
#include "game/core/common_texts.h"
#include "game/state/item_mgr.h"

using engine::Ease;

void Orvane_UIMainDoubleCollectHint::Attached() {
  Orvane_UIMainDoubleCollectHintBinding::Attached();
  WantUpdates(true);
  Refresh();
}

void Orvane_UIMainDoubleCollectHint::Refresh() {
  float seconds = Orvane_ItemMgr::GetInstance().GetInfinitySeconds(fr_InfinityDoubleCollect);
  show_go()->SetActive(seconds > 0);
  if (seconds > 0) CommonUtil::ShowCountdown(&show_go_double_collect_hint_time_left_txt().text(), seconds);
}

void Orvane_UIMainDoubleCollectHint::Update() {
  // Update may come with each frame; look_ lets one through each second.
  if (!look_.Due()) return;
  Refresh();
}

void Orvane_UIMainShowEntryCollectWidget::Show(const engine::Sprite* sprite, int count, float scale) {
  engine::Image& image = show_img().image();
  image.SetSprite(sprite);
  // Back to the sprite's own size first, else the scale would multiply onto the size from the last
  // call.
  image.SetNativeSize();
  image.GetRect()->SetSize(image.GetRect()->Size() * scale);
  count_txt().text().SetText(count < 2 ? "" : "+" + std::to_string(count));
}

// Both ends of the ring lie hidden at its foot.
void Orvane_UIMainCircleProWidget::SetProgress(float share) {
  constexpr float kEmpty = 0.071f, kFull = 0.925f;
  progress_ = std::clamp(share, 0.0f, 1.0f);
  // Comparing with 1 is exact here, because the clamp returns 1 itself for any share of 1 or more.
  pro_full_go()->SetActive(progress_ == 1);
  // Maps the share to the visible part of the ring: half gives 0.071 + 0.5 * 0.854 = 0.498.
  pro_img().image().SetFillAmount(kEmpty + progress_ * (kFull - kEmpty));
}

engine::Task Orvane_UIMainCircleProWidget::AnimateProgress(float share) {
  // Clamped before the motion, else a share of 2 would fill the ring early and spend the rest of
  // the time standing still.
  float end = std::clamp(share, 0.0f, 1.0f);
  engine::Tween fill = engine::FromTo(progress_, end, 0.5, [this](float now) { SetProgress(now); });
  co_await fill.SetTarget(this).SetEase(Ease::kOutSine);
}

engine::Task Orvane_UIMainFlyStarWidget::Play(glm::vec2 from, glm::vec2 to) {
  engine::Object *place = pos_rect(), *star = pos_rect_star_img();
  engine::CanvasGroup* group = &pos_rect().group();
  engine::Rect *way = place->GetRect(), *wobble = star->GetRect();
  group->SetAlpha(0);
  way->SetAnchoredPosition(from);
  wobble->SetAnchoredPosition({0, 0});
  place->SetLocalScale(1);
  place->SetLocalAngles({0, 0, -5});
  auto turn = [](engine::Object* object, float angle, double seconds) {
    return engine::RotateTo(object, {0, 0, angle}, seconds);
  };
  // The star arrives within 0.2 seconds, wobbles until 0.53 and rests until 0.63. Then it drops to
  // the widget's own origin while it shrinks and fades, and everything ends at 1.13.
  engine::Sequence all;
  all.Insert(0, engine::Move(way, to, 0.2).SetEase(Ease::kOutCubic));
  all.Insert(0, engine::Fade(group, 1, 0.2).SetEase(Ease::kInSine));
  all.Insert(0, turn(place, 0, 0.2).SetEase(Ease::kInCubic));
  all.Insert(0.2, turn(star, 5, 0.165).SetEase(Ease::kOutQuart));
  all.Insert(0.2, engine::Move(wobble, {10, 0}, 0.1).SetEase(Ease::kInOutSine));
  all.Insert(0.365, turn(star, 0, 0.165).SetEase(Ease::kInQuart));
  all.Insert(0.63, engine::Move(way, {0, 0}, 0.5).SetEase(Ease::kInBack));
  all.Insert(0.63, turn(star, 5, 0.1).SetEase(Ease::kInSine));
  all.Insert(0.73, engine::ScaleTo(place, 1.05f, 0.1).SetEase(Ease::kOutSine));
  all.Insert(0.83, engine::ScaleTo(place, 0, 0.3).SetEase(Ease::kInSine));
  all.Insert(0.83, turn(star, -15, 0.3).SetEase(Ease::kOutSine));
  all.Insert(0.83, engine::Fade(group, 0, 0.3).SetEase(Ease::kInCubic));
  co_await all;
}
