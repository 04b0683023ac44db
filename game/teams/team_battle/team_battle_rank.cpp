/*
 * Shows the standings in two tabs that share one list of rows: all teams, or the members of the
 * player's own. A change of tab sets members_, fills the list anew, goes back to its start and
 * then sends an event, by which the result window changes its prize. Both kinds of row leave their
 * common parts to TeamBattleRow. The rows show what was known at the last refresh, so whoever gets
 * new standings has to call RefreshRank.
 */
#include "game/teams/team_battle/team_battle_rank.h"

#include "game/core/event_system.h"
#include "game/core/view_flow.h"

void TeamBattleRow::Init(engine::Object& row, const UIElement& coins, const UIElement& shields) {
  // Built at the first call and shared by the rows of both kinds, so the named elements must exist
  // in both layouts.
  static const RankRow::Look kLook{"shield_img",
                                   {{"name_txt", 0x1D4868, 0x1E682D},
                                    {"rank_txt", 0x5B301D, 0x155A23},
                                    {"shield_img/shields_txt", 0x935131, 0x026918}}};
  Rank.Init(row, kLook);
  coins_ = MakeWidget<Orvane_UICommonCoinGroup>(m_UI_COMMON_COIN_GROUP, coins);
  shields_ = shields;
}

void TeamBattleRow::Show(const Orvane_TeamBattleAward& award, int shields) {
  // A row may be filled again for another place, so the coins are switched on as well as off.
  // Without a prize SetCoin is skipped, as the award has no icon.
  coins_->GetObject().SetActive(award.Coins > 0);
  if (award.Coins > 0) coins_->SetCoin(award.Icon, award.Coins);
  shields_.text().SetText(std::to_string(shields));
}

void Orvane_UITeamBattleRankTeamNode::Attached() {
  Orvane_UITeamBattleRankTeamNodeBinding::Attached();
  row_.Init(GetObject(), coin_group_pos_rect(), shield_img_shields_txt());
}

void Orvane_UITeamBattleRankTeamNode::SetTeam(int place, const HaldorDefine::TeamBattleTeamData& team, bool own) {
  row_.Rank.ShowTeam(place, team.name, team.logo, own);
  row_.Rank.LeadTo(team.teamId);
  row_.Show(Orvane_TeamBattleMgr::GetTeamBattleReward(place, false), team.contribution);
}

void Orvane_UITeamBattleRankMemberNode::Attached() {
  Orvane_UITeamBattleRankMemberNodeBinding::Attached();
  row_.Init(GetObject(), coin_group_pos_rect(), shield_img_shields_txt());
}

void Orvane_UITeamBattleRankMemberNode::SetMember(const TeamMemberEntry& entry) {
  row_.Rank.ShowPlayer(entry.place, entry.member.userData, entry.member.userIdMd5, entry.own);
  // Who has no prize keeps his real place in the row, but is looked up as place 0, which brings no
  // coins.
  row_.Show(Orvane_TeamBattleMgr::GetTeamBattleReward(entry.HasPrize() ? entry.place : 0, true), entry.points);
}

// --- The list --------------------------------------------------------------------------------------------------------

void Orvane_UITeamBattleRank::Attached() {
  Orvane_UITeamBattleRankBinding::Attached();
  rows_.Init(ranks_sr().scroll(), {.gap_after_last = true, .mask_ends_higher = true});
  for (bool members : {false, true}) {
    const UIElement tab = members ? tabs_rect_team_tab_go() : tabs_rect_battle_tab_go();
    // Captured by value, so each tab keeps its own choice after the loop.
    OnTap(tab, [this, members] { SelectTab(members); });
  }
}

void Orvane_UITeamBattleRank::SetBelow(float room) {
  // The list reaches down into this room: 34 units give an offset of -34. The rows are told the
  // same number and then filled again.
  ranks_sr().rect().SetOffsetMin({0, -room});
  rows_.SetBelow(room);
  RefreshRank();
}

void Orvane_UITeamBattleRank::OpenRank() {
  // Set directly, as SelectTab would return at once if the teams were already chosen, and would
  // send the event.
  members_ = false;
  RefreshTabs();
  RefreshRank();
  rows_.JumpTo(false);
}

void Orvane_UITeamBattleRank::SelectTab(bool members) {
  // A tap on the open tab leaves the list where it was scrolled to.
  if (members == members_) return;
  members_ = members;
  RefreshTabs();
  RefreshRank();
  rows_.JumpTo(false);
  // Sent last, since the listener asks IsMemberTab and must get the new tab.
  ZEventSystem::Dispatch(bw_OnTeamBattleTabChange);
}

void Orvane_UITeamBattleRank::RefreshTabs() {
  tabs_rect_battle_tab_go_battle_tab_normal_go()->SetActive(members_);
  tabs_rect_battle_tab_go_battle_tab_select_go()->SetActive(!members_);
  tabs_rect_team_tab_go_team_tab_normal_go()->SetActive(!members_);
  tabs_rect_team_tab_go_team_tab_select_go()->SetActive(members_);
}

void Orvane_UITeamBattleRank::RefreshRank() {
  if (!members_) return ShowTeams();
  ShowMembers<Orvane_UITeamBattleRankMemberNode>(rows_, Orvane_TeamBattleMgr::GetInstance(),
                                                 m_UI_TEAM_BATTLE_RANK_MEMBER_NODE);
}

void Orvane_UITeamBattleRank::ShowTeams() {
  std::vector<HaldorDefine::TeamBattleTeamData> teams;
  // Without standings the list stays empty, which clears the rows.
  if (const auto* battle = Orvane_BackendMgr::Instance().GetBattleInfo()) teams = battle->GlobalList;
  int count = 0;
  // Place 3 becomes index 2, and place 0 becomes -1, which matches no row.
  const int own = Orvane_TeamBattleMgr::GetInstance().GetTeamBattlePlace(false, &count) - 1;
  rows_.Show(
      static_cast<int>(teams.size()), m_UI_TEAM_BATTLE_RANK_TEAM_NODE,
      [teams, own](int i, engine::Object& row) {
        row.Get<Orvane_UITeamBattleRankTeamNode>()->SetTeam(i + 1, teams[static_cast<size_t>(i)], i == own);
      },
      own);
}
