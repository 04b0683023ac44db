/*
 * Puts the sky race on offer: its two views, the widgets for ranking and banner, and its entry on
 * home. A second function adds the race to the pops.
 */
#include "game/core/offer.h"

#include "game/events/sky_race/sky_race_banner.h"
#include "game/events/sky_race/sky_race_entry.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/sky_race/sky_race_rank_view.h"
#include "game/events/sky_race/sky_race_view.h"

void OfferSkyRace() {
  OfferView<Orvane_UISkyRaceView>(dz_SkyRace, "Orvane_UISkyRaceView");
  // Unlike the race's first view, the ranking names a controller of its own, which the races share
  // as a template.
  OfferView<Orvane_UISkyRaceRankView, RaceRankCtrl<Orvane_UISkyRaceRankView>>(dz_SkyRaceRank,
                                                                              "Orvane_UISkyRaceRankView");
  OfferWidget<Orvane_UISkyRaceRankNode>("Orvane_UISkyRaceRankNode");
  OfferWidget<Orvane_UISkyRaceRankVictoryNode>("Orvane_UISkyRaceRankVictoryNode");
  OfferWidget<Orvane_UISkyRaceBanner>("Orvane_UISkyRaceBanner");
  OfferWidget<Orvane_UISkyRaceBannerRankNode>("Orvane_UISkyRaceBannerRankNode");
  OfferWidget<SkyRaceEntry>("SkyRaceEntry");
}

void AddSkyRacePop(Pops& pops) { AddRacePop(pops, Orvane_SkyRaceMgr::GetInstance()); }
