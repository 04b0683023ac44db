/*
 * Picks the window that the entry on home opens, from the state of the battle and of the player's
 * team. Click asks View first, to hold back the result without a network, and leaves the rest to
 * TeamEventEntry.
 */
#include "game/teams/team_battle/team_battle_entry.h"

#include "game/core/pop_param.h"
#include "game/core/view_flow.h"

void TeamBattleEntry::Attached() {
  TeamBattleEntryBinding::Attached();
  SetParts(
      {bg_entry_desc_bg_team_battle_txt(), bg_team_battle_hint_go(), bg_team_battle_img_team_battle_drop_pos_rect()});
}

UIViewId TeamBattleEntry::View() const {
  const auto& battle = Orvane_TeamBattleMgr::GetInstance();
  if (!battle.IsOpen()) return dz_None;
  if (battle.IsEnded()) return dz_TeamBattleFinish;
  const TeamJoinResult result = battle.QueryRank();
  // NotOpen leads to the standings too, since that page asks for the team's flags anew before it
  // refuses.
  return result == TeamJoinResult::OK || result == TeamJoinResult::NotOpen ? dz_TeamBattleRank : dz_TeamBattle;
}

void TeamBattleEntry::Click() {
  if (View() == dz_TeamBattleFinish && !CommonUtil::IsNetworkReachable()) return HintAt(nullptr, "NoInternetPop");
  TeamEventEntry::Click();
}
