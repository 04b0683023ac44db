// The weekend's ladder: from Friday to Monday each level won in a row is a step up, some steps hold a box, and a lost
// level leads back to the ground. Each box pays once a weekend, also after a second climb.
#pragma once

#include <array>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

struct WinStreakLadderRow {
  int Stage;  // how many levels in a row lead to it
  Orvane_SpriteName Icon;
  std::vector<Orvane_PropConfig> Rewards;
};

class Orvane_WinStreakMgr final : public Singleton<Orvane_WinStreakMgr>, public GameEvent {
 public:
  void Start() override { SettleWinStreakClaims(); }
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;

  bool IsWinStreakOpen() const { return IsActivityOpen(cv_Z4K9WinStreakActivityState); }
  bool IsWinStreakEnded() const {
    return IsActivityEnded(cv_Z4K9WinStreakActivityState, cv_Z4K9WinStreakActivityEndTime,
                           cv_Z4K9WinStreakActivityStartTime);
  }
  bool IsAtStake() const;  // there is a streak that can still be lost
  Ticks GetWinStreakTimeLeft() const {
    return PrefsStore::GetTime(cv_Z4K9WinStreakActivityEndTime) - TimeUtil::GetUtcNow();
  }

  const std::vector<WinStreakLadderRow>& GetWinStreakLadder() const;
  int GetWinStreakMaxStage() const { return GetWinStreakLadder().back().Stage; }
  const WinStreakLadderRow* FindWinStreakStage(int stage) const;  // none: no box there
  bool HasUnclaimedBox(int stage) const;

  void TryOpenWinStreak();
  void RefreshWinStreak();  // closes it when it is over, or when there is nothing left to climb to
  void BreakWinStreak();
  // Pays the boxes between the step that the ladder showed last and the present one, and tells what they held.
  std::vector<Orvane_PropConfig> ClaimWinStreakBoxes();

 private:
  void SettleWinStreakClaims();
  void AdjustWinStreakConfigIndex();
};
