// When offers come and go, and what they take from afar.
#include <gmock/gmock.h>

#include "game/core/product_tables.h"
#include "game/core/real_time.h"
#include "game/platform/orders.h"
#include "game/shop/banner_gift/banner_gift_mgr.h"
#include "game/shop/choose_gift/choose_gift_mgr.h"
#include "game/shop/endless_treasure/endless_treasure_mgr.h"
#include "game/shop/piggy_bank/piggy_bank_mgr.h"
#include "game/shop/weekend_gift/weekend_gift_mgr.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

// The config fixes the thresholds used below: level 26 for the treasure, level 15 and three active
// days for the free weekend gift, three days since the last payment for the paid one.
class Offers : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({
      "endless_treasure": {"lv": 26}, "weekend_gift_free": {"lv": 15, "active_days": 3},
      "weekend_gift": {"time_after_last_buy": 3}})",
                                               true);
    publisher::Open(home + "/publisher.state");
  }
  // Dates here are the player's local time, two hours ahead of UTC: his midnight of 13 March is
  // 22:00 UTC on the 12th.
  void SetNow(DateTime his) { engine::TheClock().SetUtcTicks((his - std::chrono::hours(2)).ticks); }
  template <class Event>
  void At(DateTime now, Event& event) {
    SetNow(now);
    event.CheckExpire();
  }
};

// 13 March 2026 is a Friday. The offer runs from that midnight to Monday's, and the checks stand
// one second before each edge and right on it.
TEST_F(Offers, WeekendsBeginOnFridayForWhoIsDue) {
  auto& gift = Orvane_WeekendGiftMgr::GetInstance();
  auto pack = [&] { return gift.GetWeekendGiftPack() ? gift.GetWeekendGiftPack()->pay : fp_None; };
  PrefsStore::SetInt(cv_Z4K9CurLevel, 15);
  PrefsStore::SetInt(cv_Z4K9ActiveDays, 2);
  At(DateTime::Of(2026, 3, 13), gift);
  EXPECT_EQ(pack(), fp_None) << "too new";
  EXPECT_TRUE(gift.SelectWeekendGiftPack(false)) << "yet it would suit him";
  PrefsStore::SetInt(cv_Z4K9ActiveDays, 3);
  At(DateTime::Of(2026, 3, 12, 23, 59, 59), gift);
  EXPECT_EQ(pack(), fp_None) << "Thursday";
  At(DateTime::Of(2026, 3, 13), gift);
  EXPECT_EQ(pack(), fp_WeekendGiftFree);

  // Who pays for something else keeps this one; who bought it sees none until he is due for the large one.
  PrefsStore::SetFloat(cv_Z4K9TotalPay, 5);
  // Saturday's payment does not change a pack that was already chosen for this weekend.
  PrefsStore::SetTime(cv_Z4K9PayTime, DateTime::Of(2026, 3, 14));
  At(DateTime::Of(2026, 3, 15, 23, 59, 59), gift);
  EXPECT_EQ(pack(), fp_WeekendGiftFree);
  PrefsStore::SetInt(cv_Z4K9WeekendGiftFreeBuyTimes, 1);
  EXPECT_EQ(pack(), fp_None);
  At(DateTime::Of(2026, 3, 16), gift);
  EXPECT_FALSE(gift.IsWeekendGiftActive());
  // The three days are counted to the hour: paid on Wednesday at 12:00, he gets nothing on
  // Saturday at 11:00 and the large pack at 12:00. The fruitless check must not use up the
  // weekend.
  PrefsStore::SetTime(cv_Z4K9PayTime, DateTime::Of(2026, 3, 18, 12));
  At(DateTime::Of(2026, 3, 21, 11), gift);
  EXPECT_EQ(pack(), fp_None) << "paid less than three days ago";
  At(DateTime::Of(2026, 3, 21, 12), gift);
  EXPECT_EQ(pack(), fp_WeekendGift);
}

TEST_F(Offers, AWeekendThatBeganWithAWrongDateEndsWithIt) {
  auto& gift = Orvane_WeekendGiftMgr::GetInstance();
  PrefsStore::SetInt(cv_Z4K9CurLevel, 15);
  PrefsStore::SetInt(cv_Z4K9ActiveDays, 3);
  // 1400 days are 200 whole weeks, so just the four days on top move the weekday. An end date
  // taken from this clock would lie almost four years ahead once the date is right again.
  SetDateWrongBy(std::chrono::days(1400 + 4));
  gift.CheckExpire();
  EXPECT_TRUE(gift.IsWeekendGiftActive());
  SetDateWrongBy({});
  Jump(std::chrono::minutes(1));
  Reboot();
  gift.CheckExpire();
  EXPECT_FALSE(gift.IsWeekendGiftActive());
}

TEST_F(Offers, TheTreasureBeginsAnewEveryMonday) {
  auto& treasure = Orvane_EndlessTreasureMgr::GetInstance();
  At(DateTime::Of(2026, 3, 11), treasure);
  EXPECT_FALSE(treasure.IsEndlessTreasureOpen()) << "no level yet";
  PrefsStore::SetInt(cv_Z4K9CurLevel, 26);
  treasure.CheckExpire();
  EXPECT_TRUE(treasure.HasPacksLeft());
  // Packs go in order: at stage 0 pack 1 is refused, and claiming pack 0 moves the stage to 1, so
  // it cannot be claimed twice.
  EXPECT_FALSE(treasure.ClaimFreePack(1));
  EXPECT_TRUE(treasure.ClaimFreePack(0));
  EXPECT_FALSE(treasure.ClaimFreePack(0));
  PrefsStore::SetInt(cv_Z4K9EndlessTreasureStage, 3);
  EXPECT_FALSE(treasure.ClaimFreePack(3)) << "that one is sold";
  PrefsStore::SetInt(cv_Z4K9EndlessTreasureStage, 22);
  EXPECT_FALSE(treasure.HasPacksLeft());

  At(DateTime::Of(2026, 3, 15, 23, 59, 59), treasure);
  EXPECT_TRUE(treasure.IsEndlessTreasureOpen());
  // Closing and opening take two checks: the first on Monday closes the old week, the second opens
  // a new one at stage 0 that ends on Monday the 23rd.
  At(DateTime::Of(2026, 3, 16), treasure);
  EXPECT_FALSE(treasure.IsEndlessTreasureOpen());
  treasure.CheckExpire();
  EXPECT_TRUE(treasure.HasPacksLeft());
  EXPECT_EQ(treasure.Stage(), 0);
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9EndlessTreasureEndTime), DateTime::Of(2026, 3, 23));

  treasure.Start();
  // A purchase can arrive after its week is over. Its 2000 coins are still paid, but the stage
  // must not move, or the buyer would skip a pack of the new week.
  PlatformMgr::Deliver({.receipt = "late", .product = "EndlessTreasure1"});
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 2000);
  EXPECT_EQ(treasure.Stage(), 0) << "it was last week's";
}

TEST_F(Offers, TheTreasureComesOnceAWeekWhateverTheDateSays) {
  auto& treasure = Orvane_EndlessTreasureMgr::GetInstance();
  // Two checks for each date, because a wrong restart would need one to close the week and another
  // to open it.
  auto tick = [&] { treasure.CheckExpire(), treasure.CheckExpire(); };
  PrefsStore::SetInt(cv_Z4K9CurLevel, 26);
  treasure.CheckExpire();
  EXPECT_TRUE(treasure.ClaimFreePack(0));
  // The claimed pack is the witness: a restart under one of these dates would take the stage from
  // 1 back to 0. The last entry puts the date right.
  for (int days : {7, 1400, -30, 0}) {
    SetDateWrongBy(std::chrono::days(days));
    tick();
    EXPECT_TRUE(treasure.IsEndlessTreasureOpen()) << days;
    EXPECT_EQ(treasure.Stage(), 1) << days;
  }
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9EndlessTreasureEndTime), DateTime::Of(2026, 3, 16));
  Jump(std::chrono::days(6));
  tick();
  EXPECT_EQ(treasure.Stage(), 0);
}

TEST_F(Offers, TheTreasuresLookChangesWithTheWeek) {
  using Orvane_EndlessTreasurePackTable::GetEndlessTreasureViewId;
  // Weeks run from Monday to Sunday and the looks alternate. 31 December 2025 and 4 January 2026
  // share a week, so the new year must not flip the look; Monday 5 January does.
  for (auto [date, view] : {std::pair{DateTime::Of(2026, 1, 4, 23), dz_EndlessTreasure2},  // the week of 1 January
                            {DateTime::Of(2026, 1, 5), dz_EndlessTreasure},
                            {DateTime::Of(2026, 1, 12), dz_EndlessTreasure2},
                            {DateTime::Of(2025, 12, 31), dz_EndlessTreasure2}}) {
    SetNow(date);
    EXPECT_EQ(GetEndlessTreasureViewId(), view) << date.ticks;
  }
}

TEST_F(Offers, CardsRestAfterAPurchase) {
  auto& cards = Orvane_BannerGiftMgr::GetInstance();
  auto next = [&] {
    const BannerGiftEntry* gift = cards.GetNextBannerGift();
    return gift ? gift->Product : fp_None;
  };
  cards.InitBannerGifts();
  EXPECT_EQ(next(), fp_NewbieGift);
  EXPECT_EQ(next(), fp_GiftPackage2);
  // The newbie card is given back, yet the stored flag marks it as bought. Package 2 rests after
  // its purchase, which leaves package 3 and then nothing.
  cards.ReleaseBannerGift(fp_NewbieGift);
  PrefsStore::SetBool(cv_Z4K9HasBuyNewbieGift, true);
  cards.OnBannerGiftBought(fp_GiftPackage2);
  EXPECT_EQ(next(), fp_GiftPackage3);
  EXPECT_EQ(next(), fp_None);

  // A new run forgets which cards were handed out, but not the purchase: package 3 returns at
  // once, package 2 twelve hours later.
  cards.InitBannerGifts();  // the next run
  EXPECT_EQ(next(), fp_GiftPackage3);
  EXPECT_EQ(next(), fp_None);
  Jump(std::chrono::hours(12));
  EXPECT_EQ(next(), fp_GiftPackage2);

  cards.OnBannerGiftBought(fp_GiftPackage2);
  // Going back thirty days puts the purchase in the future. Waiting until it is twelve hours old
  // would lock the card for a month.
  Jump(-std::chrono::days(30));
  RealTime::Learn(DateTime::Of(2026, 2, 10));
  cards.InitBannerGifts();
  EXPECT_EQ(next(), fp_GiftPackage2) << "bought under a wrong date";

  PrefsStore::SetString(cv_Z4K9BannerGiftData, "{broken");
  cards.InitBannerGifts();
  EXPECT_EQ(next(), fp_GiftPackage2);
  EXPECT_THAT(log, testing::HasSubstr("解析BannerData出错:{broken"));
}

TEST_F(Offers, APiggyBankThatCannotFillDoesNotBegin) {
  auto& bank = Orvane_PiggyBankMgr::GetInstance();
  auto offer = [](const std::string& infos) {
    ASSERT_TRUE(publisher::Read(R"({"items": {"ps_piggyBank": {"infos": {)" + infos + "}}}}"));
  };
  // Each entry fails in its own way: no settings, an unknown UI, no amounts, a negative step, a
  // maximum too large for an int.
  for (const char* infos : {"", R"("UI": "horse", "coin_add": "5", "coin_max": "50")", R"("UI": "piggy")",
                            R"("UI": "piggy", "coin_add": "-5", "coin_max": "50")",
                            R"("UI": "piggy", "coin_add": "5", "coin_max": "99999999999")"}) {
    offer(infos);
    bank.StartPiggyBank();
    EXPECT_FALSE(bank.GetPiggyBankState()) << infos;
  }
  // Two wins of 2000000000 make 4000000000, more than an int holds, so the second must stop at the
  // maximum instead of wrapping below zero.
  offer(R"("UI": "piggy", "coin_add": "2000000000", "coin_max": "2147483647")");
  bank.StartPiggyBank();
  bank.LevelWon({});
  bank.LevelWon({});
  EXPECT_EQ(bank.GetPiggyBankParam(), 2147483647);
}

TEST_F(Offers, AChoiceNeedsFourPacks) {
  auto& choice = Orvane_ChooseGiftMgr::GetInstance();
  // The unknown name and the negative count are dropped, and the pack still stands on its 100
  // coins.
  const std::string pack = R"({"price": "inf", "goods": {"coin": 100, "nonsense": 3, "fan": -2}})";
  auto offer = [&](const std::string& parts) {
    ASSERT_TRUE(publisher::Read(R"({"items": {"ps_singleChoice": {"countdown": 60, "parts": [)" + parts + "]}}}"));
    choice.LoadChooseGiftOffer();
  };
  offer(pack + "," + pack + "," + pack);
  EXPECT_FALSE(choice.IsChooseGiftOpen());
  // Four parts, but the last grants nothing and so does not count as a pack.
  offer(pack + "," + pack + "," + pack + R"(, {"goods": {"coin": 0}})");
  EXPECT_FALSE(choice.IsChooseGiftOpen()) << "nothing in it";
  offer(pack + "," + pack + "," + pack + "," + pack);
  EXPECT_TRUE(choice.IsChooseGiftOpen());
  EXPECT_THAT(choice.GetChooseGiftAwards(fp_ChooseGift4), testing::ElementsAre(Orvane_PropConfig{fr_Coin, 100}));
  EXPECT_FLOAT_EQ(CommonUtil::GetProductPrice(fp_ChooseGift1), 4.99f) << "no price from afar";
}

}  // namespace
