#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferCupRace() { OfferWidget<PlainEntry>("CupRaceEntry"); }

void AddCupFinishPop(Pops&) {}
void AddCupRacePop(Pops&) {}
