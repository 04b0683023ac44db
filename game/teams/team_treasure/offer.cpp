/*
 * Makes the team treasure known to the program: two views, each with its controller, and four
 * widgets, all under string names.
 */
#include "game/core/offer.h"

#include "game/teams/team_treasure/team_treasure_entry.h"
#include "game/teams/team_treasure/team_treasure_view.h"

void OfferTeamTreasure() {
  OfferView<Orvane_UITeamTreasureView, TeamEventIntroCtrl<Orvane_UITeamTreasureView>>(dz_TeamTreasure,
                                                                                      "Orvane_UITeamTreasureView");
  OfferView<Orvane_UITeamTreasureRankView, TeamEventPageCtrl<Orvane_UITeamTreasureRankView>>(
      dz_TeamTreasureRank, "Orvane_UITeamTreasureRankView");
  OfferWidget<Orvane_UITeamTreasureBox>("Orvane_UITeamTreasureBox");
  OfferWidget<Orvane_UITeamTreasureRankAward>("Orvane_UITeamTreasureRankAward");
  OfferWidget<Orvane_UITeamTreasureRankNode>("Orvane_UITeamTreasureRankNode");
  OfferWidget<TeamTreasureEntry>("TeamTreasureEntry");
}

// The treasure has no pop-up logic of its own here; the shared team event code gets its manager
// and does the rest.
void AddTeamTreasurePop(Pops& pops) { AddTeamEventPop(pops, Orvane_TeamTreasureMgr::GetInstance()); }
