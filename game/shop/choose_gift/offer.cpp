/*
 * Registers the popup with its controller, the award widget and the home entry, each under its
 * class name as a string.
 */
#include "game/core/offer.h"

#include "game/shop/choose_gift/choose_gift_entry.h"
#include "game/shop/choose_gift/choose_gift_view.h"

void OfferChooseGift() {
  OfferView<Orvane_UIChooseGiftView, OfferPopupCtrl<Orvane_UIChooseGiftView>>(dz_ChooseGift, "Orvane_UIChooseGiftView");
  OfferWidget<Orvane_UIChooseGiftAward>("Orvane_UIChooseGiftAward");
  OfferWidget<ChooseGiftEntry>("ChooseGiftEntry");
}
