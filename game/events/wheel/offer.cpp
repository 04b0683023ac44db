#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"

void OfferWheel() { OfferWidget<PlainEntry>("WheelEntry"); }
