/*
 * Fills the cards of the shop's list from product rows and runs the wait between two gifts of free
 * coins. A pack card keeps a copy of its row from SetProduct, because Localize takes the name and
 * the discount from it later; so SetProduct has to come first. The free coins hold no due time in
 * the widget: Claim writes it to PrefsStore and RefreshCooldown reads it back from there, so the
 * main page's card and the pop-up's card go by the same moment.
 */
#include "game/shop/shop_cards.h"

#include <algorithm>
#include <array>

#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/platform/store.h"
#include "game/shop/discount.h"
#include "game/state/economy.h"
#include "game/state/timed_activity.h"

// --- Coins -----------------------------------------------------------------------------------------------------------

void Orvane_UIShopCoinNodeWidget::SetProduct(const Orvane_ProductConfig& product) {
  // Counts on the coin products having consecutive ids: fp_BuyCoin1 gives 1 and the sprite
  // Pack1Sp, the id after it gives 2 and Pack2Sp.
  int number = product.Product - fp_BuyCoin1 + 1;
  conis_bg_coins_img().image().SetSprite(GetObject().Data("Pack" + std::to_string(number) + "Sp"));
  conis_bg_coins_txt().text().SetText(std::to_string(product.Coins));
  conis_bg_buy_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(product.Product));
}

// --- Packs -----------------------------------------------------------------------------------------------------------

void Orvane_UIShopGiftAwardWidget::SetAward(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(icon_img(), award.type);
  bool timed = ObjectUtil::HasItemKind(award.type);
  // Both labels are set on each call, so a cell that is filled again with the other kind of award
  // does not keep the old label beside the new one.
  time_txt()->SetActive(timed);
  count_txt()->SetActive(!timed);
  (timed ? time_txt() : count_txt()).text().SetText((timed ? "" : "x") + award.GetCountText());
}

void Orvane_UIShopGiftNodeWidget::Attached() {
  Orvane_UIShopGiftNodeWidgetBinding::Attached();
  boosters_.Init(m_UI_SHOP_GIFT_AWARD_WIDGET, bg_awards_bg_rect());
  others_.Init(m_UI_SHOP_GIFT_AWARD_WIDGET, bg_infinity_awards_bg_rect());
}

void Orvane_UIShopGiftNodeWidget::SetProduct(const Orvane_ProductConfig& product) {
  product_ = product;
  bg_coins_bg_coin_go_coin_count_txt().text().SetText(std::to_string(product.Coins));
  bg_buy_btn_buy_price_txt().text().SetText(PlatformMgr::GetProductPriceText(product.Product));
  engine::Image& picture = bg_gift_img().image();
  picture.SetSprite(Orvane_ResMgr::GetInstance().GetSprite(product.Icon));
  picture.SetNativeSize();

  std::vector<Orvane_PropConfig> boosters, others;
  for (const Orvane_PropConfig& item : product.Items) {
    (ObjectUtil::IsProp(item.type) ? boosters : others).push_back(item);
  }
  // Endless life is a number of seconds in the row, not one of its Items, so it is turned into an
  // award here. Being added last, it takes the last place among the others.
  if (product.InfinityLifeSeconds > 0) others.push_back({fr_InfinityLife, product.InfinityLifeSeconds});
  // Places in a well of two by two, seen from its upper left corner.
  constexpr float kLeft = 53.855f, kRight = 151.805f, kUpper = -38.14f, kMiddle = -77.52f, kLower = -116.9f;
  constexpr std::array<glm::vec2, 4> kFour = {{{kLeft, kUpper}, {kRight, kUpper}, {kLeft, kLower}, {kRight, kLower}}};
  constexpr std::array<glm::vec2, 4> kThree = {{{kLeft, kUpper}, {kRight, kUpper}, {110, kLower}}};
  constexpr std::array<glm::vec2, 4> kTwo = {{{kLeft, kMiddle}, {kRight, kMiddle}}};
  // Shows one cell for each award up to the four places: with five boosters the fifth is left out.
  // An empty list shows no cells.
  auto fill = [](auto& cells, const std::vector<Orvane_PropConfig>& items, const std::array<glm::vec2, 4>& places) {
    cells.Show(std::min(items.size(), places.size()), [&](Orvane_UIShopGiftAwardWidget& cell, size_t i) {
      cell.SetAward(items[i]);
      cell.GetRect()->SetAnchoredPosition(places[i]);
    });
  };
  fill(boosters_, boosters, kFour);
  fill(others_, others, others.size() == 3 ? kThree : kTwo);
}

void Orvane_UIShopGiftNodeWidget::Localize() {
  LocalizationMgr::GetInstance().SetLocalizedText(&bg_gift_tittle_txt().text(), product_.Name,
                                                  LocalizationMgr::kDescription);
  ShowDiscount(bg_off_flag_go(), bg_off_flag_go_off_txt(), product_.DiscountPercent, "ShopDiscountDesc");
}

// --- Free coins ------------------------------------------------------------------------------------------------------

constexpr Ticks kPause = std::chrono::hours(8);

// Works on local time, where a flight west sets the clock back and makes the wait longer than the
// pause; kFlight widens the limit for that. Static, so the wait can be asked for without a card.
double Orvane_UIShopFreeCoinNodeWidget::SecondsToWait() {
  // A flight west brings none.
  const Ticks left = LeftUntil(cv_Z4K9ShopFreeCoinTime, TimeUtil::GetLocalNow(), kPause + kFlight);
  return std::chrono::duration<double>(left).count();
}

bool Orvane_UIShopFreeCoinNodeWidget::Claim() {
  if (SecondsToWait() > 0) return false;
  if (!CommonUtil::IsNetworkReachable()) {
    Orvane_UIViewRoot::Instance()->ShowNotice("OfflineDesc", true);
    return false;
  }
  // The due time is stored before RefreshCooldown, which reads it back to swap the buttons, and
  // before the event, so that its listeners find the new time: claimed at 10:00, due at 18:00.
  PrefsStore::SetTime(cv_Z4K9ShopFreeCoinTime, TimeUtil::GetLocalNow() + kPause);
  ResourceMgr::AddResource(fr_Coin, Coins, NameOf(bi_iap), fq_Shop, false, true);
  RefreshCooldown();
  ZEventSystem::Dispatch(bw_OnRefreshShopHint);
  return true;
}

void Orvane_UIShopFreeCoinNodeWidget::Tick() {
  // The stored time is read and the text set just when look_ is due, not in every frame.
  if (!look_.Due()) return;
  RefreshCooldown();
}

// Exactly one of the two buttons is on: half a second left still shows the waiting one, zero the
// one to claim with. At zero the countdown text is left as it is, since its button is hidden.
void Orvane_UIShopFreeCoinNodeWidget::RefreshCooldown() {
  double left = SecondsToWait();
  if (left > 0) CommonUtil::ShowCountdown(&conis_bg_wait_btn_wait_txt().text(), left);
  conis_bg_buy_btn()->SetActive(left <= 0);
  conis_bg_wait_btn()->SetActive(left > 0);
}
