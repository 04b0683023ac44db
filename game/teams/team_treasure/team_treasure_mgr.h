// A team fills its treasure together. It does not begin yet.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

enum class TeamTreasureJoinResult { OK, NoTeam, Ban, NotOpen, Unknown };

class Orvane_TeamTreasureMgr final : public Singleton<Orvane_TeamTreasureMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  bool IsTeamTreasureOpen() const { return IsActivityOpen(cv_Z4K9TeamTreasureActivityState); }
  bool IsTeamTreasureEnded() const {
    return IsActivityEnded(cv_Z4K9TeamTreasureActivityState, cv_Z4K9TeamTreasureActivityEndTime);
  }
  // By what the backend said last.
  TeamTreasureJoinResult QueryTeamTreasureRank(bool running) const;  // whether there is one for him; running: still
  TeamTreasureJoinResult GetTeamTreasurePlayResult() const;          // whether won levels count
};
