#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferWeekendGift() { OfferWidget<PlainEntry>("WeekendGiftEntry"); }

void AddWeekendGiftPop(Pops&) {}
