#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferLava() { OfferWidget<PlainEntry>("LavaEntry"); }

void AddLavaPop(Pops&) {}
