// Teams against teams, from Friday to Monday. It does not begin yet.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

enum class TeamBattleJoinResult { OK, NoTeam, MemberLack, Ban, NotOpen, Unknown };

class Orvane_TeamBattleMgr final : public Singleton<Orvane_TeamBattleMgr>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void Upload() const override;

  bool IsTeamBattleOpen() const { return IsActivityOpen(cv_Z4K9TeamBattleState); }
  bool IsTeamBattleEnded() const { return IsActivityEnded(cv_Z4K9TeamBattleState, cv_Z4K9TeamBattleEndTime); }
  // By what the backend said last.
  TeamBattleJoinResult QueryTeamBattleRank() const;      // whether there are standings for him
  TeamBattleJoinResult GetTeamBattleJoinResult() const;  // whether won levels count
};
