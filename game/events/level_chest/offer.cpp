/*
 * Registers the level chest's popup and its home entry under their names.
 */
#include "game/core/offer.h"
#include "game/events/level_chest/level_chest_entry.h"
#include "game/events/level_chest/level_chest_view.h"

void OfferLevelChest() {
  OfferView<Orvane_UILevelChestView>(dz_LevelChest, "Orvane_UILevelChestView");
  OfferWidget<LevelChestEntry>("LevelChestEntry");
}
