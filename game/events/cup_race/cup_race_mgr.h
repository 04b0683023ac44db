// The race of a day, from 08:00 UTC: won levels bring cups, more with every win in a row, and the first ten of a group
// get a prize. Cups count from the first win on; the group is joined when they are shown to him.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "engine/app/task.h"
#include "game/core/prop_config.h"
#include "game/core/shared_task.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_CupRaceMgr final : public Singleton<Orvane_CupRaceMgr>, public GameEvent {
 public:
  void Start() override;
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;
  void Upload() const override;

  static constexpr std::array CupMultiples = {1, 2, 4, 6, 10};
  static constexpr Orvane_PropConfig CupRaceStartGift = {fr_InfinityLife, 1800};

  bool IsCupRaceOpen() const { return IsActivityOpen(cv_Z4K9CupActivityState); }
  bool IsCupRaceEnded() const {
    return IsActivityEnded(cv_Z4K9CupActivityState, cv_Z4K9CupActivityEndTime, cv_Z4K9CupActivityStartTime);
  }
  bool HasCupRaceGroup() const;
  Ticks GetCupRaceTimeLeft() const { return PrefsStore::GetTime(cv_Z4K9CupActivityEndTime) - TimeUtil::GetUtcNow(); }

  void TryOpenCupRace();  // each day once, and not beside a sky race
  // The start's own gift, each time that it is shown; from then on home leaves the joining to the ranking.
  void GrantStartGift();
  engine::Task JoinCupRace();                  // nothing for who is in a group
  void CancelJoin() { join_wanted_ = false; }  // an answer that comes later changes nothing
  void EndCupRace(int place);                  // after its end: pays the place; below 0: that of the last standings

  int GetCupMultipleIndex() const { return PrefsStore::GetInt(cv_Z4K9CupMultipleIndex); }
  int GetCupMultiple(int index) const {  // below 0: the present one
    return CupMultiples[Clamped(index < 0 ? GetCupMultipleIndex() : index)];
  }
  void IncreaseCupMultipleIndex() { PrefsStore::SetInt(cv_Z4K9CupMultipleIndex, Clamped(GetCupMultipleIndex() + 1)); }
  void ResetCupMultipleIndex() { PrefsStore::SetInt(cv_Z4K9CupMultipleIndex, 0); }

  int GetCupRaceRank() const;  // in the standings that came last; 0 without one
  const std::vector<Orvane_PropConfig>& GetCupReward(int place) const;
  Orvane_SpriteName GetCupAwardIcon(int place) const;

 private:
  static int Clamped(int index) { return std::clamp(index, 0, static_cast<int>(CupMultiples.size()) - 1); }
  engine::Task Join();
  SharedTask join_;
  bool join_wanted_ = false;
};
