// The race to fifteen won levels against the players of a group.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_SkyRaceMgr final : public Singleton<Orvane_SkyRaceMgr>, public GameEvent {
 public:
  static constexpr int kWins = 15;

  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  bool IsSkyRaceOpen() const { return IsActivityOpen(cv_Z4K9SkyRaceActivityState); }
  bool IsSkyRaceEnded() const { return IsActivityEnded(cv_Z4K9SkyRaceActivityState, cv_Z4K9SkyRaceActivityEndTime); }
  bool HasSkyRaceGroup() const;
  void RefreshSkyRaceRank(bool forced) {}
};
