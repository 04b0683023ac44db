#include "game/core/offer.h"

#include "game/shop/banner_gift/offer_cards.h"

void OfferBannerGift() {
  OfferWidget<Orvane_UIGiftPackageScrollNode>("Orvane_UIGiftPackageScrollNode");
  OfferWidget<Orvane_UIGiftPackageScrollAward>("Orvane_UIGiftPackageScrollAward");
  OfferWidget<Orvane_UIGiftPackageScrollInfinity>("Orvane_UIGiftPackageScrollInfinity");
  OfferWidget<Orvane_UIBuyPassScrollNode>("Orvane_UIBuyPassScrollNode");
}
