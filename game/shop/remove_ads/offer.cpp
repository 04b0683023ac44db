/*
 * Ties the remove-ads view, its scroll card and its home entry to their names; the shared
 * OfferPopupCtrl serves as controller.
 */
#include "game/core/offer.h"

#include "game/shop/remove_ads/remove_ads.h"

void OfferRemoveAds() {
  OfferView<Orvane_UIRemoveAdsView, OfferPopupCtrl<Orvane_UIRemoveAdsView>>(dz_RemoveAds, "Orvane_UIRemoveAdsView");
  OfferWidget<Orvane_UIRemoveAdsScrollNode>("Orvane_UIRemoveAdsScrollNode");
  OfferWidget<NoAdsEntry>("NoAdsEntry");
}
