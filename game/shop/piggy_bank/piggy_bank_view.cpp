/*
 * Shows the piggy bank and leads the player out of it. ShowOffer draws coins, price and the
 * fitting button, while ShowTimeLeft runs with the look once a second. Every way of closing goes
 * through TryClose, which asks first when a full bank has run out of time. The confirm view
 * reports the answer through a function it was given, and the last view closes itself after a
 * short wait.
 */
#include "game/shop/piggy_bank/piggy_bank_view.h"

#include "game/core/common_texts.h"
#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/shop/piggy_bank/piggy_bank_mgr.h"
#include "game/state/economy.h"

namespace {

Orvane_PiggyBankMgr& Bank() { return Orvane_PiggyBankMgr::GetInstance(); }

}  // namespace

// --- The bank --------------------------------------------------------------------------------------------------------

void Orvane_UIPiggyBankView::OnInit() {
  PopupView::OnInit();
  // Replaces a plain close: the background must ask the same question as the close button and the
  // back key.
  bg_close_go().button().OnClick = [this] { TryClose(); };
  OnTap(main_rect_close_btn(), [this] { TryClose(); });
  SellBy(main_rect_pay_btn(), fp_PiggyBank, fo_Main);
  SellBy(main_rect_break_btn(), fp_PiggyBank, fo_Main);
}

void Orvane_UIPiggyBankView::Refresh() {
  OfferPopup::Refresh();
  LocalizationMgr::GetInstance().SetLocalizedFormat(&main_rect_piggy_bank_normal_info_go_normal_info_txt().text(),
                                                    "PiggyBankNormalDesc", LocalizationMgr::kDescription,
                                                    Bank().GetPiggyBankMax());
}

bool Orvane_UIPiggyBankView::OnOffer() const { return Bank().IsOffered(); }

void Orvane_UIPiggyBankView::ShowOffer() {
  std::string price = PlatformMgr::GetProductPriceText(fp_PiggyBank);
  for (UIElement text : {main_rect_piggy_bank_full_info_go_full_price_txt(), main_rect_pay_btn_pay_price_txt(),
                         main_rect_pay_disable_btn_pay_disable_price_txt()}) {
    text.text().SetText(price);
  }
  int saved = Bank().GetPiggyBankParam(), max = Bank().GetPiggyBankMax(), min = Bank().GetPiggyBankMin();
  main_rect_cup_bg_piggy_coin_pos_rect_coin_txt().text().SetText(std::to_string(saved));
  main_rect_piggy_bank_normal_info_go_coin_pro_rect_coin_max_rect_coin_max_txt().text().SetText(std::to_string(max));
  // Tests max first to avoid dividing by zero. 30 coins of 120 fill 0.25 of the bar.
  float filled = max > 0 ? static_cast<float>(saved) / static_cast<float>(max) : 1;
  main_rect_piggy_bank_normal_info_go_coin_pro_rect_coin_pro().image().SetFillAmount(filled);

  UIElement least = main_rect_piggy_bank_normal_info_go_coin_pro_rect_coin_min_rect();
  // A minimum below 0 means the bank is sold only when full, so there is no mark to place.
  least->SetActive(min >= 0);
  if (min >= 0) {
    main_rect_piggy_bank_normal_info_go_coin_pro_rect_coin_min_rect_coin_min_txt().text().SetText(std::to_string(min));
    float share = max > 0 ? static_cast<float>(min) / static_cast<float>(max) : 1;
    float width = main_rect_piggy_bank_normal_info_go_coin_pro_rect().rect().Width();
    // The position counts from the middle of the bar, hence the minus 0.5: a minimum of 30 of 120
    // on a bar 400 wide is a share of 0.25, which puts the mark at -100.
    least.rect().SetAnchoredPosition({(share - 0.5f) * width, least.rect().AnchoredPosition().y});
  }

  // These two flags leave exactly one of the three buttons active: break when full, pay when the
  // minimum is reached, otherwise the disabled one. With min at -1, sold stays false and pay never
  // shows.
  bool full = Bank().IsFull(), sold = min >= 0 && saved >= min;
  main_rect_piggy_bank_full_info_go()->SetActive(full);
  main_rect_piggy_bank_normal_info_go()->SetActive(!full);
  main_rect_break_btn()->SetActive(full);
  main_rect_pay_btn()->SetActive(!full && sold);
  main_rect_pay_disable_btn()->SetActive(!full && !sold);
}

void Orvane_UIPiggyBankView::ShowTimeLeft() {
  // The countdown starts only when the bank fills, so before that there is no time to tell.
  bool full = Bank().IsFull();
  main_rect_time_left_go()->SetActive(full);
  if (full) {
    CommonUtil::ShowCountdown(&main_rect_time_left_go_time_left_txt().text(),
                              static_cast<double>(Bank().GetPiggyBankEndTime()));
  }
}

// The coins fly into the counter, which showed the new number already: back to what it was.
void Orvane_UIPiggyBankView::ShowBought() {
  int coins = 0;
  // Takes the goods out of DeliveredGoods and leaves it empty, so a later ShowBoughtGoods does not
  // show the same coins a second time in the awards view.
  for (const Orvane_PropConfig& each : std::exchange(PlatformMgr::DeliveredGoods, {})) coins += each.count;
  // The goods are already in the account: with 500 coins now and 120 of them bought, the counter
  // is sent 380, and the flight below carries the 120. It must be set back before the flight
  // starts.
  ZEventSystem::Dispatch(bw_OnAddProp, {fr_Coin, ResourceMgr::GetCount(fr_Coin) - coins});
  glm::vec2 from = CommonUtil::GetScreenPoint(main_rect().rect());
  // One sorting order above this view's canvas, so that the coins fly in front of it.
  ZEventSystem::Dispatch(bw_OnMainShopCoin, {GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1, from, coins});
}

// Who leaves a full bank whose time is over gives it up.
void Orvane_UIPiggyBankView::TryClose() {
  // Closes without asking when no bank runs, when it is not full yet, or while time is left. Only
  // a full bank with 0 seconds or less goes on to the question.
  if (!Bank().GetPiggyBankState() || !Bank().IsFull() || Bank().GetPiggyBankEndTime() > 0) return Close();
  Orvane_UIPiggyBankConfirmView::Answer answer = [](bool given_up) {
    if (!given_up) return;
    UIMgr::GetInstance().OpenView(dz_PiggyBankShowFail);
    Close();
    Bank().EndPiggyBank();
  };
  UIMgr::GetInstance().OpenView(dz_PiggyBankConfirm, {Value::Of(answer)});
}

// --- Given up? -------------------------------------------------------------------------------------------------------

void Orvane_UIPiggyBankConfirmView::OnInit() {
  PopupView::OnInit();
  // Must follow the base OnInit to have the last word on this handler. A tap beside the pop-up
  // then does nothing, and the question is left to the two buttons.
  bg_close_go().button().OnClick = {};
  // Closing the question gives the bank up; only the continue button keeps it.
  OnTap(main_rect_close_btn(), [this] { Finish(true); });
  OnTap(main_rect_continue_btn(), [this] { Finish(false); });
}

void Orvane_UIPiggyBankConfirmView::Finish(bool given_up) {
  Close();
  // The function is moved out before it is called, so it runs at most once: a second tap finds an
  // empty one.
  if (Answer answer = std::exchange(answer_, {})) answer(given_up);
}

namespace {

engine::Task CloseSoon() {
  // The lock lives in the coroutine's frame, so it is held through the wait and released only
  // after the view was told to close.
  InputLock lock;
  co_await CommonUtil::GetWait(1000);
  UIMgr::GetInstance().CloseView(dz_PiggyBankShowFail);
}

}  // namespace

void Orvex_UIPiggyBankShowFailView::OnShow() { RunTask(CloseSoon()); }
