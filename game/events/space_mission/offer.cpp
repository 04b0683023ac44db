#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferSpaceMission() { OfferWidget<PlainEntry>("SpaceMissionEntry"); }

void AddSpaceMissionPop(Pops&) {}
