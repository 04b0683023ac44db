/*
 * Makes the team battle known to the rest of the game: its three windows with their controllers,
 * the widgets of its standings and its entry, each under a name. It also adds the battle's windows
 * to the list of pops, the result by a rule of its own and the rest by the one for team events.
 */
#include "game/core/offer.h"

#include "game/core/view_flow.h"
#include "game/teams/team_battle/team_battle_entry.h"
#include "game/teams/team_battle/team_battle_view.h"

void OfferTeamBattle() {
  OfferView<Orvane_UITeamBattleView, TeamEventIntroCtrl<Orvane_UITeamBattleView>>(dz_TeamBattle,
                                                                                  "Orvane_UITeamBattleView");
  OfferView<Orvane_UITeamBattleRankView, TeamEventPageCtrl<Orvane_UITeamBattleRankView>>(dz_TeamBattleRank,
                                                                                         "Orvane_UITeamBattleRankView");
  // The result has a controller of its own, since it must hear the change of tab and the backend's
  // answer.
  OfferView<Orvane_UITeamBattleFinishView, Orvane_UITeamBattleFinishViewCtrl>(dz_TeamBattleFinish,
                                                                              "Orvane_UITeamBattleFinishView");
  OfferWidget<Orvane_UITeamBattleRank>("Orvane_UITeamBattleRank");
  OfferWidget<Orvane_UITeamBattleRankTeamNode>("Orvane_UITeamBattleRankTeamNode");
  OfferWidget<Orvane_UITeamBattleRankMemberNode>("Orvane_UITeamBattleRankMemberNode");
  OfferWidget<Orvane_UITeamBattleRankSeperateNode>("Orvane_UITeamBattleRankSeperateNode");
  OfferWidget<TeamBattleEntry>("TeamBattleEntry");
}

// It asks for the last standings, so it waits for a network.
void AddTeamBattleFinishPop(Pops& pops) {
  // Without a network nothing is added and the battle is left as it is, so a later call can still
  // add the result.
  if (Orvane_TeamBattleMgr::GetInstance().IsEnded() && CommonUtil::IsNetworkReachable()) {
    pops.push_back(Pop(dz_TeamBattleFinish, {dz_Awards}));
  }
}

void AddTeamBattlePop(Pops& pops) { AddTeamEventPop(pops, Orvane_TeamBattleMgr::GetInstance()); }
