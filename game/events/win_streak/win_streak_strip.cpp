/*
 * Shows five neighbouring steps of the ladder, with the portrait on the player's own and nodes on
 * the other four. Show picks the steps and places, and SetData gives each node its look: an
 * unclaimed box, or else a number.
 */
#include "game/events/win_streak/win_streak_strip.h"

#include <algorithm>

#include "game/core/looks.h"
#include "game/events/win_streak/win_streak_mgr.h"
#include "game/state/timed_privilege.h"

namespace {

Orvane_WinStreakMgr& Streak() { return Orvane_WinStreakMgr::GetInstance(); }

void Put(engine::Component& what, const UIElement& place) {
  what.GetObject().SetParent(place, false);
  what.GetRect()->SetAnchoredPosition({0, 0});
}

}  // namespace

void Orvane_UIWinStreakLoseNodeWidget::SetData(int stage, bool reached) {
  bool box = Streak().HasUnclaimedBox(stage);
  node_img()->SetActive(!box);
  box_go()->SetActive(box);
  if (box) {
    // The pointer is not null here, because HasUnclaimedBox has already found the row.
    Orvane_SpriteName icon = Streak().FindWinStreakStage(stage)->Icon;
    box_go_box_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));
    return box_go_box_img().image().SetNativeSize();
  }
  node_img().image().SetSprite(GetObject().Data(reached ? "CompleteSp" : "NormalSp"));
  node_img_stage_count_txt().text().SetText(std::to_string(stage));
  node_img_stage_count_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(reached ? 0x2A75A1 : 0xA05119));
}

void Orvane_UIWinStreakLoseWidget::Attached() {
  Orvane_UIWinStreakLoseWidgetBinding::Attached();
  places_ = {pos_0_rect(), pos_1_rect(), pos_2_rect(), pos_3_rect(), pos_4_rect()};
  box_places_ = {box_0_rect(), box_1_rect(), box_2_rect(), box_3_rect(), box_4_rect()};
  nodes_.Init(m_UI_WIN_STREAK_LOSE_NODE_WIDGET, &GetObject());
  portrait_ = MakeWidget<Orvane_UIPortraitNode>(m_UI_PORTRAIT_NODE, &GetObject());
  portrait_->SetRaycast(false);
  portrait_->GetObject().SetLocalScale(0.6f);
}

// The player in the middle, but near the ends of the ladder.
void Orvane_UIWinStreakLoseWidget::Show() {
  // Step zero is shown as step 1, as the strip has no place for the ground.
  int top = Streak().GetWinStreakMaxStage(), streak = std::max(Streak().Step(), 1);
  // With a top of 70, step 10 shows 8 to 12 with him in the middle, step 1 shows 1 to 5, and step
  // 70 shows 66 to 70.
  int first = std::max(1, std::min(streak + 2, top) - 4);
  portrait_->SetPortrait(PrefsStore::GetInt(cv_Z4K9PortraitId));
  portrait_->SetGoldFrame(Orvane_GoldPortraitPrivilege::GetInstance().IsActive());
  Put(*portrait_, places_[static_cast<size_t>(streak - first)]);
  nodes_.Show(places_.size() - 1, [&](Orvane_UIWinStreakLoseNodeWidget& node, size_t i) {
    int stage = first + static_cast<int>(i);
    // Skips his own step: with steps 8 to 12 and him on 10, the nodes get 8, 9, 11 and 12.
    if (stage >= streak) ++stage;
    auto place = static_cast<size_t>(stage - first);
    Put(node, Streak().HasUnclaimedBox(stage) ? box_places_[place] : places_[place]);
    node.SetData(stage, stage < streak);
  });
  engine::Shake(GetRect(), 0.5, 8, 12, 0).SetDelay(0.6);
}
