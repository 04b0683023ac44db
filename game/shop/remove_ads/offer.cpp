#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"
#include "game/mainscreen/home/pops.h"

void OfferRemoveAds() { OfferWidget<PlainEntry>("NoAdsEntry"); }

void AddRemoveAdsPop(Pops&) {}
