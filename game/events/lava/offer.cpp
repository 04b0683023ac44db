/*
 * Registers the lava's views and widgets under their ids and names, and puts its offer among
 * home's pops while the event can begin.
 */
#include "game/core/offer.h"

#include "game/events/lava/lava_entry.h"
#include "game/events/lava/lava_lake_view.h"
#include "game/events/lava/lava_mgr.h"
#include "game/events/lava/lava_views.h"
#include "game/mainscreen/home/pops.h"

void OfferLava() {
  OfferView<Orvane_UILavaView>(dz_Lava, "Orvane_UILavaView");
  OfferView<Orvane_UILavaStartView>(dz_LavaStart, "Orvane_UILavaStartView");
  OfferView<Orvane_UILavaActivityView, Orvane_UILavaActivityViewCtrl>(dz_LavaActivity, "Orvane_UILavaActivityView");
  OfferView<Orvane_UILavaCompleteView>(dz_LavaComplete, "Orvane_UILavaCompleteView");
  OfferView<Orvane_UILavaIntroView>(dz_LavaIntro, "Orvane_UILavaIntroView");
  OfferWidget<Orvane_UILavaPlayer>("Orvane_UILavaPlayer");
  OfferWidget<Orvane_UILavaStone>("Orvane_UILavaStone");
  OfferWidget<LavaEntry>("LavaEntry");
}

// At each return, until he begins.
void AddLavaPop(Pops& pops) {
  // Compared with false on purpose: an empty optional is not equal to it, so neither "not now" nor
  // a running event adds a pop.
  if (Orvane_LavaMgr::GetInstance().GetLavaEntryState() == false) {
    // The two further views are those the offer leads on to.
    pops.push_back(Pop(dz_Lava, {dz_LavaStart, dz_LavaActivity}));
  }
}
