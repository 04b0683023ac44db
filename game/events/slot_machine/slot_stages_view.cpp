/*
 * Fills the popup that lists the stages: the track makes a row for each stage, and the row shows
 * its awards with plus signs between them, or a single box. Rows are told their state again on
 * each OnShow, while their awards are built once. The lock and the sign for a finished stage
 * follow from that state.
 */
#include "game/events/slot_machine/slot_stages_view.h"

#include <algorithm>

#include "game/widgets/box_bubble.h"
#include "game/widgets/joining.h"
#include "game/widgets/prop_widgets.h"
#include "game/widgets/time_left.h"

void Orvane_UISlotActivityShowAward::SetAward(const Orvane_PropConfig& award) {
  ShowReward(award_img(), award_count_txt(), award, true);
  Fit();
}

void Orvane_UISlotActivityShowAward::SetBox(const std::vector<Orvane_PropConfig>& awards) {
  award_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(q_UI_ICON_COMMON_SLOT_ACT_BOX));
  award_count_txt().text().SetText("");
  // The bubble keeps its own copy of the list, so it does not depend on the caller's.
  BubbleOnTap(award_img(), [awards] { return awards; });
  Fit();
}

// Pictures come in all sizes.
void Orvane_UISlotActivityShowAward::Fit() {
  constexpr float kSize = 100;
  award_img().image().SetNativeSize();
  glm::vec2 size = award_img().rect().Size();
  GetRect()->SetSize(size);
  // The longer side becomes 100: a picture of 200 by 150 is scaled by 0.5 to 100 by 75. The 1
  // keeps an empty size from dividing by zero.
  GetObject().SetLocalScale(kSize / std::max({size.x, size.y, 1.0f}));
}

void Orvane_UISlotActivityShowNode::Attached() {
  Orvane_UISlotActivityShowNodeBinding::Attached();
  awards_.Init(m_UI_SLOT_ACTIVITY_SHOW_AWARD, award_pos_rect());
  plus_signs_.Init(m_UI_SLOT_ACTIVITY_SHOW_ADD, award_pos_rect());
}

void Orvane_UISlotActivityShowNode::SetStage(const SlotStageConfig& stage, StageState state) {
  // Compares addresses, so stage must be the very element of GetSlotStages(); a copy would never
  // count as the last.
  bool last = &stage == &Orvane_SlotMachineMgr::GetSlotStages().back();
  normal_bg_go()->SetActive(!last);
  special_bg_go()->SetActive(last);
  award_pos_rect()->SetActive(state != StageState::kDone);
  complete_go()->SetActive(state == StageState::kDone);
  lock_go()->SetActive(state == StageState::kLocked);
  if (!awards_.Shown().empty()) return;  // a stage keeps its row
  if (stage.ShowAsBox) return awards_.Take().SetBox(stage.Awards);
  for (const Orvane_PropConfig& award : stage.Awards) {
    // Skipped for the first award, so three awards get two signs.
    if (!awards_.Shown().empty()) plus_signs_.Take();
    awards_.Take().SetAward(award);
  }
}

void Orvane_UISlotActivityShowView::OnInit() {
  PopupView::OnInit();
  track_.Init(main_rect_activity_rect(), {.row = m_UI_SLOT_ACTIVITY_SHOW_NODE, .gap = 20, .small_dots = true});
  main_rect_info_btn().button().OnClick = [] {
    OpenNext(dz_SlotActivityShow, dz_SlotActivityInfo, {dz_SlotActivityShow});
  };
  FollowTimeLeft(main_rect_time_left_time_left_txt(),
                 [] { return Orvane_SlotMachineMgr::GetInstance().GetSlotMachineTimeLeft(); });
}

void Orvane_UISlotActivityShowView::OnShow() {
  const auto& stages = Orvane_SlotMachineMgr::GetSlotStages();
  track_.Show(stages.size(), Orvane_SlotMachineMgr::GetSlotStageIndex(),
              [&](Orvane_UISlotActivityShowNode& row, int stage, StageState state) {
                row.SetStage(stages[static_cast<size_t>(stage)], state);
              });
}
