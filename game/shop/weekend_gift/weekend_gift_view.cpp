/*
 * Draws the weekend's pack in two forms, a pop-up and a card in a scroll. Both choose their look
 * by whether the pack is fp_WeekendGiftFree, show coins apart from the other awards, and hand the
 * button to SellBy. The pop-up reads the pack from the manager each time it shows the offer, while
 * the card is given one through SetPack and remembers the product so as to know its own payment.
 */
#include "game/shop/weekend_gift/weekend_gift_view.h"

#include "game/core/looks.h"
#include "game/shop/discount.h"
#include "game/shop/gift_packages.h"
#include "game/widgets/prop_widgets.h"

using CommonUtil::ColorFromRgb;

void Orvane_UIWeekendGiftAward::SetProp(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(bg_img(), award.type);
  count_txt().text().SetText(award.GetAmountText());
}

// --- The pop-up ------------------------------------------------------------------------------------------------------

void Orvane_UIWeekendGiftView::OnInit() {
  PopupView::OnInit();
  awards_.Init(m_UI_WEEKEND_GIFT_AWARD, main_rect_gift_rect_awards_rect());
}

void Orvane_UIWeekendGiftView::OnShow() {
  OfferPopup::OnShow();
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_weekendGift);
}

void Orvane_UIWeekendGiftView::ShowOffer() {
  // CurrentPack is a reference and there even after the purchase, when GetWeekendGiftPack would
  // give null.
  const Orvane_WeekendGiftPack& pack = Orvane_WeekendGiftMgr::GetInstance().CurrentPack();
  bool small = pack.pay == fp_WeekendGiftFree;
  main_rect().raw().SetTexture(
      Orvane_ResMgr::GetInstance().GetTexture(small ? s_WEEKENDGIFTORANGE : s_WEEKENDGIFTPURPLE));
  main_rect_gift_rect().image().SetSprite(GetObject().Data(small ? "FreeGift" : "NormalGift"));
  main_rect_tittle_txt().text().SetOutlineColor(ColorFromRgb(small ? 0x0B309B : 0x7707C1));
  main_rect_gift_rect_coins_txt().text().SetOutlineColor(ColorFromRgb(small ? 0x95411F : 0x7E16C1));
  main_rect_gift_rect_coins_txt().text().SetText(std::to_string(pack.Coins()));
  ShowDiscount(main_rect_gift_rect_off_go(), main_rect_gift_rect_off_go_off_txt(), pack.discount,
               "ProductDiscountOffDesc");
  ShowRewards(awards_, pack.Others());
  main_rect_gift_rect_buy_btn_buy_txt().text().SetText(PlatformMgr::GetProductPriceText(pack.pay));
  SellBy(main_rect_gift_rect_buy_btn(), pack.pay, fo_WeekendGift);
}

void Orvane_UIWeekendGiftView::ShowTimeLeft() {
  Orvane_WeekendGiftMgr::GetInstance().ShowWeekendGiftTimeLeft(main_rect_time_left_go_time_left_txt().text());
}

// --- The card --------------------------------------------------------------------------------------------------------

void Orvane_UIWeekendGiftScrollNode::SetPack(const Orvane_WeekendGiftPack& pack, PayScene scene) {
  // Kept for OnScrollPaySuccess, which is told of payments by product.
  product_ = pack.pay;
  bool small = pack.pay == fp_WeekendGiftFree;
  bg_img().image().SetSprite(GetObject().Data(small ? "FreeBg" : "NormalBg"));
  tittle_txt().text().SetColor(ColorFromRgb(small ? 0x594176 : 0x7B350C));
  ShowDiscount(off_go(), off_go_off_txt(), pack.discount, "ProductDiscountOffDesc");
  coins_txt().text().SetText(std::to_string(pack.Coins()));
  awards_.Init(m_UI_WEEKEND_GIFT_AWARD, awards_rect());
  ShowRewards(awards_, pack.Others());
  // Scaling comes after ShowRewards, because Shown has the cells which that call put up. The cells
  // are the pop-up's, drawn here at 65 percent.
  for (Orvane_UIWeekendGiftAward* award : awards_.Shown()) award->GetObject().SetLocalScale(0.65f);
  activate_btn_activate_txt().text().SetText(PlatformMgr::GetProductPriceText(pack.pay));
  SellBy(activate_btn(), pack.pay, scene);
}

// Must come before OnScrollPaySuccess, which uses scroll_ without a check.
void Orvane_UIWeekendGiftScrollNode::Bind(Orvane_UIHorizonScrollWidget& scroll) {
  scroll_ = &scroll;
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_revive);
}

void Orvane_UIWeekendGiftScrollNode::OnScrollPaySuccess(ProductId product) {
  // Payments for other products leave the card where it is.
  if (product != product_) return;
  ShowBoughtGoods();
  // Last, so that nothing here touches the card once the scroll has let it go.
  scroll_->RemoveItem(this);
}
