#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferTeamTreasure() { OfferWidget<PlainEntry>("TeamTreasureEntry"); }

void AddTeamTreasurePop(Pops&) {}
