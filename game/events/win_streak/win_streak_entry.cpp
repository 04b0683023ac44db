/*
 * Offers home an icon flight when the stored step is above the one home shows, and brings that
 * number up to date afterwards.
 */
#include "game/events/win_streak/win_streak_entry.h"

ReturnFlight WinStreakEntry::Earned() {
  if (!Mgr().IsWinStreakOpen()) return {};
  bool up = PrefsStore::GetInt(cv_Z4K9WinStreakStage) > ResourceMgr::LastWinStreakStage;
  return {up, q_UI_ICON_COMMON_WIN_STREAK_UP, 0.5f, {150, 0}, [this] { return ShowStep(); }};
}

engine::Task WinStreakEntry::ShowStep() {
  ResourceMgr::LastWinStreakStage = PrefsStore::GetInt(cv_Z4K9WinStreakStage);
  Refresh();
  co_return;
}
