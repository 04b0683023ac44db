/*
 * Runs the ladder's page: it builds the ladder as it was last shown, pays the boxes, then plays
 * the motion to the present step. Closing the page lets the manager end a weekend that is over.
 */
#include "game/events/win_streak/win_streak_view.h"

#include <algorithm>

#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"

void Orvane_UIWinStreakView::OnInit() {
  Orvane_UIWinStreakViewBinding::OnInit();
  ladder_ = MakeWidget<Orvane_UIWinStreakLadder>(m_UI_WIN_STREAK_LADDER,
                                                 bottom_rect_win_streak_sr_viewport_win_streak_content_rect());
  ladder_->Init(bottom_rect_win_streak_sr().scroll());
  CloseOnTap(top_rect_top_bg_close_btn(), dz_WinStreak);
}

// The list begins behind the lower edge of the bar.
void Orvane_UIWinStreakView::SetSize() {
  constexpr float kBehindBar = 80;
  glm::vec2 size = GetRect()->Size(), picture = bg_rect().rect().Size();
  // The larger ratio makes the picture cover the page in both directions.
  bg_rect()->SetLocalScale(std::max(size.x / picture.x, size.y / picture.y));
  top_rect().rect().SetAnchoredPosition({0, -GetTopInset()});
  float top = GetTopInset() + top_rect().rect().Height() - kBehindBar;
  bottom_rect().rect().SetAnchoredPosition({0, -top});
  bottom_rect().rect().SetHeight(size.y - top);
  bottom_rect_win_streak_sr_cloud_front_rect().rect().SetWidth(size.x);
}

// Boxes are paid before he climbs to them, and shown when he has arrived.
void Orvane_UIWinStreakView::OnShow() {
  PlatformMgr::HideBanner();
  auto& streak = Orvane_WinStreakMgr::GetInstance();
  int from = streak.ShownStep(), to = streak.Step();
  // Built before the claim, so the boxes still look unclaimed until he passes them.
  ladder_->Build(from);
  auto rewards = streak.ClaimWinStreakBoxes();
  if (Intro) {
    RunTask(ShowWay());
  } else if (from != to || !rewards.empty()) {
    RunTask(Move(from, to, std::move(rewards)));
  }
}

engine::Task Orvane_UIWinStreakView::ShowWay() {
  InputLock lock;
  co_await ladder_->ShowWay();
}

// Takes the rewards by value, as the task outlives OnShow and its local list.
engine::Task Orvane_UIWinStreakView::Move(int from, int to, std::vector<Orvane_PropConfig> rewards) {
  InputLock lock;
  co_await ladder_->MoveClimber(from, to);
  // Stored after the arrival, so the next opening starts from here.
  PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, to);
  if (!rewards.empty()) UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(rewards)});
}

void Orvane_UIWinStreakView::OnClose() {
  // OnShow has paid what was owed, so an ended or finished weekend can close now.
  Orvane_WinStreakMgr::GetInstance().RefreshWinStreak();
  PlatformMgr::BringBackBanner();
}
