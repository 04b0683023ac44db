#include "game/core/offer.h"
#include "game/mainscreen/home/plain_entry.h"

void OfferSignIn() { OfferWidget<PlainEntry>("SignEntry"); }
