/*
 * Carries a purchase from the tap to the confirmed receipt. Purchase writes the order down before
 * it asks AdsWrapper to buy, and Deliver reads it back, books the payment, gives the goods and
 * remembers the receipt. ConfirmDelivered later finishes the orders with the shop, but only once
 * the store has been flushed. An offer must have been registered through Sell before its product
 * can be bought or delivered.
 */
#include "game/platform/store.h"

#include <algorithm>
#include <map>
#include <optional>

#include "engine/data/clock.h"
#include "engine/data/store.h"
#include "engine/data/words.h"
#include "game/core/asset_cipher.h"
#include "game/core/event_system.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/product_tables.h"
#include "game/core/stored_rewards.h"
#include "game/core/task_runner.h"
#include "game/core/time_util.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/day_properties.h"
#include "game/platform/orders.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "outside/publisher/publisher.h"

namespace PlatformMgr {
namespace {

// Filled by Sell. The [] operator would create an empty offer for an unknown product, so the
// functions that use it rely on a product that was looked up before.
std::map<ProductId, Offer> offers;
struct OpenPurchase {
  double asked = 0;  // real seconds since the start: they pass on the store's own screen too
  std::function<void(bool)> done;
};
// At most one entry a product, in memory only. After a restart an order can still be delivered,
// but there is no `done` left to call.
std::map<ProductId, OpenPurchase> open_purchases;
// Delivered and waiting for ConfirmDelivered. The list is not saved: an order that comes again
// after a restart gets back in here through IsKnown.
std::vector<std::string> unconfirmed;  // receipts

std::string Name(ProductId product) { return std::string(NameOf(product)); }

std::string PriceWritten(float price) { return FormatText("{0}", {price}); }

// --- Orders that are on their way ------------------------------------------------------------------------------------
// What can change until an order is paid is stored with it, as words: the scene, the price, the names for the books,
// and the goods as "Coin:1000". The last order of a product stays: of two that were never answered both may be paid.

struct OpenOrder {
  PayScene scene = fo_UnKnown;
  float price = 0;
  Sale sale;
};

std::string OrderKey(ProductId product) { return "Store_Order_" + Name(product); }

// Scene, price, node and reason take the first four places and each reward adds one word.
// ReadOrder counts on this order, and on names that hold no blanks.
void KeepOrder(ProductId product, const OpenOrder& order) {
  std::string text = FormatText("{0} {1} {2} {3}", {NameOf(order.scene), PriceWritten(order.price),
                                                    NameOf(order.sale.node), NameOf(order.sale.reason)});
  for (const Orvane_PropConfig& each : order.sale.goods) text += " " + CommonUtil::WriteReward(each);
  engine::store::SetText(OrderKey(product), text);
  engine::store::Commit();  // before the publisher hears of it
}

// All or nothing: a single word that cannot be read rejects the whole order, so nobody gets a part
// of the goods. Four words alone are a valid order without goods.
std::optional<OpenOrder> ReadOrder(const std::string& text) {
  std::vector<std::string> words = engine::Words(text);
  if (words.size() < 4) return std::nullopt;
  auto scene = PaySceneFromName(words[0]);
  auto price = engine::ReadNumber<float>(words[1]);
  auto node = ResGetNodeFromName(words[2]);
  auto reason = ResChangeReasonFromName(words[3]);
  if (!scene || !price || !node || !reason) return std::nullopt;
  OpenOrder order{*scene, *price, {{}, *node, *reason}};
  for (size_t i = 4; i < words.size(); ++i) {
    auto reward = CommonUtil::ReadReward(words[i]);
    if (!reward) return std::nullopt;
    order.sale.goods.push_back(*reward);
  }
  return order;
}

OpenOrder FindOrder(ProductId product, const std::string& scene) {
  std::string text = engine::store::Text(OrderKey(product));
  auto order = ReadOrder(text);
  // An empty text only means that no order was kept, which is no error.
  if (!order && !text.empty()) GameLog::LogErrorFormat("The order of {0} cannot be read: {1}", NameOf(product), text);
  // The scene that came with the payment wins, then the stored one, then fo_UnKnown.
  PayScene from = PaySceneFromName(scene).value_or(order ? order->scene : fo_UnKnown);
  // A stored order counts only for its own scene. If it was kept for one scene and the payment
  // names another, price and goods come from the table and the present offer instead.
  if (order && order->scene == from) return *order;
  return {from, CommonUtil::GetProductPrice(product), offers[product].sale(from)};
}

// --- Receipts --------------------------------------------------------------------------------------------------------

constexpr char kReceipts[] = "Store_Receipts";  // digests of the last deliveries' receipts, parted by blanks
constexpr size_t kRemembered = 50;

// The list holds digests, so the receipt is hashed before it is compared.
bool IsKnown(const std::string& receipt) {
  std::vector<std::string> known = engine::Words(engine::store::Text(kReceipts));
  return std::ranges::find(known, CommonUtil::Md5Hex(receipt)) != known.end();
}

void RememberReceipt(const std::string& receipt) {
  std::vector<std::string> known = engine::Words(engine::store::Text(kReceipts));
  known.push_back(CommonUtil::Md5Hex(receipt));
  std::string text;
  // Drops the oldest: with 50 known, the new one makes 51 and the loop starts at index 1. The size
  // is compared first because an unsigned subtraction would wrap around for a shorter list.
  for (size_t i = known.size() > kRemembered ? known.size() - kRemembered : 0; i < known.size(); ++i) {
    text += (text.empty() ? "" : " ") + known[i];
  }
  engine::store::SetText(kReceipts, text);
}

// --- The books -------------------------------------------------------------------------------------------------------

void Set(const char* property, const Value& value) {
  SetTa([&](Props& values) { values[property] = value; });
}
void SetOnce(const char* property, const Value& value) {
  SetTAOnce([&](Props& values) { values[property] = value; });
}

// Counts calendar days, not spans of 24 hours: from 23:50 to 00:10 on the next day is one day.
int DaysSince(PrefKey key) {
  auto span = TimeUtil::GetDate(TimeUtil::GetLocalNow()) - TimeUtil::GetDate(PrefsStore::GetTime(key));
  return static_cast<int>(std::chrono::duration_cast<std::chrono::days>(span).count());
}

// Before the goods are given: analytics want to know how much the player had left.
void Book(ProductId product, float price) {
  DateTime now = TimeUtil::GetLocalNow();
  int64_t unix_seconds = engine::TheClock().UnixMillis() / 1000;
  // Read before the total is raised below. Zero marks the first payment, and the new total is this
  // value plus the price.
  float before = PrefsStore::GetFloat(cv_Z4K9TotalPay);
  bool first = before == 0;
  if (first) {
    SetOnce("first_pay_time", unix_seconds);
    SetOnce("pay_setup_daycount", DaysSince(cv_Z4K9AppInstallTime));
  }
  Set("last_pay_time", unix_seconds);

  int count = PrefsStore::GetInt(cv_Z4K9PayCount) + 1;
  PrefsStore::SetInt(cv_Z4K9PayCount, count);
  ReportDayPayCount();
  Set("pay_count", count);

  // Has to be worked out before cv_Z4K9PayTime is overwritten, or the gap would be zero each time.
  // Without an earlier payment it counts from the installation.
  int gap = DaysSince(PrefsStore::HasKey(cv_Z4K9PayTime) ? cv_Z4K9PayTime : cv_Z4K9AppInstallTime);
  Set("pay_lastpay_daycout", gap);
  PrefsStore::SetTime(cv_Z4K9PayTime, now);

  // Takes the scene from CurPayScene, which Deliver therefore sets before it calls Book.
  AnalyticsTracker::TrackPurchase(product, CurPayScene);
  TrackTA("order_finish", [&](Props& values) {
    values["enter"] = NameOf(CurPayScene);
    values["order_id"] = values["pay_reason"] = values["activity_id"] = "";
    values["pay_amount"] = price;
    values["is_first_pay"] = first;
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["activity_day"] = PrefsStore::GetInt(cv_Z4K9ActiveDays);
    values["playgame_count"] = PrefsStore::GetInt(cv_Z4K9OpenTimes);
    values["lastpay_daycout"] = gap;
  });

  PrefsStore::SetFloat(cv_Z4K9TotalPay, before + price);
  ReportDayPayAmount();
  Set("pay_total_amount", before + price);

  if (product == fp_PayLife || product == fp_PayLife2) PrefsStore::SetTime(cv_Z4K9PayLifeTime, now);
  if (product == fp_NewbieGift) PrefsStore::SetBool(cv_Z4K9HasBuyNewbieGift, true);
}

// --- Answers ---------------------------------------------------------------------------------------------------------

// None for what nobody sells.
std::optional<ProductId> ProductOf(const Order& order) {
  for (const auto& [product, offer] : offers) {
    // An order with a node is matched by the offer's item alone, one without by the product's
    // name. An offer that has no item can thus never match a node.
    if (order.node.empty() ? NameOf(product) == order.product : offer.item == order.node) return product;
  }
  return std::nullopt;
}

// The next purchase may begin. What its asker wants to hear in the end, if anything.
std::function<void(bool)> Close(ProductId product) {
  // The entry is taken out, so a `done` is handed over once at most. A second call for the same
  // product gets a function that does nothing.
  auto purchase = open_purchases.extract(product);
  if (purchase && purchase.mapped().done) return purchase.mapped().done;
  return [](bool) {};
}

void Grant(ProductId product, const Sale& sale) {
  ResourceMgr::AddPrizes(sale.goods, sale.node, sale.reason);
  DeliveredGoods = sale.goods;
  // An exception must not leave this function: Deliver has yet to remember the receipt, and
  // without that the same order could be given twice.
  try {
    if (offers[product].delivered) offers[product].delivered();
  } catch (const std::exception& error) {  // what was paid for stays given
    GameLog::LogError(error.what());
  }
}

}  // namespace

// The order of steps matters: find what was ordered, book it, give it, remember the receipt, and
// only then tell the views and the asker.
void Deliver(const Order& order) {
  std::optional<ProductId> product = ProductOf(order);
  if (!product || order.receipt.empty()) {  // never confirmed, it comes again: a later version may know what it is
    GameLog::LogErrorFormat("Paid, but nothing to deliver: {0}{1}", order.product, order.node);
    return;
  }
  // Gives nothing again, but queues the receipt once more, since the earlier confirmation may not
  // have gone out.
  if (IsKnown(order.receipt)) {
    unconfirmed.push_back(order.receipt);
    GameLog::LogFormat("{0} was delivered before", NameOf(*product));
    return;
  }
  OpenOrder open = FindOrder(*product, order.scene);
  CurPayScene = open.scene;
  Book(*product, open.price);
  Grant(*product, open.sale);
  RememberReceipt(order.receipt);
  unconfirmed.push_back(order.receipt);
  // Closed before anybody is told, so that a listener who buys the same product again opens a new
  // entry that stays.
  auto done = Close(*product);
  ZEventSystem::Dispatch(bw_OnPaySuccess, {*product});
  // Looked at after the dispatch, because a view that shows the goods empties the list. What is
  // left moves on, and the list is empty for the next order.
  if (!DeliveredGoods.empty()) UnseenGoods.push_back(std::exchange(DeliveredGoods, {}));
  done(true);
  RunTask(RefreshBannerTask());
}

// Only the open purchase is closed. The stored order stays, so a payment that arrives later still
// finds its price and goods.
void Refuse(const Order& order) {
  if (std::optional<ProductId> product = ProductOf(order)) Close (*product)(false);
}

void ConfirmDelivered() {
  // If the flush fails, the receipts stay in the list and the next call tries again.
  if (unconfirmed.empty() || !engine::store::Flush()) return;
  for (const std::string& receipt : std::exchange(unconfirmed, {})) AdsWrapper::FinishOrder(receipt);
}

// --- For everybody ---------------------------------------------------------------------------------------------------

// A second tap comes before the store's screen covers the button. Whoever taps later wants to buy again: not every
// store says that it was left.
constexpr double kSecondTap = 2;

// A second call for the same product replaces the offer.
void Sell(ProductId product, Offer offer) { offers[product] = std::move(offer); }

// Each early return leaves `done` uncalled, and an order already stored untouched.
void Purchase(ProductId product, PayScene scene, std::function<void(bool)> done) {
  auto offer = offers.find(product);
  if (offer == offers.end()) return GameLog::LogErrorFormat("Purchase failed, nobody sells {0}", NameOf(product));
  if (const std::string& item = offer->second.item; !item.empty() && !AdsWrapper::HasOpsItem(item)) {
    return GameLog::LogErrorFormat("Purchase failed, {0} is not offered any more", NameOf(product));
  }
  double now = engine::TheClock().RealNow();
  // A tap at 10.0 followed by one at 11.5 is dropped, as 1.5 is below 2. One at 12.0 goes through
  // and takes over the entry, and the earlier `done` is never called.
  if (auto open = open_purchases.find(product); open != open_purchases.end() && now - open->second.asked < kSecondTap) {
    return;
  }
  open_purchases[product] = {now, std::move(done)};

  CurPayScene = scene;
  float price = CommonUtil::GetProductPrice(product);
  // The goods are fixed here, before Buy, so that an answer finds the order however soon it comes.
  KeepOrder(product, {scene, price, offer->second.sale(scene)});
  publisher::Tell("onStoreClick", {{"product", Name(product)}, {"scene", std::string(NameOf(scene))}});
  GameLog::LogFormat("Pay {0}, scene {1} payInfo {2} iapType {3} price {4}", NameOf(product), NameOf(scene),
                     CommonUtil::GetProductGroup(product), CommonUtil::GetProductType(product), PriceWritten(price));
  AdsWrapper::Buy(Name(product), offer->second.item, std::string(NameOf(scene)));
}

std::string GetProductPriceText(ProductId product, const publisher::Item* item) {
  // An item without a readable number as its price falls back on the table, like no item at all.
  std::optional<float> own = item ? engine::ReadNumber<float>(item->price) : std::nullopt;
  return AdsWrapper::GetPrice(PriceWritten(own.value_or(CommonUtil::GetProductPrice(product))),
                              std::string(CommonUtil::GetProductType(product)));
}

}  // namespace PlatformMgr
