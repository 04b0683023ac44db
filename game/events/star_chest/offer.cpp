/*
 * Offers the two star chest screens and the home entry by id and prefab name; only the opening
 * screen brings a controller.
 */
#include "game/core/offer.h"
#include "game/events/star_chest/open_box_view.h"
#include "game/events/star_chest/star_chest_entry.h"
#include "game/events/star_chest/star_chest_view.h"

void OfferStarChest() {
  OfferView<Orvane_UIStarChestView>(dz_StarChest, "Orvane_UIStarChestView");
  OfferView<Orvane_UIOpenBoxView, Orvane_UIOpenBoxViewCtrl>(dz_OpenBox, "Orvane_UIOpenBoxView");
  OfferWidget<StarChestEntry>("StarChestEntry");
}
