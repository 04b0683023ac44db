/*
 * Tests how coins, lives and boosters are granted and spent through ResourceMgr::AddResource,
 * where a negative amount spends. A change goes to storage, is announced as an event and is
 * reported to analytics; the tests compare these through PrefsStore, the recorded events and Told.
 * The fixture sets the install time to now, because spending is also totalled by days since then.
 */
#include "game/state/economy.h"

#include <gmock/gmock.h>

#include "game/match/game_mgr.h"
#include "world.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class EconomyTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    PrefsStore::SetTime(cv_Z4K9AppInstallTime, TimeUtil::GetLocalNow());
  }
};

TEST_F(EconomyTest, MoreThanThereIsIsRefusedWhole) {
  PrefsStore::SetInt(cv_Z4K9Coin, 50);
  // A cost that cannot be met in full takes nothing, not even the 50 coins at hand, and leaves no
  // event, log line or report.
  EXPECT_FALSE(ResourceMgr::AddResource(fr_Coin, -100, "spin", fq_Wheel));
  EXPECT_FALSE(ResourceMgr::AddResource(fr_InfinityProp1, -1, "none", fq_None));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 50);
  EXPECT_THAT(events, IsEmpty());
  EXPECT_THAT(log, IsEmpty());
  EXPECT_THAT(Told("onResUse", {}), IsEmpty());

  EXPECT_TRUE(ResourceMgr::AddResource(fr_Coin, -50, "spin", fq_Wheel));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 0);
  EXPECT_THAT(events, ElementsAre(bw_OnAddProp));
  // Reports carry the amount without its sign, and the stock as it is after the change.
  EXPECT_THAT(Told("onResUse", {"resType", "resNode", "resValue", "resStock"}), ElementsAre("coin spin 50 0"));
  EXPECT_THAT(Told("onEventOn", {"event", "change_type", "change_num", "change_after", "change_reason"}),
              ElementsAre("resource_change cost 50 0 Wheel"));
}

TEST_F(EconomyTest, WhatIsGrantedIsStoredBeforeAnybodyHears) {
  PrefsStore::SetInt(cv_Z4K9Coin, 50);
  int stored = 0;
  // The listener reads storage during the event itself, so 70 proves the order. It holds a
  // reference to a local variable and must be unregistered before the test returns.
  ZEventSystem::Register(bw_OnAddProp, this, [&](const Args&) { stored = PrefsStore::GetInt(cv_Z4K9Coin); });
  ResourceMgr::AddResource(fr_Coin, 20, "iap", fq_Shop);
  ZEventSystem::UnregisterAll(this);
  EXPECT_EQ(stored, 70);
}

TEST_F(EconomyTest, UnlimitedLifeFillsUpAndTakesNothing) {
  // Two lives are filled up to five, while ten are not cut down. The unlimited time is not reset
  // between the rounds, so 1800 and 1800 seconds add up to 3600.
  for (auto [before, after] : {std::pair(2, 5), {10, 10}}) {
    PrefsStore::SetInt(cv_Z4K9Life, before);
    ResourceMgr::AddResource(fr_InfinityLife, 1800, "iap", fq_Shop);
    EXPECT_EQ(ResourceMgr::GetCount(fr_Life), after);
  }
  EXPECT_EQ(PrefsStore::GetFloat(cv_Z4K9InfinityLife), 3600);
  EXPECT_THAT(Told("onResGet", {"resType", "resStock"}), ElementsAre("life_1800 1800", "life_1800 3600"));
}

TEST_F(EconomyTest, SpendingReachesTheDaysMilestonesAndThoseOfThreeDays) {
  PrefsStore::SetInt(cv_Z4K9Coin, 10000);
  auto spend = [](int coins) { ResourceMgr::AddResource(fr_Coin, -coins, "spin", fq_Wheel); };
  // 90 reaches no mark; with 150 more the day stands at 240 and passes 100 and 200 in one step.
  spend(90);
  spend(150);
  EXPECT_THAT(Told("AdjustEvent", {"event"}), ElementsAre("1_1d_cost_coin100_act", "1_1d_cost_coin200_act"));
  for (int day = 1; day <= 7; ++day) {
    Jump(std::chrono::days(1));
    spend(100);
  }
  // Seven entries for eight days of spending: the last day falls outside. The three-day marks do
  // not go by the sum, for 240, 100 and 100 make 440 and still the mark of 200 is not sent.
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9D7DailyUseCoin), "240,100,100,100,100,100,100");
  auto sent = Told("AdjustEvent", {"event"});
  EXPECT_EQ(std::count(sent.begin(), sent.end(), "1_3d_cost_coin100_act"), 1);
  EXPECT_EQ(std::count(sent.begin(), sent.end(), "1_3d_cost_coin200_act"), 0);
}

TEST_F(EconomyTest, AUsedBoosterTellsItsLevel) {
  PrefsStore::SetInt(cv_Z4K9Prop1, 3);
  auto& level = Orvane_GameMgr::GetInstance();
  level.Mode = fm_Normal;
  level.Level = 12;
  ResourceMgr::AddResource(fr_Prop1, -1, "levels", fq_UseProp, false, false, true);
  EXPECT_THAT(Told("onResUse", {"resType", "lv", "lv_mode"}), ElementsAre("magnet 12 1"));
  EXPECT_THAT(Told("onLVUse", {"topic", "value", "isProp"}), ElementsAre("main 900 1"));
  Orvane_GameMgr::DropInstance();
}

TEST_F(EconomyTest, ChestsStandAtEveryTenthLevel) {
  // The next chest lies strictly above the claimed level: 9 gives 10, but 10 already gives 20.
  for (auto [claimed, next] : {std::pair(0, 10), {9, 10}, {10, 20}, {19, 20}, {20, 30}}) {
    PrefsStore::SetInt(cv_Z4K9LvChestClaimLv, claimed);
    EXPECT_EQ(ResourceMgr::NextChestLevel(), next) << claimed;
  }
}

}  // namespace
