#include "game/core/offer.h"
#include "game/events/level_chest/level_chest_view.h"
#include "game/mainscreen/home/plain_entry.h"

void OfferLevelChest() {
  OfferView<Orvane_UILevelChestView>(dz_LevelChest, "Orvane_UILevelChestView");
  OfferWidget<PlainEntry>("LevelChestEntry");
}
