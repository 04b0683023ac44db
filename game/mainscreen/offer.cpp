#include "game/core/offer.h"
#include "game/mainscreen/prop_widgets.h"

void OfferMainScreen() { OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget"); }
