#include "game/core/offer.h"
#include "game/mainscreen/common_pop.h"
#include "game/mainscreen/prop_widgets.h"

void OfferMainScreen() {
  OfferWidget<Orvane_UICommonPop>("Orvane_UICommonPop");
  OfferWidget<Orvane_UIPropQuadWidget>("Orvane_UIPropQuadWidget");
}
