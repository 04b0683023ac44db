#include "game/core/offer.h"
#include "game/platform/language_view.h"
#include "game/platform/privacy_view.h"
#include "game/platform/publisher_sheet.h"
#include "game/platform/quit_view.h"

void OfferPlatform() {
  OfferView<Orvane_UILanguageView>(dz_Language, "Orvane_UILanguageView");
  OfferView<Orvane_UIPrivacyPolocyView>(dz_PrivacyPolocy, "Orvane_UIPrivacyPolocyView");
  OfferView<Orvane_UIQuitView>(dz_Quit, "Orvane_UIQuitView");
  OfferWidget<Orvane_UILanguageNodeWidget>("Orvane_UILanguageNodeWidget");
  OfferWidget<PublisherSheet>("PublisherSheet");
}
