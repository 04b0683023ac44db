// The season pass: a track of rewards that stars from won levels unlock.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_SeasonPassMgr final : public Singleton<Orvane_SeasonPassMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;

  bool IsSeasonOpen() const { return IsActivityOpen(cv_Z4K9SeasonState); }
  bool HasSeasonTimeLeft() const { return TimeUtil::GetLocalNow() < PrefsStore::GetTime(cv_Z4K9SeasonEndTime); }
  bool IsPassOnOffer() const;  // a season runs, and the player has not bought its pass yet
};
