// The slot machine: won levels bring tokens, more with every win in a row.
#pragma once

#include <algorithm>
#include <array>

#include "game/core/prefs_store.h"
#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_SlotMachineMgr final : public Singleton<Orvane_SlotMachineMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;

  bool GetSlotMachineState() const { return PrefsStore::GetBool(cv_Z4K9SlotActState); }
  int GetSlotWinStreakMultiple() const {
    constexpr std::array kMultiples = {1, 5, 10};
    return kMultiples[std::clamp(PrefsStore::GetInt(cv_Z4K9SlotActWinSteak), 0, 2)];
  }
  void ResetSlotWinStreak() { PrefsStore::SetInt(cv_Z4K9SlotActWinSteak, 0); }
};
