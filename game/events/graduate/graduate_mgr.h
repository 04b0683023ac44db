// The event for players who have won every level: rounds of known levels, ranked in a group.
#pragma once

#include <optional>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"
#include "game/events/event.h"
#include "game/state/level_config.h"

class Orvane_GraduateMgr final : public Singleton<Orvane_GraduateMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  bool IsGraduateOpen() const { return IsActivityOpen(cv_Z4K9GraduateActivityState); }

  // Rounds go through a list of levels, again and again. There is none yet.
  std::optional<Orvane_LevelData> GetGraduateRoundLevelData(int round) const { return std::nullopt; }
  int GetGraduateRoundLevelId(int round) const { return 0; }
  int GetGraduateRoundDifficulty(int round) const { return fl_Normal; }
  Orvane_PropConfig GetGraduateReward(int place) const { return {}; }
};
