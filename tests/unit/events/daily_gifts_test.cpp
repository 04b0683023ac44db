// What a player gets for looking in every day: a spin, coins for videos, a gift a day, chests.
#include <gmock/gmock.h>

#include "game/core/reward_tables.h"
#include "game/events/sign_in/sign_in.h"
#include "game/events/star_chest/chests.h"
#include "game/events/video_coin/video_coin_mgr.h"
#include "game/events/wheel/wheel_mgr.h"
#include "game/ids/ads.h"
#include "game/state/economy.h"
#include "tests/unit/state/world.h"

namespace {

// The wheel and the coin videos learn of a finished video through ZEventSystem, so Watch only
// dispatches the event with its placement. Each manager has to tell by that placement whether the
// video was meant for it.
class DailyGifts : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    publisher::Open(home + "/publisher.state");
    wheel.Start();
    coins.Start();
  }
  void TearDown() override {
    // The managers outlive a single test, so their handlers are removed here and SetUp starts them
    // again for the next one.
    ZEventSystem::UnregisterAll(&wheel);
    ZEventSystem::UnregisterAll(&coins);
    World::TearDown();
  }
  static void Watch(AdPlacement place) { ZEventSystem::Dispatch(bw_OnVideoAdOver, {place}); }
  // What the player has of each kind that the wheel holds.
  static std::vector<int> Owned() {
    std::vector<int> owned;
    // One count per prize in the order of the table, so the index from NextWin fits this list as
    // well as WheelRewards.
    for (const Orvane_PropConfig& prize : RewardTables::WheelRewards)
      owned.push_back(ResourceMgr::GetCount(prize.type));
    return owned;
  }

  WheelMgr& wheel = WheelMgr::GetInstance();
  VideoCoinMgr& coins = VideoCoinMgr::GetInstance();
};

TEST_F(DailyGifts, ASpinIsPaidAndWonAtOnce) {
  EXPECT_FALSE(wheel.BuySpin());
  EXPECT_FALSE(wheel.NextWin());
  // Enough for a hundred spins without any coins won, as long as a spin costs no more than 1000.
  PrefsStore::SetInt(cv_Z4K9Coin, 100000);
  std::vector<int> times(RewardTables::WheelRewards.size());
  for (int i = 0; i < 100; ++i) {
    std::vector<int> before = Owned();
    // The balance expected after the price alone. A coin prize has to come on top of it; with any
    // other prize the balance must stay exactly here.
    int paid = ResourceMgr::GetCount(fr_Coin) - WheelMgr::kPrice;
    ASSERT_TRUE(wheel.BuySpin());
    size_t won = wheel.NextWin().value();
    ++times[won];
    const Orvane_PropConfig& prize = RewardTables::WheelRewards[won];
    if (prize.type == fr_Coin) {
      EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), paid + prize.count);
    } else {
      EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), paid);
      EXPECT_EQ(Owned()[won], before[won] + prize.count);
    }
    EXPECT_FALSE(wheel.NextWin()) << "one spin, one prize";
  }
  // Compared by order alone, since a hundred draws are too few to hit the ratio of seven exactly.
  EXPECT_GT(times[7], times[4]) << "the one is drawn seven times as often";
}

TEST_F(DailyGifts, AVideoSpinsTheWheelEvery15Minutes) {
  Watch(bpj_video_coin);
  EXPECT_LE(wheel.GetVideoPause(), Ticks(0));
  Watch(bpj_lucky_wheel);
  EXPECT_TRUE(wheel.NextWin());
  EXPECT_EQ(wheel.GetVideoPause(), std::chrono::minutes(15));
  // The pause follows real elapsed time: a date moved one day ahead must not use up the 15
  // minutes.
  SetDateWrongBy(std::chrono::days(1));
  EXPECT_EQ(wheel.GetVideoPause(), std::chrono::minutes(15));
  Jump(std::chrono::minutes(15));
  EXPECT_LE(wheel.GetVideoPause(), Ticks(0));
  PrefsStore::SetTime(cv_Z4K9WheelAdTime, DateTime::Of(2099, 1, 1));
  EXPECT_LE(wheel.GetVideoPause(), Ticks(0)) << "no pause is that long";
}

TEST_F(DailyGifts, EachVideoPaysWhatThePublisherSays) {
  // Three of the five amounts pay nothing: coin2 is no number, coin3 is negative and coin4 is
  // missing. The sixth video has no entry at all. Each of them still moves the stage on, so the
  // fifth video finds its 100.
  publisher::Read(R"({"items": {"ps_v_ladderCoin": {"infos":
      {"coin1": "10", "coin2": "many", "coin3": "-3", "coin5": "100"}}}})");
  int owned = 0, stage = 0;
  for (int expected : {10, 0, 0, 0, 100, 0}) {
    Watch(bpj_video_coin);
    EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), owned += expected);
    EXPECT_EQ(coins.Stage(), ++stage);
  }
  // With the stage back at 0 the next video pays coin1 again, which makes 110 + 10 = 120 coins.
  PrefsStore::SetInt(cv_Z4K9VideoCoinStage, 0);  // midnight, while the sixth one played
  Watch(bpj_video_coin);
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), owned + 10);
}

TEST_F(DailyGifts, OnlyTodaysGiftIsClaimedAndOnce) {
  EXPECT_FALSE(SignIn::ClaimSignDay(0)) << "no day has begun yet";
  PrefsStore::SetInt(cv_Z4K9CurSign, 7);
  // A day before the current one is lost, and the refusal must not use up the claim for day 7.
  EXPECT_FALSE(SignIn::ClaimSignDay(6));
  EXPECT_TRUE(SignIn::ClaimSignDay(7));
  EXPECT_FALSE(SignIn::ClaimSignDay(7));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Prop1), 2);
  EXPECT_EQ(ResourceMgr::GetCount(fr_Prop4), 2);
}

TEST_F(DailyGifts, AChestCostsItsStarsWhenItIsOpened) {
  // A star chest costs 20, so 23 stars leave 3. The extra opening afterwards takes no stars, which
  // is why 3 is expected twice.
  PrefsStore::SetInt(cv_Z4K9CurStar, 23);
  std::vector<Orvane_PropConfig> found = Chests::Open(BoxKind::kStar);
  ASSERT_FALSE(found.empty());
  EXPECT_EQ(found[0].type, fr_Coin);
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), found[0].count);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CurStar), 3);
  Chests::OpenExtra(BoxKind::kStar);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CurStar), 3);

  // At level 12 the chest of level 10 is still waiting. Opening it moves the mark to 20, which the
  // player has yet to reach.
  PrefsStore::SetInt(cv_Z4K9CurLevel, 12);
  ASSERT_EQ(ResourceMgr::NextChestLevel(), 10);
  Chests::Open(BoxKind::kLevel);
  EXPECT_EQ(ResourceMgr::NextChestLevel(), 20);
}

}  // namespace
