// Everything that is sold for money. There is one store, and it alone gives what was paid for.
//
// Whoever has something to sell says so once, at every start and before the first screen, from his own folder:
//
//   PlatformMgr::Sell(fp_PayLife, {[](PayScene) -> PlatformMgr::Sale {
//     return {{{fr_InfinityLife, 10800}, {fr_Coin, 1000}}, bi_bottomBannerLifeRewards, fq_BottomBannerLife};
//   }});
//
// A button calls Purchase. Its view shows what happened on bw_OnPaySuccess, and never grants anything: by then goods,
// offer and books are stored. An order may be paid late, also after a restart, when no view is open; it is delivered
// exactly once all the same. A failed or cancelled purchase raises nothing.
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "game/core/prop_config.h"
#include "game/ids/products.h"
#include "game/ids/resources.h"

namespace publisher {
struct Item;
}

namespace PlatformMgr {

// What one purchase brings, and the names under which analytics book it.
struct Sale {
  std::vector<Orvane_PropConfig> goods;
  ResGetNode node = bi_iap;
  ResChangeReason reason = fq_Shop;
};
struct Offer {
  // Asked when the player buys: he gets what he was shown, whatever changes until he has paid.
  std::function<Sale(PayScene)> sale;
  // What else changes with it, such as the offer's own state: stored in the same frame as the goods.
  std::function<void()> delivered = {};
  // The publisher's item through which it is sold ("ps_piggyBank", "ps_singleChoice/2"), if any.
  std::string item = {};
};
void Sell(ProductId product, Offer offer);

// The answer comes in a later frame, or never; `done` hears of it too. A second tap on the same button does nothing.
void Purchase(ProductId product, PayScene scene, std::function<void(bool bought)> done = {});

inline PayScene CurPayScene = fo_UnKnown;  // of the last purchase
// What bw_OnPaySuccess is about. The view that shows it empties it; what no view has shown, home shows when it rests.
inline std::vector<Orvane_PropConfig> DeliveredGoods{};
inline std::vector<std::vector<Orvane_PropConfig>> UnseenGoods{};  // one list an order or video

// The price on a button: the table's, or the item's when it has one.
std::string GetProductPriceText(ProductId product, const publisher::Item* item = nullptr);

}  // namespace PlatformMgr
