/*
 * Registers the views, row widgets and home entry of the rounds event, and queues its result
 * pop-up.
 */
#include "game/core/offer.h"

#include "game/events/graduate/graduate_entry.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/events/graduate/graduate_views.h"
#include "game/mainscreen/home/pops.h"

void OfferGraduate() {
  OfferView<Orvane_UIGraduateView>(dz_Graduate, "Orvane_UIGraduateView");
  OfferView<Orvane_UIGraduateRankView>(dz_GraduateRank, "Orvane_UIGraduateRankView");
  OfferView<Orvane_UIGraduateFinishView>(dz_GraduateFinish, "Orvane_UIGraduateFinishView");
  OfferWidget<Orvane_UIGraduateRankNode>("Orvane_UIGraduateRankNode");
  OfferWidget<Orvane_UIGraduateRankAward>("Orvane_UIGraduateRankAward");
  OfferWidget<GraduateEntry>("GraduateEntry");
}

void AddGraduateFinishPop(Pops& pops) {
  // Stays true until EndGraduate closes the cycle, so a result that was not settled is queued
  // again at the next call.
  if (Orvane_GraduateMgr::GetInstance().IsGraduateEnded()) pops.push_back(Pop(dz_GraduateFinish));
}
