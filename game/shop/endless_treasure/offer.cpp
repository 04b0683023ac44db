#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferEndlessTreasure() { OfferWidget<PlainEntry>("EndlessTreasureEntry"); }

void AddEndlessTreasurePop(Pops&) {}
