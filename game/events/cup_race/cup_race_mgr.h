// The race of a day: won levels bring cups, more with every win in a row.
#pragma once

#include <algorithm>
#include <array>
#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_CupRaceMgr final : public Singleton<Orvane_CupRaceMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;
  void Upload() const override;

  static constexpr std::array CupMultiples = {1, 2, 4, 6, 10};

  bool IsCupRaceOpen() const { return IsActivityOpen(cv_Z4K9CupActivityState); }
  bool IsCupRaceEnded() const { return IsActivityEnded(cv_Z4K9CupActivityState, cv_Z4K9CupActivityEndTime); }
  bool HasCupRaceGroup() const;

  int GetCupMultiple(int index) const {  // below 0: the present one
    return CupMultiples[Clamped(index < 0 ? PrefsStore::GetInt(cv_Z4K9CupMultipleIndex) : index)];
  }
  void IncreaseCupMultipleIndex() {
    PrefsStore::SetInt(cv_Z4K9CupMultipleIndex, Clamped(PrefsStore::GetInt(cv_Z4K9CupMultipleIndex) + 1));
  }
  void ResetCupMultipleIndex() { PrefsStore::SetInt(cv_Z4K9CupMultipleIndex, 0); }
  std::vector<Orvane_PropConfig> GetCupReward(int place) const { return {}; }

 private:
  static int Clamped(int index) { return std::clamp(index, 0, static_cast<int>(CupMultiples.size()) - 1); }
};
