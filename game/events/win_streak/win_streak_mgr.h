// The ladder of levels won in a row. Without its steps it stands still.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_WinStreakMgr final : public Singleton<Orvane_WinStreakMgr>, public GameEvent {
 public:
  void Start() override { SettleWinStreakClaims(); }
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;

  bool IsWinStreakOpen() const { return IsActivityOpen(cv_Z4K9WinStreakActivityState); }
  bool IsWinStreakEnded() const {
    return IsActivityEnded(cv_Z4K9WinStreakActivityState, cv_Z4K9WinStreakActivityEndTime);
  }
  int GetWinStreakMaxStage() const { return 0; }
  void BreakWinStreak() {}
  void SettleWinStreakClaims() {}
};
