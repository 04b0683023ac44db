/*
 * Shows the three stages with their prizes and a button that leads into the race. OnInit makes a
 * stage and an award widget for each index, and OnShow tells them all the current stage, by which
 * they show themselves as done, open or locked. Refresh writes the stage texts. The manager is
 * asked afresh each time for the stage, the gift and the time left.
 */
#include "game/events/space_mission/space_mission_view.h"

#include "engine/data/words.h"
#include "engine/ui/templates.h"
#include "game/core/localization.h"
#include "game/core/res_mgr.h"
#include "game/events/races/race_entry.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/widgets/time_left.h"

namespace {

constexpr float kTextAside = -44.29f, kTextHeight = 6.2f;  // beside the heart that tells of a gift

Orvane_SpaceMissionMgr& Mission() { return Orvane_SpaceMissionMgr::GetInstance(); }

}  // namespace

// --- Stages and what they pay ----------------------------------------------------------------------------------------

void Orvane_UISpaceMissionStage::InitStage(int index) {
  index_ = index;
  // Each list in the widget's data is one string of words, picked by the stage's index, so all
  // three lists need a word for every stage.
  auto look = [&](const char* list) { return engine::Words(GetObject().Data(list)).at(static_cast<size_t>(index)); };
  bg_img().image().SetSprite(look("BgSprites"));
  mask_img().image().SetSprite(look("MaskSprites"));
  glm::vec4 outline = engine::templates::ReadColor(look("OutlineColors"));
  for (const UIElement& text : {stage_txt(), level_txt()}) text.text().SetOutlineColor(outline);
  lock_ = MakeWidget<Orvane_UICommonShakeLockWidget>(m_UI_COMMON_SHAKE_LOCK_WIDGET, shake_lock_pos_rect());
  mask_img().button().OnClick = [this] {
    // The mask also lies over finished stages, where the lock is off and a tap does nothing.
    if (lock_->GetObject().ActiveSelf()) lock_->Shake();
  };
}

void Orvane_UISpaceMissionStage::RefreshStageTexts() {
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedFormat(&stage_txt().text(), "SpaceMissionStageDesc", LocalizationMgr::kDescription, index_ + 1);
  texts.SetLocalizedFormat(&level_txt().text(), "SpaceMissionStageLevelDesc", LocalizationMgr::kDescription,
                           Mission().GetSpaceMissionStageTarget(index_));
}

// Compares its own index with the current stage. At stage 1, index 0 is masked and marked
// complete, index 1 is bare with its level text, and index 2 is masked and locked.
void Orvane_UISpaceMissionStage::SetCurrentStage(int stage) {
  mask_img()->SetActive(stage != index_);
  lock_->GetObject().SetActive(stage < index_);
  complete_txt()->SetActive(index_ < stage);
  level_txt()->SetActive(index_ >= stage);
}

void Orvane_UISpaceMissionStageAward::InitStageAward(int index) {
  index_ = index;
  // Place 1 gives exactly one entry, so front is there to be read; for other places the list is
  // empty.
  award_txt().text().SetText(std::to_string(Mission().GetSpaceMissionStageReward(index, 1).front().count));
}

void Orvane_UISpaceMissionStageAward::SetCurrentStage(int stage) {
  // Stages already passed show the mark in place of the coins. The last one keeps its coins, as
  // the stage never passes 2.
  claimed_go()->SetActive(index_ < stage);
  award_txt()->SetActive(index_ >= stage);
}

// --- The pop-up ------------------------------------------------------------------------------------------------------

void Orvane_UISpaceMissionView::OnInit() {
  PopupView::OnInit();
  // Listed in stage order, as the loop below pairs them with the widgets by index. A further stage
  // would need an entry here and in the awards.
  const UIElement stages[] = {main_rect_stage_rect_stage_pos_1_rect(), main_rect_stage_rect_stage_pos_2_rect(),
                              main_rect_stage_rect_stage_pos_3_rect()};
  const UIElement awards[] = {main_rect_stage_rect_stage_pro_bg_award_1_pos_rect(),
                              main_rect_stage_rect_stage_pro_bg_award_2_pos_rect(),
                              main_rect_stage_rect_stage_pro_bg_award_3_pos_rect()};
  for (int i = 0; i < Orvane_SpaceMissionMgr::kStages; ++i) {
    stages_.push_back(MakeWidget<Orvane_UISpaceMissionStage>(m_UI_SPACE_MISSION_STAGE, stages[i]));
    // Has to come before SetCurrentStage and RefreshStageTexts, since it sets the index and makes
    // the lock.
    stages_.back()->InitStage(i);
    awards_.push_back(MakeWidget<Orvane_UISpaceMissionStageAward>(m_UI_SPACE_MISSION_STAGE_AWARD, awards[i]));
    awards_.back()->InitStageAward(i);
  }
  FollowTimeLeft(main_rect_stage_rect_time_left_time_left_txt(), [] { return Mission().GetTimeLeft(); });
  InitJoinButton(join_, main_rect_start_btn(), main_rect_async_go(), Mission(), [] {
    // The gift goes first if it is still unclaimed, and its own button then leads on to the
    // ranking.
    OpenNext(dz_SpaceMission, Mission().HasStartAward() ? dz_SpaceMissionStart : dz_SpaceMissionRank);
  });
}

void Orvane_UISpaceMissionView::Refresh() {
  Orvane_UISpaceMissionViewBinding::Refresh();
  for (Orvane_UISpaceMissionStage* stage : stages_) stage->RefreshStageTexts();
}

void Orvane_UISpaceMissionView::OnShow() {
  int stage = Mission().GetSpaceMissionStage();
  for (Orvane_UISpaceMissionStage* each : stages_) each->SetCurrentStage(stage);
  for (Orvane_UISpaceMissionStageAward* each : awards_) each->SetCurrentStage(stage);
  bool gift = Mission().HasStartAward();
  main_rect_start_btn_infinity_life_go()->SetActive(gift);
  // With the heart shown the text moves 44.29 to the left; otherwise its x is 0. The height is the
  // same both ways.
  main_rect_start_btn_start_txt().rect().SetAnchoredPosition({gift ? kTextAside : 0, kTextHeight});
  join_.Refresh();
}
