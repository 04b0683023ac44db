#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferSkyRace() { OfferWidget<PlainEntry>("SkyRaceEntry"); }

void AddSkyRacePop(Pops&) {}
