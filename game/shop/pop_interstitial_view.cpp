/*
 * Counts down to an ad, starts it and then offers coins for it. Setup stores the function that
 * plays the ad and reads the coins from the publisher's item. OnShow resets the texts and hides
 * the award, PlayOpenAnim counts and plays, and Claim pays out.
 */
#include "game/shop/pop_interstitial_view.h"

#include "game/core/event_system.h"
#include "game/core/localization.h"
#include "game/core/prop_config.h"
#include "game/state/economy.h"
#include "game/widgets/side_by_side.h"
#include "outside/publisher/publisher.h"

void Orvex_UIPopInterstitialView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_award_rect_claim_btn(), [this] { Claim(); });
}

void Orvex_UIPopInterstitialView::Setup(const std::string& item, std::function<void()> play) {
  play_ = std::move(play);
  // Cleared before the lookup, so a missing or empty offer pays nothing rather than the coins of
  // an earlier one.
  coins_ = 0;
  const publisher::Item* offer = publisher::FindItem(item);
  if (!offer || offer->parts.empty()) return;
  for (const auto& [name, count] : offer->parts.front().goods) {
    Orvane_PropConfig reward;
    // Goods that cannot be parsed or are not coins are passed over, and only the offer's first
    // part is read.
    if (CommonUtil::ParseReward(name, count, &reward) && reward.type == fr_Coin) coins_ = reward.count;
  }
}

void Orvex_UIPopInterstitialView::OnShow() {
  ShowSeconds(2);
  ShowAward(false);
  main_rect_award_rect_award_desc_rect_coin_txt().text().SetText("+" + std::to_string(coins_));
  PlaceSideBySide({main_rect_award_rect_award_desc_rect_coin_rect(), main_rect_award_rect_award_desc_rect_coin_txt()},
                  10);
}

void Orvex_UIPopInterstitialView::ShowSeconds(int left) {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&main_rect_normal_rect_desc_rect_desc_txt().text(),
                                                    "PopInterstitialDesc", LocalizationMgr::kDescription, left);
}

void Orvex_UIPopInterstitialView::ShowAward(bool ready) {
  main_rect_normal_rect()->SetActive(!ready);
  main_rect_award_rect()->SetActive(ready);
  // The close button stays hidden until the award is ready, so it cannot cut the countdown short.
  main_rect_close_btn()->SetActive(ready);
}

engine::Task Orvex_UIPopInterstitialView::PlayOpenAnim() {
  co_await CommonUtil::OpenAnimation(&main_rect().rect());
  // OnShow has already written 2, so the text goes 2, 1, 0 with a wait before each change, and the
  // ad starts right after the 0.
  for (int left = 1; left >= 0; --left) {
    co_await CommonUtil::GetWait(1000);
    ShowSeconds(left);
  }
  // The function is empty when the opener passed none; the award still appears.
  if (play_) play_();
  ShowAward(true);
}

void Orvex_UIPopInterstitialView::Claim() {
  Close();
  // Zeroed as it is read, so a second tap on the button has nothing left to pay.
  int coins = std::exchange(coins_, 0);
  if (coins <= 0) return;
  ResourceMgr::AddResource(fr_Coin, coins, NameOf(bi_coin), fq_PopInterstitial, false, true);
  ZEventSystem::Dispatch(bw_OnVictoryShowCoin, {coins});
}
