/*
 * Registers the card widgets by name and fills the row of revive cards: the season pass only while
 * it is on offer, then packs from Orvane_BannerGiftMgr until the row is full or no pack is left.
 */
#include "game/core/offer.h"

#include "game/events/season_pass/season_pass_mgr.h"
#include "game/levelflow/revive_cards.h"
#include "game/shop/banner_gift/offer_cards.h"

void OfferBannerGift() {
  OfferWidget<Orvane_UIGiftPackageScrollNode>("Orvane_UIGiftPackageScrollNode");
  OfferWidget<Orvane_UIGiftPackageScrollAward>("Orvane_UIGiftPackageScrollAward");
  OfferWidget<Orvane_UIGiftPackageScrollInfinity>("Orvane_UIGiftPackageScrollInfinity");
  OfferWidget<Orvane_UIBuyPassScrollNode>("Orvane_UIBuyPassScrollNode");
}

void AddBuyPassCard(std::vector<IHorizonScrollItem*>& cards, engine::Object* place, PayScene scene) {
  if (!Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer()) return;
  auto* card = MakeWidget<Orvane_UIBuyPassScrollNode>(m_UI_BUY_PASS_SCROLL_NODE, place);
  card->SetScene(scene);
  cards.push_back(card);
}

void AddGiftPackageCards(std::vector<IHorizonScrollItem*>& cards, engine::Object* place, PayScene scene) {
  // Cards already in the row count too. Room is checked before a pack is asked for, because asking
  // marks it as shown.
  while (cards.size() < MostReviveCards) {
    const BannerGiftEntry* gift = Orvane_BannerGiftMgr::GetInstance().GetNextBannerGift();
    if (!gift) return;
    auto* card = MakeWidget<Orvane_UIGiftPackageScrollNode>(m_UI_GIFT_PACKAGE_SCROLL_NODE, place);
    card->SetPackage(*gift, scene);
    cards.push_back(card);
  }
}
