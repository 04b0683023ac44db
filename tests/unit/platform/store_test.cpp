// Money: what is paid for is given once, whatever happens on the way.
#include "game/platform/store.h"

#include <gmock/gmock.h>

#include "game/core/product_tables.h"
#include "game/platform/analytics_tracker.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"
#include "tests/unit/state/world.h"

using PlatformMgr::Purchase;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// Every test starts with 150 coins and the gift packages on sale. Purchases are asked through
// PlatformMgr, the answers are said by the publisher, and a frame has to pass before the game acts
// on them.
class Store : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    PrefsStore::SetTime(cv_Z4K9AppInstallTime, DateTime::Of(2026, 3, 8, 20));
    PrefsStore::SetInt(cv_Z4K9Coin, 150);
    Start();
  }
  void TearDown() override {
    // This frame must come before World is taken down, as the confirmation goes out one frame
    // after the delivery.
    Frame();  // what was delivered last is confirmed
    World::TearDown();
  }
  // The publisher remembers, the game does not: as after a restart.
  void Start() {
    // The order matters: the memory is opened first, the packages are on sale before news is
    // heard, and the frame then delivers what was still waiting.
    publisher::Open(home + "/publisher.state");
    Orvane_GiftPackageTable::SellGiftPackages();
    PlatformMgr::HearNews();
    Frame();
  }
  void Frame() { Play(0.1); }
  static int Coins() { return PrefsStore::GetInt(cv_Z4K9Coin); }
  long TimesPaid() const { return std::ranges::count(events, bw_OnPaySuccess); }
};

TEST_F(Store, BooksThenGivesThenTells) {
  Purchase(fp_BuyCoin1, fo_Main);
  publisher::Say("Paid", {{"product", "BuyCoin1"}, {"receipt", "one"}});
  Frame();
  // 150 coins and the 1000 that were bought.
  EXPECT_EQ(Coins(), 1150);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9PayCount), 1);
  EXPECT_FLOAT_EQ(PrefsStore::GetFloat(cv_Z4K9TotalPay), 1.99f);
  EXPECT_EQ(TimesPaid(), 1);
  // By what the player had before.
  EXPECT_THAT(Told("AdjustEvent", {"event"}),
              ElementsAre("2_coins_iap_pay_1.99", "2_addcoins_pay_act", "2_coins_100to199_pay_act", "2_item_0_pay_act",
                          "1_all_iap_pay", "2_all_iap_pay"));
  EXPECT_THAT(Told("onEventOn", {"event", "enter", "pay_amount", "is_first_pay", "lastpay_daycout"}),
              testing::Contains("order_finish Main 1.99 true 2"));
  EXPECT_THAT(Told("SetTAOnce", {"pay_setup_daycount"}), testing::Contains("2"));

  // Confirmed when it is stored, one frame later; the second purchase is none of the first day.
  EXPECT_THAT(Told("OrderFinished", {"receipt"}), ElementsAre());
  Frame();
  EXPECT_THAT(Told("OrderFinished", {"receipt"}), ElementsAre("one"));
  publisher::Say("Paid", {{"product", "GiftPackage4"}});
  Frame();
  // 1150 coins and the 25000 of the package.
  EXPECT_EQ(Coins(), 26150);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9PreProp2), 6);
  EXPECT_EQ(Orvane_ItemMgr::GetInstance().GetInfinitySeconds(fr_Life), 21600);
  EXPECT_EQ(Told("SetTAOnce", {}).size(), 2u);
}

TEST_F(Store, GivesWhatWasShown) {
  int saved = 500;
  // The sale is asked for its goods when the player buys, and delivered runs when they are given.
  // The captured amount can change in between, which is what this test does.
  PlatformMgr::Sell(fp_PiggyBank, {.sale = [&](PayScene) -> PlatformMgr::Sale {
                                     return {{{fr_Coin, saved}}};
                                   },
                                   .delivered = [&] { saved = 0; },
                                   .item = "ps_piggyBank"});
  std::vector<bool> heard;
  auto hears = [&](bool bought) { heard.push_back(bought); };
  // Nothing is on offer until GetOPSItem answers, so this purchase ends in the log and its
  // listener hears nothing.
  Purchase(fp_PiggyBank, fo_Main, hears);  // its time is over
  EXPECT_THAT(log, HasSubstr("PiggyBank is not offered any more"));
  publisher::Answer("GetOPSItem", "ps_piggyBank", "1");
  Purchase(fp_PiggyBank, fo_Main, hears);
  Purchase(fp_PiggyBank, fo_Main, hears);  // a second tap
  // The second tap falls into a purchase that is under way: it is not sent on, and its listener is
  // not called either, as heard gets a single false.
  EXPECT_EQ(Told("ActionClick", {"node"}).size(), 1u);
  publisher::Say("Refused", {{"node", "ps_piggyBank"}});
  Frame();
  EXPECT_THAT(heard, ElementsAre(false));
  EXPECT_EQ(TimesPaid(), 0);

  // The order is written down here with 500 coins at 2.99. Neither the new amount nor the new
  // price nor the restart may change it: 150 + 500 = 650.
  Purchase(fp_PiggyBank, fo_Main, hears);
  saved = 700;
  CommonUtil::SetProductPrice(fp_PiggyBank, 9.99f);
  Start();  // paid in the next run
  publisher::Say("Paid", {{"node", "ps_piggyBank"}});
  Frame();
  CommonUtil::SetProductPrice(fp_PiggyBank, 2.99f);
  EXPECT_EQ(Coins(), 650);
  EXPECT_EQ(saved, 0);
  EXPECT_FLOAT_EQ(PrefsStore::GetFloat(cv_Z4K9TotalPay), 2.99f);

  // Left without an answer and bought again, in the end it was paid twice.
  publisher::Say("Paid", {{"node", "ps_piggyBank"}});
  Frame();
  EXPECT_EQ(Coins(), 1150);
  publisher::Answer("GetOPSItem", "ps_piggyBank", "");
}

// An open purchase holds back the next one only for a while: after 1 second it still does, after
// 2.5 seconds it no longer does.
TEST_F(Store, WhatIsNeverAnsweredBlocksNobody) {
  Purchase(fp_BuyCoin1, fo_Main);
  Play(1);
  Purchase(fp_BuyCoin1, fo_Main);
  EXPECT_EQ(Told("Purchase", {}).size(), 1u);
  Play(1.5);
  Purchase(fp_BuyCoin1, fo_Main);
  EXPECT_EQ(Told("Purchase", {}).size(), 2u);
}

TEST_F(Store, ConfirmsOnlyWhatIsStored) {
  // /dev/null is no folder, so nothing can be written below it. The values start empty there,
  // hence 1000 coins and not 1150.
  engine::store::Open("/dev/null/values");
  publisher::Say("Paid", {{"product", "BuyCoin1"}});
  Play(1);
  EXPECT_EQ(Coins(), 1000);
  EXPECT_THAT(Told("OrderFinished", {}), ElementsAre());
  // As soon as the store can be written, the next frame sends the confirmation that was held back.
  engine::store::Open(home + "/values");
  Frame();
  EXPECT_EQ(Told("OrderFinished", {}).size(), 1u);
}

TEST_F(Store, NoAnswerComesInTheFrameThatAsked) {
  publisher::Answer("Purchase", "BuyCoin1", "1");
  // The clock and the dispatcher are moved by hand, so that the purchase falls inside a frame. The
  // publisher's answer is ready at once, yet the coins must wait for the next frame.
  engine::TheClock().Advance(0.1);
  Purchase(fp_BuyCoin1, fo_Main);
  TickDispatcher::GetInstance().Dispatch();
  EXPECT_EQ(Coins(), 150);
  Frame();
  EXPECT_EQ(Coins(), 1150);
  publisher::Answer("Purchase", "BuyCoin1", "");
}

TEST_F(Store, BadNewsCostsNothing) {
  // The first frame delivers, the second one confirms.
  auto paid = [&](const char* product, const char* receipt) {
    publisher::Say("Paid", {{"product", product}, {"receipt", receipt}});
    Frame();
    Frame();
  };
  paid("BuyCoin1", "number one");
  // The same receipt again: no coins, no second success, only a line in the log.
  paid("BuyCoin1", "number one");
  EXPECT_EQ(Coins(), 1150);
  EXPECT_EQ(TimesPaid(), 1);
  EXPECT_THAT(log, HasSubstr("BuyCoin1 was delivered before"));

  paid("Unicorn", "two");
  EXPECT_THAT(log, HasSubstr("Paid, but nothing to deliver: Unicorn"));
  // Both messages about "number one" were confirmed, the repeated one too. The unknown product was
  // not.
  EXPECT_EQ(Told("OrderFinished", {}).size(), 2u);  // it comes again at the next start
  log.clear();
  Start();
  EXPECT_THAT(log, HasSubstr("nothing to deliver: Unicorn"));

  // The clock set back between payment and delivery; an order on our side that cannot be read.
  Purchase(fp_BuyCoin2, fo_Main);
  // "many" is no amount, so the order is put aside and the goods of the product itself are given:
  // 1150 + 5000 = 6150.
  engine::store::SetText("Store_Order_BuyCoin2", "Main 8.99 iap Shop Coin:many");
  Jump(-std::chrono::days(400));
  paid("BuyCoin2", "three");
  EXPECT_EQ(Coins(), 6150);
  EXPECT_THAT(log, HasSubstr("The order of BuyCoin2 cannot be read"));

  // The receipt is still known, although another payment came later and the clock went back 400
  // days.
  paid("BuyCoin1", "number one");  // the first of all once more
  EXPECT_EQ(Coins(), 6150);
}

TEST_F(Store, DamagedMemoryOfThePublisher) {
  publisher::Say("Paid", {{"product", "BuyCoin1"}, {"receipt", "one"}});
  Frame();
  // No frame follows, so this payment exists only in the publisher's file.
  publisher::Say("Paid", {{"product", "BuyCoin2"}, {"receipt", "two"}});  // killed before the game heard of it
  publisher::Keep("ps_piggyBank", "70");
  std::string text;
  ASSERT_TRUE(engine::paths::ReadFile(home + "/publisher.state", &text));
  // A broken line is put in behind the first one. What stands after it must still be read, since
  // the waiting payment for BuyCoin2 is to be delivered: 1150 + 5000 = 6150.
  Write("publisher.state",
        text.substr(0, text.find('\n') + 1) + "{\"order\": {\"rec\n" + text.substr(text.find('\n') + 1));
  Start();
  EXPECT_THAT(log, HasSubstr("is damaged and kept as"));
  EXPECT_EQ(Coins(), 6150);
  EXPECT_TRUE(std::filesystem::exists(home + "/publisher.state.damaged-1"));

  // Now no line can be read at all. The start goes on and nothing is given twice.
  Write("publisher.state", "\x01\x02");
  Start();
  EXPECT_EQ(Coins(), 6150);
}

TEST_F(Store, MilestonesCountWhatThePlayerHad) {
  PrefsStore::SetInt(cv_Z4K9Coin, 500);
  PrefsStore::SetInt(cv_Z4K9Prop3, 5);
  AnalyticsTracker::TrackPurchase(fp_PayLife, fo_AddLife);
  // Six events come from the first call and three from this one. What is sent once ever is gone,
  // and so is the event of the add-life window, as this purchase was made elsewhere.
  AnalyticsTracker::TrackPurchase(fp_PayLife, fo_Endless);  // two of them once ever
  EXPECT_THAT(
      Told("AdjustEvent", {"event"}),
      ElementsAre("2_pay_life_1_iap_pay_1.99", "2_addlife_pay_act", "2_coins_more500_pay_act", "2_item_1to5_pay_act",
                  "1_all_iap_pay", "2_all_iap_pay", "2_coins_more500_pay_act", "2_item_1to5_pay_act", "2_all_iap_pay"));
}

TEST_F(Store, Prices) {
  EXPECT_EQ(PlatformMgr::GetProductPriceText(fp_BuyCoin1), "$1.99");
  publisher::Item item{.price = "7.5"};
  // The price of the item goes before that of the product.
  EXPECT_EQ(PlatformMgr::GetProductPriceText(fp_ChooseGift4, &item), "$7.5");
  // A price that is no number is passed over, and the product's own is shown.
  item.price = "free";
  EXPECT_EQ(PlatformMgr::GetProductPriceText(fp_ChooseGift4, &item), "$19.99");
}

}  // namespace
