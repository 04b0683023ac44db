/*
 * Makes the shop's views and widgets known to the UI. A view is given with its id, its class, its
 * name and, where it has one, a controller class; a widget needs only its class and name. Nothing
 * is opened or built from game state here.
 */
#include "game/core/offer.h"

#include "game/shop/buy_lives_view.h"
#include "game/shop/free_lives_view.h"
#include "game/shop/pay_life_card.h"
#include "game/shop/pop_interstitial_view.h"
#include "game/shop/shop_page.h"
#include "game/shop/shop_view.h"

void OfferShop() {
  OfferView<Orvane_UIShopView, Orvane_UIShopViewCtrl>(dz_Shop, "Orvane_UIShopView");
  OfferView<Orvane_UIBuyLivesView, Orvane_UIBuyLivesViewCtrl>(dz_BuyLives, "Orvane_UIBuyLivesView");
  // No controller is named for this view, unlike its neighbours, so it gets what OfferView uses by
  // default; open arguments of its own would call for a controller class here.
  OfferView<Orvane_UIFreeLivesView>(dz_FreeLives, "Orvane_UIFreeLivesView");
  OfferView<Orvex_UIPopInterstitialView, Orvex_UIPopInterstitialViewCtrl>(dz_PopInterstitial,
                                                                          "Orvex_UIPopInterstitialView");
  OfferWidget<Orvane_UIFreeLifeNode>("Orvane_UIFreeLifeNode");
  OfferWidget<Orvane_UIMainShopPageWidget>("Orvane_UIMainShopPageWidget");
  OfferWidget<Orvane_UIShopWidget>("Orvane_UIShopWidget");
  OfferWidget<Orvane_UIShopCoinNodeWidget>("Orvane_UIShopCoinNodeWidget");
  OfferWidget<Orvane_UIShopGiftNodeWidget>("Orvane_UIShopGiftNodeWidget");
  OfferWidget<Orvane_UIShopGiftAwardWidget>("Orvane_UIShopGiftAwardWidget");
  OfferWidget<Orvane_UIShopFreeCoinNodeWidget>("Orvane_UIShopFreeCoinNodeWidget");
  OfferWidget<Orvane_UIShopBuyPassNodeWidget>("Orvane_UIShopBuyPassNodeWidget");
  OfferWidget<Orvane_UIPayLifeScrollNode>("Orvane_UIPayLifeScrollNode");
}
