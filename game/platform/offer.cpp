#include "game/core/offer.h"
#include "game/platform/language_view.h"
#include "game/platform/quit_view.h"

void OfferPlatform() {
  OfferView<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  OfferView<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");
  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
}
