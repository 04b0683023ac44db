#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferSeasonPass() { OfferWidget<PlainEntry>("SeasonEntry"); }

void AddSeasonStagePop(Pops&) {}
void AddSeasonEndPop(Pops&) {}
void AddSeasonStartPop(Pops&) {}
