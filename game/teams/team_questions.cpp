/*
 * Runs the three dialogs that lead the player into a team, from one to another and out again. The
 * first is queued as a pop and opens the team page; the second keeps the id of the wanted team
 * from its opening until he confirms; the third closes and then starts the leaving. The backend
 * work of the last two runs in tasks started by their buttons.
 */
#include "game/teams/team_questions.h"

#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/mainscreen/home/pops.h"
#include "game/mainscreen/main_view.h"
#include "game/teams/team_rules.h"
#include "game/widgets/side_by_side.h"

// --- Teams are open --------------------------------------------------------------------------------------------------

void Orvane_UIJoinTeamHintView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_join_btn(), [] {
    Close();
    UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main)->GoToPage(Orvane_UIMainView::kTeam, false);
  });
}

void AddJoinTeamHintPop(Pops& pops) {
  // With an open level of 20, level 19 adds nothing and level 20 adds the pop. Once the pop's
  // callback has set the flag, this test keeps it from being queued again.
  if (PrefsStore::GetBool(cv_Z4K9UnlockTeam) || PrefsStore::GetInt(cv_Z4K9CurLevel) < TeamRules::OpenLevel()) return;
  pops.push_back(Pop(dz_JoinTeamHint, {}, {}, [] {
    // The flag must be set before the event goes out, because the team page reads it when it hears
    // of the change.
    PrefsStore::SetBool(cv_Z4K9UnlockTeam, true);
    ZEventSystem::Dispatch(bw_OnTeamStateChange);
  }));
  pops.back().stop_after = true;
}

// --- Another one? ----------------------------------------------------------------------------------------------------

void Orvane_UIChangeTeamConfirmView::OnInit() {
  PopupView::OnInit();
  present_badge_ =
      MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, main_rect_change_team_rect_cur_badge_pos_rect());
  next_badge_ =
      MakeWidget<Orvane_UICommonTeamBadge>(m_UI_COMMON_TEAM_BADGE, main_rect_change_team_rect_new_badge_pos_rect());
  CloseOnTap(main_rect_cancel_btn(), dz_ChangeTeamConfirm);
  OnTap(main_rect_confirm_btn(), [this] {
    // The id is empty when no target team was given, and confirming then does nothing. Change
    // takes its own copy, as SetTeams may replace next_ while the backend is still answering.
    if (!next_.empty()) RunTask(Change(next_));
  });
}

// The backend takes him out of the old one.
engine::Task Orvane_UIChangeTeamConfirmView::Change(std::string team) {
  co_await Orvane_BackendMgr::Instance().JoinTeam(team, true);
  Close();
}

void Orvane_UIChangeTeamConfirmView::SetTeams(std::shared_ptr<const Team> present, std::shared_ptr<const Team> next) {
  // Set before the check below, so that an opening without a target clears the id left by an
  // earlier one.
  next_ = next ? next->id.value_or("") : "";
  if (!present || !next) return;
  auto show = [](const Team& team, Orvane_UICommonTeamBadge& badge, const UIElement& place, const UIElement& name) {
    constexpr float kWidest = 380;
    badge.SetBadgeId(team.logo.value_or(""));
    name.text().SetOneLine(engine::Text::OneLine::kBeginning);
    name.text().SetText(team.name.value_or(""));
    // Comes after the text is set, since the name's width decides where the pair ends up.
    PlaceSideBySide({place, name}, 5, kWidest);
  };
  show(*present, *present_badge_, main_rect_change_team_rect_cur_badge_pos_rect(),
       main_rect_change_team_rect_cur_team_txt());
  show(*next, *next_badge_, main_rect_change_team_rect_new_badge_pos_rect(), main_rect_change_team_rect_new_team_txt());
}

void Orvane_UIChangeTeamConfirmViewCtrl::OnOpen(const Args& args) {
  auto team = [&args](int i) {
    const auto* given = args.Record<std::shared_ptr<const Team>>(i);
    // A missing or different argument becomes null, which SetTeams accepts.
    return given ? *given : nullptr;
  };
  View->SetTeams(team(0), team(1));
}

// --- Out? ------------------------------------------------------------------------------------------------------------

void Orvane_UILeaveTeamConfirmView::OnInit() {
  PopupView::OnInit();
  CloseOnTap(main_rect_refuse_btn(), dz_LeaveTeamConfirm);
  OnTap(main_rect_agree_btn(), [] {
    // The dialog goes first; the leaving needs nothing from it and runs on by itself.
    Close();
    RunTask(TeamRules::Leave(), true);
  });
}
