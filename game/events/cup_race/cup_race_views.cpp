/*
 * Shows what the cup race is, and the popup with the start gift. The gift popup grants the lives
 * as soon as it shows, then plays its entrance and joins a group in one task, Welcome, which
 * closing the popup stops.
 */
#include "game/events/cup_race/cup_race_views.h"

#include "engine/data/clock.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/levelflow/next_level.h"
#include "game/widgets/pop_in_turn.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_CupRaceMgr& Race() { return Orvane_CupRaceMgr::GetInstance(); }
double Now() { return engine::TheClock().Now(); }

constexpr double kLongestWait = 5;  // then he may go without a group

}  // namespace

void Orvane_UICupRaceView::OnInit() {
  ReturningPopup::OnInit();
  FollowTimeLeft(main_rect_cup_bg_time_left_time_left_txt(), [] { return Race().GetCupRaceTimeLeft(); });
  OnTap(main_rect_play_btn(), [] { RunTask(CommonUtil::CloseAndOpenNextLevel(dz_CupRace)); });
}

// --- The gift --------------------------------------------------------------------------------------------------------

void Orvane_UICupStartView::OnInit() {
  Orvane_UICupStartViewBinding::OnInit();
  // The group is looked up at the tap, so the ranking follows only if the join has worked by then.
  continue_go().button().OnClick = [] { OpenNext(dz_CupRaceStart, Race().HasCupRaceGroup() ? dz_CupRank : dz_None); };
  CloseOnTap(close_btn(), dz_CupRaceStart);
}

void Orvane_UICupStartView::OnShow() {
  heart_rect_life_count_txt().text().SetText(Race().CupRaceStartGift.GetCountText());
  // Granted before the entrance plays, so closing the popup early costs the player nothing.
  Race().GrantStartGift();
  shown_ = Now();
  close_btn()->SetActive(false);
  tasks_.Start(Welcome());
}

void Orvane_UICupStartView::OnUpdate() {
  // Runs beside Welcome, so a join that hangs can't hold the player for longer than this.
  if (Now() - shown_ >= kLongestWait) close_btn()->SetActive(true);
}

void Orvane_UICupStartView::OnClose() {
  tasks_.StopAll();
  // StopAll ends the waiting here; the request itself is told separately that its answer is no
  // longer wanted.
  Race().CancelJoin();
}

engine::Task Orvane_UICupStartView::Welcome() {
  block_go()->SetActive(true);
  continue_go_continue_txt()->SetLocalScale(0);
  continue_go_sync_rect()->SetActive(false);
  light_rect().image().SetAlpha(0);
  engine::Sequence all = PopInTurn({{tittle_rect(), 0.05, PopKind::kTitle}, {heart_rect(), 0.35}});
  all.Insert(0.45, engine::Fade(&light_rect().image(), 1, 0.5).SetEase(engine::Ease::kOutSine));
  co_await all;

  continue_go_sync_rect()->SetActive(true);
  double began = Now();
  // An answer after 0.1 seconds leaves the mark on for 0.4 more, while one after 2 seconds adds no
  // wait.
  co_await Race().JoinCupRace();
  while (Now() - began < 0.5) co_await engine::NextFrame{};  // a mark that only flashes looks like a fault
  continue_go_sync_rect()->SetActive(false);
  co_await PopInTurn({{continue_go_continue_txt()}});
  block_go()->SetActive(false);
}
