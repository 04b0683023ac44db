// The weekend's ladder: from Friday to Monday each level won in a row is a step up, some steps hold a box, and a lost
// level leads back to the ground. Each box pays once a weekend, also after a second climb: the next look at the ladder
// pays what was won, and the weekend does not close before.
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

  int Step() const { return StepIn(cv_Z4K9WinStreakStage); }           // that the player stands on
  int ShownStep() const { return StepIn(cv_Z4K9LastWinStreakStage); }  // that the ladder showed last
  const std::vector<WinStreakLadderRow>& GetWinStreakLadder() const;
  int GetWinStreakMaxStage() const { return GetWinStreakLadder().back().Stage; }
  const WinStreakLadderRow* FindWinStreakStage(int stage) const;  // none: no box there
  bool HasUnclaimedBox(int stage) const;
  bool OwesBoxes() const;

  void TryOpenWinStreak();
  void RefreshWinStreak();  // closes it when it is over, or when there is nothing left to climb to
  void BreakWinStreak();
  std::vector<Orvane_PropConfig> ClaimWinStreakBoxes();  // pays those that were won, and tells what they held

 private:
  int StepIn(PrefKey key) const;
  int HighestStep() const;  // of this weekend
  bool IsOwed(const WinStreakLadderRow& box) const;
  void AdjustWinStreakConfigIndex();
};
