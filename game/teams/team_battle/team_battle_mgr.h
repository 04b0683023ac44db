// Teams against teams, from Friday to Monday. Each level that a member wins adds shields; in the end the place of the
// team and that in the team bring coins.
#pragma once

#include "game/core/singleton.h"
#include "game/teams/team_events/team_event.h"

struct Orvane_TeamBattleAward {
  Orvane_SpriteName Icon = q_None;
  int Coins = 0;
};

class Orvane_TeamBattleMgr final : public Singleton<Orvane_TeamBattleMgr>, public TeamEvent {
 public:
  const std::vector<HaldorDefine::TeamEventMemberData>* GetMembers() const override;

  // Of the player in his team, or of the team; from 1, 0 for who is not ranked. The count is that of the list.
  int GetTeamBattlePlace(bool member, int* count) const;
  static Orvane_TeamBattleAward GetTeamBattleReward(int place, bool member);  // no coins below the best
  bool HasTeamBattleContribution() const;                                     // without one there is no prize

  void LevelWon(const WonLevel& level) override;
  void EndTeamBattle();  // one that is over: pays both places

 protected:
  TeamJoinResult ResultOf(const HaldorDefine::UserTeamData& flags) const override;
  bool IsBarred(const HaldorDefine::UserTeamData& flags) const override { return flags.isBattleBan; }
  void Started(DateTime start) override;
  void EndWithoutPrize() override { End({}); }

 private:
  friend Singleton;
  Orvane_TeamBattleMgr();
  void End(const std::vector<Orvane_PropConfig>& rewards);
};
