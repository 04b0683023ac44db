/*
 * Draws the cards for packs and the season pass and reacts when their row closes or something is
 * bought. SetPackage fills a pack card and keeps product and scene, which the later calls rely on;
 * after its purchase the card takes the next pack or leaves the row. Bind must come before
 * OnScrollPaySuccess, which uses the scroll widget kept there.
 */
#include "game/shop/banner_gift/offer_cards.h"

#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/shop/discount.h"
#include "game/shop/gift_packages.h"
#include "game/shop/offer_popup.h"

void Orvane_UIGiftPackageScrollAward::SetProp(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(bg_img(), award.type);
  count_txt().text().SetText("x" + award.GetCountText());
}

void Orvane_UIGiftPackageScrollInfinity::SetProp(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(bg_img(), award.type);
  infinity_go()->SetActive(award.type != fr_InfinityLife);
}

// --- Packs -----------------------------------------------------------------------------------------------------------

void Orvane_UIGiftPackageScrollNode::Attached() {
  // Both lists need their templates and parents before SetPackage can show anything in them.
  Orvane_UIGiftPackageScrollNodeBinding::Attached();
  awards_.Init(m_UI_GIFT_PACKAGE_SCROLL_AWARD, awards_rect());
  timed_.Init(m_UI_GIFT_PACKAGE_SCROLL_INFINITY, infinity_rect());
}

void Orvane_UIGiftPackageScrollNode::SetPackage(const BannerGiftEntry& gift, PayScene scene) {
  // Set before Localize, which looks up the pack's name by it.
  product_ = gift.Product;
  scene_ = scene;
  bg_img().image().SetSprite(GetObject().Data(gift.Purple ? "PurpleBg" : "NormalBg"));
  for (const UIElement& well : {awards_rect(), infinity_rect()}) {
    well.image().SetSprite(GetObject().Data(gift.Purple ? "PurpleInnerBg" : "NormalInnerBg"));
  }
  gift_name_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(gift.Purple ? 0x4F106B : 0x0A52A7));
  Localize();
  light_coin_txt().text().SetText(std::to_string(gift.Coins));
  ShowTimedItems(gift.TimedItems);
  ShowItems(gift.Items, !gift.TimedItems.empty());
  pay_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(gift.Product));
  SellBy(pay_btn(), gift.Product, scene);
  ShowDiscount(pay_btn_off_flag_go(), pay_btn_off_flag_go_off_flag_txt(), gift.DiscountPercent, "ShopDiscountDesc");
}

namespace {

constexpr glm::vec2 kRight{-48.72f, 40.4f};  // where the wells end

}  // namespace

// Side by side and tilted like a hand of cards.
void Orvane_UIGiftPackageScrollNode::ShowTimedItems(const std::vector<Orvane_PropConfig>& items) {
  infinity_rect()->SetActive(!items.empty());
  infinity_rect().rect().SetAnchoredPosition(kRight);
  if (items.empty()) return;
  // One label serves all badges and shows the count of the first item, so it fits the others only
  // if theirs is the same.
  infinity_rect_infinity_time_txt().text().SetText(items.front().GetCountText());
  float apart = items.size() == 2 ? 60 : 45, tilt = items.size() == 2 ? 30 : 25;
  timed_.Show(items.size(), [&](Orvane_UIGiftPackageScrollInfinity& badge, size_t i) {
    badge.SetProp(items[i]);
    // Distance from the middle in badges. Three give -1, 0 and 1: they stand at -45, 0 and 45,
    // turned by 25, 0 and -25 degrees, the outer two 15 lower. Two give -0.5 and 0.5: they stand
    // at -30 and 30, turned by 15 and -15, at the same height.
    float from_middle = static_cast<float>(i) - static_cast<float>(items.size() - 1) / 2;
    bool low = items.size() == 3 && from_middle != 0;
    badge.GetRect()->SetAnchoredPosition({from_middle * apart, low ? 0 : 15});
    badge.GetObject().SetLocalAngles({0, 0, -from_middle * tilt});
  });
}

void Orvane_UIGiftPackageScrollNode::ShowItems(const std::vector<Orvane_PropConfig>& items, bool beside) {
  constexpr float kBetweenWells = 16.56f, kCell = 70, kLeft = 40, kTop = 40, kMargins = 15;
  // Two rows, rounded up: five items need three columns and a width of 15 + 210 = 225. Without
  // items there are no columns, but then the function below, which divides by them, is not called.
  size_t columns = (items.size() + 1) / 2;
  float width = kMargins + kCell * static_cast<float>(columns);
  // Next to timed items the well moves left by the width of theirs plus the gap; alone it takes
  // their place.
  awards_rect().rect().SetAnchoredPosition(kRight -
                                           glm::vec2(beside ? infinity_rect().rect().Width() + kBetweenWells : 0, 0));
  awards_rect().rect().SetSize({width, 160});
  awards_.Show(items.size(), [&](Orvane_UIGiftPackageScrollAward& award, size_t i) {
    award.SetProp(items[i]);
    // Filled row by row from the top left. Of five items, the one at index 3 opens the second row,
    // at x = 40 - 112.5 = -72.5 and y = 40 - 70 = -30.
    award.GetRect()->SetAnchoredPosition(
        {kLeft + kCell * static_cast<float>(i % columns) - width / 2, kTop - kCell * static_cast<float>(i / columns)});
  });
}

void Orvane_UIGiftPackageScrollNode::Localize() {
  LocalizationMgr::GetInstance().SetLocalizedText(
      &gift_name_txt().text(), Orvane_GiftPackageTable::GetGiftPackage(product_).Name, LocalizationMgr::kDescription);
}

void Orvane_UIGiftPackageScrollNode::Bind(Orvane_UIHorizonScrollWidget& scroll) {
  // Kept but not owned: the scroll widget has to be there as long as the card may hear of
  // purchases.
  scroll_ = &scroll;
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_revive);
}

void Orvane_UIGiftPackageScrollNode::OnScrollClose() {
  // Without this the pack would stay marked as shown and could not be offered again in this run.
  Orvane_BannerGiftMgr::GetInstance().ReleaseBannerGift(product_);
}

void Orvane_UIGiftPackageScrollNode::OnScrollPaySuccess(ProductId product) {
  if (product != product_) return;
  ShowBoughtGoods();
  // The bought pack is still marked as shown, so it cannot come back here, whether or not its
  // pause has begun. SetPackage then changes product_, and closing the row releases the new pack,
  // not the bought one.
  if (const BannerGiftEntry* next = Orvane_BannerGiftMgr::GetInstance().GetNextBannerGift()) {
    SetPackage(*next, scene_);
    scroll_->MoveItemToEnd(this);
  } else {
    scroll_->RemoveItem(this);
  }
}

// --- The season pass -------------------------------------------------------------------------------------------------

void Orvane_UIBuyPassScrollNode::SetScene(PayScene scene) {
  scene_ = scene;
  // Exactly one of the two pictures is on, and Localize picks the text by the same test.
  award_sweep_go()->SetActive(scene == fo_BottomBannerSlotFull);
  award_time_go()->SetActive(scene != fo_BottomBannerSlotFull);
}

void Orvane_UIBuyPassScrollNode::Localize() {
  auto& texts = LocalizationMgr::GetInstance();
  bool sweep = scene_ == fo_BottomBannerSlotFull;
  texts.SetLocalizedText(&tittle_txt().text(), "SeasonTittle", LocalizationMgr::kDescription);
  texts.SetLocalizedText(&desc_txt().text(), sweep ? "BuyPassScrollSweepDesc" : "BuyPassScrollTimeDesc",
                         LocalizationMgr::kDescription);
}

void Orvane_UIBuyPassScrollNode::Bind(Orvane_UIHorizonScrollWidget& scroll) {
  scroll_ = &scroll;
  OnTap(activate_btn(), [this] {
    // Asked again at the tap, since the pass may have gone off offer while the card was in the
    // row.
    if (Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer()) UIMgr::GetInstance().OpenView(dz_BuyPass, {scene_});
  });
}

void Orvane_UIBuyPassScrollNode::OnScrollPaySuccess(ProductId product) {
  // No other offer takes the place of this card, so it simply leaves the row.
  if (product == fp_SeasonPass) scroll_->RemoveItem(this);
}
