/*
 * Explains the mission step by step and shows how far the player has come through its stages.
 * OnInit makes one box per stage along the progress bar, and OnShow fills the bar and opens the
 * boxes already won, so OnInit must have run first. The ranking hides its content before it opens
 * this view, and OnClose sends the event that brings it back.
 */
#include "game/events/space_mission/space_mission_info_view.h"

#include "game/core/localization.h"
#include "game/core/res_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/widgets/pop_in_turn.h"

namespace {

Orvane_SpaceMissionMgr& Mission() { return Orvane_SpaceMissionMgr::GetInstance(); }

}  // namespace

void Orvane_UISpaceMissionBox::SetBox(int stage, bool open) {
  box_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(Mission().GetSpaceMissionBoxSprite(stage, open)));
  box_img().image().SetNativeSize();
}

void Orvane_UISpaceMissionInfoView::OnInit() {
  Orvane_UISpaceMissionInfoViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_SpaceMIssionInfo); };
  float width = stage_pro_rect().rect().Width();
  for (int i = 0; i < Orvane_SpaceMissionMgr::kStages; ++i) {
    boxes_.push_back(MakeWidget<Orvane_UISpaceMissionBox>(m_UI_SPACE_MISSION_BOX, stage_pro_rect()));
    boxes_.back()->SetBoxClickable(false);
    boxes_.back()->GetObject().SetLocalScale(0.7f);
    // Each box stands at the end of its stage's part of the bar. The shares are 1/3, 2/3 and 1, so
    // a bar 600 wide gives offsets of -100, 100 and 300.
    float third = static_cast<float>(i + 1) / Orvane_SpaceMissionMgr::kStages;
    boxes_.back()->GetRect()->SetAnchoredPosition({(third - 0.5f) * width, 0});
  }
}

void Orvane_UISpaceMissionInfoView::Refresh() {
  Orvane_UISpaceMissionInfoViewBinding::Refresh();
  int number = 0;
  for (const UIElement& name : {moon_rect_moon_txt(), mars_rect_mars_txt(), saturn_rect_saturn_txt()}) {
    LocalizationMgr::GetInstance().SetLocalizedFormat(&name.text(), "SpaceMissionStage", LocalizationMgr::kDescription,
                                                      ++number);
  }
}

void Orvane_UISpaceMissionInfoView::OnShow() {
  int stage = Mission().GetSpaceMissionStage();
  // Both are cast so that the division keeps its fraction. The target is 5, 10 or 15, so it is
  // never zero.
  float share = static_cast<float>(Mission().GetCount()) / static_cast<float>(Mission().GetTarget());
  // Every stage fills a third of the bar, whatever its target. At stage 1 with 4 of 10 wins it is
  // (1 + 0.4) / 3, about 0.47.
  stage_pro_rect_stage_pro().image().SetFillAmount((static_cast<float>(stage) + share) /
                                                   Orvane_SpaceMissionMgr::kStages);
  // Stages below the current one are won. The last box stays shut here, since the stage never goes
  // above 2.
  for (int i = 0; i < Orvane_SpaceMissionMgr::kStages; ++i) boxes_[static_cast<size_t>(i)]->SetBox(i, i < stage);
}

engine::Task Orvane_UISpaceMissionInfoView::PlayOpenAnim() {
  co_await PopInTurn({{tittle_txt(), 0.1},
                      {desc1_txt(), 0.4},
                      {moon_rect(), 0.7},
                      {arrow1_rect(), 0.9},
                      {mars_rect(), 1.0},
                      {arrow2_rect(), 1.2},
                      {saturn_rect(), 1.3},
                      {desc2_txt(), 1.6},
                      {stage_pro_rect(), 1.9},
                      {continue_txt(), 2.25}});
}

// Without this event the ranking would keep its content hidden until it is shown anew.
void Orvane_UISpaceMissionInfoView::OnClose() { ZEventSystem::Dispatch(bw_ShowSpaceMissionRank, {true}); }
