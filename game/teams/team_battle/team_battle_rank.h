// The standings of a team battle in two tabs: all teams, and the members of the player's own.
#pragma once

#include "game/core/row_list.h"
#include "game/teams/team_battle/team_battle_mgr.h"
#include "game/teams/team_events/member_rows.h"
#include "game/widgets/prop_widgets.h"
#include "game/widgets/rank_row.h"

// What both kinds of row share: place, name, coins of the place, shields.
class TeamBattleRow {
 public:
  void Init(engine::Object& row, const UIElement& coins, const UIElement& shields);
  void Show(const Orvane_TeamBattleAward& award, int shields);
  RankRow Rank;

 private:
  engine::Ref<Orvane_UICommonCoinGroup> coins_;
  UIElement shields_;
};

class Orvane_UITeamBattleRankTeamNode final : public Orvane_UITeamBattleRankTeamNodeBinding {
 public:
  void SetTeam(int place, const HaldorDefine::TeamBattleTeamData& team, bool own);

 protected:
  void Attached() override;

 private:
  TeamBattleRow row_;
};

class Orvane_UITeamBattleRankMemberNode final : public Orvane_UITeamBattleRankMemberNodeBinding {
 public:
  void SetMember(const TeamMemberEntry& entry);

 protected:
  void Attached() override;

 private:
  TeamBattleRow row_;
};

class Orvane_UITeamBattleRank final : public Orvane_UITeamBattleRankBinding {
 public:
  void SetBelow(float room);  // that the device takes at the lower edge
  void OpenRank();            // on the tab of the teams
  void RefreshRank();
  engine::Task Enter() { return rows_.Enter(); }
  bool IsMemberTab() const { return members_; }

 protected:
  void Attached() override;

 private:
  void SelectTab(bool members);
  void RefreshTabs();
  void ShowTeams();

  RowList rows_;
  bool members_ = false;
};
