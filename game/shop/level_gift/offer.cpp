#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferLevelGift() { OfferWidget<PlainEntry>("LevelGiftEntry"); }

void AddLevelGiftPop(Pops&) {}
