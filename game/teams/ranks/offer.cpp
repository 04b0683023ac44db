/*
 * Offers the two leaderboard pages, their tabs, rows and podiums under the names by which they are
 * looked up.
 */
#include "game/core/offer.h"
#include "game/teams/ranks/all_time_page.h"
#include "game/teams/ranks/month_page.h"
#include "game/teams/ranks/rank_nodes.h"

void OfferRanks() {
  OfferWidget<Orvane_UIMainCycleRankPageWidget>("Orvane_UIMainCycleRankPageWidget");
  OfferWidget<Orvane_UIMainRankPageWidget>("Orvane_UIMainRankPageWidget");
  OfferWidget<Orvane_UIMainRankingTabNode>("Orvane_UIMainRankingTabNode");
  OfferWidget<Orvane_UIMainCycleRankNodeWidget>("Orvane_UIMainCycleRankNodeWidget");
  OfferWidget<Orvane_UIMainRankNodeWidget>("Orvane_UIMainRankNodeWidget");
  // One class stands behind two names, because the team rows of the month and of all time differ
  // only in name here.
  OfferWidget<TeamRankNode>("Orvane_UIMainCycleTeamRankNode");
  OfferWidget<TeamRankNode>("Orvane_UIMainTeamRankNode");
  OfferWidget<Orvane_UIMainCycleRankMasterNode>("Orvane_UIMainCycleRankMasterNode");
  OfferWidget<Orvane_UIMainCycleRankTeamMasterNode>("Orvane_UIMainCycleRankTeamMasterNode");
}
