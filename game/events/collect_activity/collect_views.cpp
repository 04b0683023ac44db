/*
 * Draws the two popups of the key hunt, the list of stages and the explanation, out of a shared
 * progress bar and a row per stage. OnInit builds the prize widgets and hooks up timer and
 * buttons; OnShow reads hunt, task and found count from the manager again, so each opening shows
 * the present numbers. Nothing here changes the hunt itself. Init of the bar must come before its
 * Show, which writes into the award widget that Init made.
 */
#include "game/events/collect_activity/collect_views.h"

#include "game/core/localization.h"
#include "game/core/task_runner.h"
#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/levelflow/next_level.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_CollectActivityMgr& Hunt() { return Orvane_CollectActivityMgr::GetInstance(); }
Ticks TimeLeft() { return Hunt().GetCollectTimeLeft(); }

Orvane_UICollectActivityAward* SmallAward(const UIElement& place) {
  auto* award = MakeWidget<Orvane_UICollectActivityAward>(m_UI_COLLECT_ACTIVITY_AWARD, place);
  award->GetObject().SetLocalScale(0.5f);
  return award;
}

}  // namespace

void CollectBar::Init(const UIElement& prize) { award_ = SmallAward(prize); }

void CollectBar::Show(const UIElement& bar, const UIElement& text, const UIElement& toy) {
  const Orvane_CollectActivityTaskData* task = Hunt().CurrentTask();
  // Without a current task there is no target to divide by, so bar, text, toy and prize stay as
  // they were.
  if (!task) return;
  int found = Hunt().Found();
  // Both counts become floats first, as whole numbers would give 0 until the stage is full: 3 of
  // 12 fills 0.25.
  bar.image().SetFillAmount(static_cast<float>(found) / static_cast<float>(task->Target));
  text.text().SetText(FormatText("{0}/{1}", {found, task->Target}));
  toy.image().SetSprite(Orvane_ResMgr::GetInstance().GetEntitySprite(Hunt().GetCurrentCollectActivity().ItemKey));
  award_->SetAward(task->Award);
}

void Orvane_UICollectActivityNode::Attached() {
  Orvane_UICollectActivityNodeBinding::Attached();
  award_ = SmallAward(award_pos_rect());
}

// A done row swaps its prize for the complete mark. A locked row keeps the prize in sight beside
// the lock, so the player sees what is still to come.
void Orvane_UICollectActivityNode::SetNode(const Orvane_PropConfig& award, StageState state) {
  award_->SetAward(award);
  award_->GetObject().SetActive(state != StageState::kDone);
  complete_go()->SetActive(state == StageState::kDone);
  lock_go()->SetActive(state == StageState::kLocked);
}

// --- All stages ------------------------------------------------------------------------------------------------------

void Orvane_UICollectActivityView::OnInit() {
  PopupView::OnInit();
  bar_.Init(main_rect_collect_activity_pro_bg_collect_activity_award_pos_rect());
  track_.Init(main_rect_activity_rect(), {.row = m_UI_COLLECT_ACTIVITY_NODE});
  // Hands over the function and not a value, so the time can be asked for again while the popup is
  // open.
  FollowTimeLeft(main_rect_activity_rect_time_left_time_left_txt(), TimeLeft);
  OnTap(main_rect_info_btn(), [] { OpenNext(dz_CollectActivity, dz_CollectActivityInfo, {dz_CollectActivity}); });
}

void Orvane_UICollectActivityView::OnShow() {
  const Orvane_CollectActivityData& hunt = Hunt().GetCurrentCollectActivity();
  LocalizationMgr::GetInstance().SetLocalizedText(&main_rect_tittle_tittle_txt().text(), hunt.NameKey,
                                                  LocalizationMgr::kTitle);
  bar_.Show(main_rect_collect_activity_pro_bg_collect_activity_pro(),
            main_rect_collect_activity_pro_bg_collect_activity_pro_txt(),
            main_rect_collect_activity_pro_bg_collect_activity_entity_img());
  // The track gets the number of stages and the stored stage, and calls back with each row's
  // state. The row index is also the index into Tasks, so row 0 shows the prize of Tasks[0].
  track_.Show(hunt.Tasks.size(), PrefsStore::GetInt(cv_Z4K9CollectStage),
              [&](Orvane_UICollectActivityNode& row, int i, StageState state) {
                row.SetNode(hunt.Tasks[static_cast<size_t>(i)].Award, state);
              });
}

// --- What it is about ------------------------------------------------------------------------------------------------

void Orvane_CollectActivityInfoView::OnInit() {
  ReturningPopup::OnInit();
  bar_.Init(main_rect_activity_rect_collect_activity_pro_bg_collect_activity_award_pos_rect());
  FollowTimeLeft(main_rect_activity_rect_time_left_time_left_txt(), TimeLeft);
  OnTap(main_rect_play_btn(), [] { RunTask(CommonUtil::CloseAndOpenNextLevel(dz_CollectActivityInfo)); });
}

void Orvane_CollectActivityInfoView::OnShow() {
  const Orvane_CollectActivityTaskData* task = Hunt().CurrentTask();
  // The description needs the task's target, so without a task title, description and bar are all
  // left alone. The stages popup differs: it sets its title in any case.
  if (!task) return;
  const Orvane_CollectActivityData& hunt = Hunt().GetCurrentCollectActivity();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&main_rect_tittle_tittle_txt().text(), hunt.NameKey, LocalizationMgr::kTitle);
  texts.SetLocalizedFormat(&main_rect_desc_txt().text(), hunt.DescKey, LocalizationMgr::kDescription, task->Target);
  bar_.Show(main_rect_activity_rect_collect_activity_pro_bg_collect_activity_pro(),
            main_rect_activity_rect_collect_activity_pro_bg_collect_activity_pro_txt(),
            main_rect_activity_rect_collect_activity_pro_bg_collect_activity_entity_img());
}
