#include "game/events/win_streak/win_streak_mgr.h"

#include <algorithm>

void Orvane_WinStreakMgr::LevelWon(const WonLevel&) {
  if (!IsWinStreakOpen() || IsWinStreakEnded()) return;
  int stage = PrefsStore::GetInt(cv_Z4K9WinStreakStage);
  if (stage == 0 && PrefsStore::GetInt(cv_Z4K9LastWinStreakStage) > 0) {
    PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, 0);
  }
  int next = std::min(stage + 1, GetWinStreakMaxStage());
  if (next != stage) PrefsStore::SetInt(cv_Z4K9WinStreakStage, next);
}

void Orvane_WinStreakMgr::LevelLost() {
  if (IsWinStreakOpen() && !IsWinStreakEnded()) BreakWinStreak();
}
