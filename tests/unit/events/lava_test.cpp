// A day on the lava: its stones, its prize, and when the next one may begin.
#include <algorithm>

#include "game/events/lava/lava_mgr.h"
#include "game/state/economy.h"
#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

using std::chrono::hours, std::chrono::minutes;

// GetLavaEntryState has three answers in these tests: nullopt when there is no entry, false when a
// lava may be started, and true while one is running.
class Lava : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"lava": {"lv": 30}})", true);
    PrefsStore::SetInt(cv_Z4K9CurLevel, 30);
  }
  void Win(int levels) {
    for (int i = 0; i < levels; ++i) lava.LevelWon({});
  }
  // Time passing has no effect by itself; CheckExpire has to look at the clock afterwards.
  void Pass(Ticks time) {
    Jump(time);
    lava.CheckExpire();
  }
  int Stage() const { return PrefsStore::GetInt(cv_Z4K9LavaActivityStage); }
  Orvane_LavaMgr& lava = Orvane_LavaMgr::GetInstance();
};

TEST_F(Lava, TheSeventhWinInARowPaysTheShareOnce) {
  ASSERT_TRUE(lava.TryStartLava());
  EXPECT_FALSE(lava.TryStartLava());
  // The last number is how many reach the end, here 11. They share 10000 coins, rounded up to a
  // full ten: 10000 / 11 = 909.09, so each gets 910.
  ResourceMgr::SaveLavaMembers({100, 59, 53, 37, 32, 24, 18, 11});
  Win(6);
  EXPECT_EQ(Stage(), 6);
  EXPECT_TRUE(lava.IsLavaOpen());
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 0);
  // The seventh win pays and ends the run. The eighth, and the loss after it, must change neither
  // the stage nor the one report that was sent.
  Win(2);
  EXPECT_EQ(Stage(), 7);
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 910);
  lava.LevelLost();
  EXPECT_EQ(Told("onEventTaskEnd", {"task_id", "task_process"}), std::vector<std::string>{"taskCycle_lava 7"});
  EXPECT_EQ(lava.GetLavaEntryState(), std::nullopt) << "until 08:00 UTC";
  EXPECT_FALSE(std::ranges::count(events, bw_OnAddProp)) << "the lake's end counts the coins up";

  constexpr int shares[] = {10000, 5000, 3340, 2500, 2000, 1670, 1430, 1250, 1120, 1000, 910, 840, 770, 720, 670};
  for (int finishers = 1; finishers <= 15; ++finishers) {
    // The share is worked out from the stored crowd on each call, so changing the last member is
    // enough to walk through the table.
    ResourceMgr::SaveLavaMembers({100, 90, 80, 70, 60, 50, 40, finishers});
    EXPECT_EQ(lava.GetLavaReward(), shares[finishers - 1]) << finishers;
  }
}

TEST_F(Lava, WhoFailsRestsHalfAnHour) {
  ASSERT_TRUE(lava.TryStartLava());
  Win(4);
  lava.LevelLost();
  // The stage reached stays readable after the failure; the next start sets it back to 0.
  EXPECT_EQ(Stage(), 4);
  EXPECT_EQ(lava.GetLavaEntryState(), std::nullopt);
  // A date one day ahead must not cut the rest short, so it is measured by elapsed time.
  SetDateWrongBy(std::chrono::days(1));
  EXPECT_FALSE(lava.TryStartLava());
  SetDateWrongBy({});
  Pass(minutes(29));
  EXPECT_FALSE(lava.TryStartLava());
  Pass(minutes(1));
  EXPECT_EQ(lava.GetLavaEntryState(), false);
  EXPECT_TRUE(lava.TryStartLava());
  EXPECT_EQ(Stage(), 0);
}

// Begun at 09:00; each new day frees the next start at 08:00 UTC.
TEST_F(Lava, ADayEndsByItself) {
  PrefsStore::SetInt(cv_Z4K9CurLevel, 29);
  EXPECT_EQ(lava.GetLavaEntryState(), std::nullopt);
  PrefsStore::SetInt(cv_Z4K9CurLevel, 30);
  EXPECT_EQ(lava.GetLavaEntryState(), false);
  ASSERT_TRUE(lava.TryStartLava());
  EXPECT_EQ(lava.GetLavaResetTimeLeft(), hours(23));
  Pass(hours(23) - minutes(1));
  EXPECT_EQ(lava.GetLavaResetTimeLeft(), minutes(1));
  Pass(minutes(1));
  // At 08:00 sharp the countdown starts over with a full day instead of showing zero.
  EXPECT_EQ(lava.GetLavaResetTimeLeft(), hours(24));
  // The lava begun yesterday still runs after the new day has begun. It ends an hour later, 24
  // hours after its start, and by then the new day allows another.
  lava.DayBegan();
  EXPECT_EQ(lava.GetLavaEntryState(), true);
  Pass(hours(1));
  EXPECT_EQ(lava.GetLavaEntryState(), false);
  EXPECT_EQ(events.back(), bw_OnRefreshLava);

  // Who fails after the new day began need not wait.
  ASSERT_TRUE(lava.TryStartLava());
  lava.DayBegan();
  lava.LevelLost();
  EXPECT_TRUE(lava.TryStartLava());
  // The lava started just above uses up this day's start, and no DayBegan follows it, so its end
  // leaves no entry.
  Pass(hours(24));
  EXPECT_EQ(lava.GetLavaEntryState(), std::nullopt) << "ran out on the day it began";
}

TEST_F(Lava, TheCrowdShrinksFromAHundred) {
  auto expect_sound = [](const std::vector<int>& members) {
    // A failed ASSERT_EQ leaves the lambda here, before front and back would touch a list that may
    // be empty.
    ASSERT_EQ(members.size(), 8u);
    EXPECT_EQ(members.front(), 100);
    EXPECT_TRUE(std::ranges::is_sorted(members, std::greater<>()));
    EXPECT_GE(members.back(), 1);
    EXPECT_LE(members.back(), 15);
  };
  int most = 0;
  for (int run = 0; run < 200; ++run) {
    // Clearing the open flag lets each run start at once, without waiting for the rest or for a
    // new day.
    PrefsStore::SetBool(cv_Z4K9LavaActivityOpenState, false);
    ASSERT_TRUE(lava.TryStartLava());
    expect_sound(ResourceMgr::GetLavaMembers());
    int half = ResourceMgr::GetLavaMember(1);
    EXPECT_NEAR(100 - half, 45, 12);
    // Adds one for each run with ten or more finishers; 122 to 172 of the 200 runs are accepted.
    most += ResourceMgr::GetLavaMember(7) >= 10;
  }
  EXPECT_NEAR(most, 147, 25) << "ten to fifteen make it, mostly";

  // One flaw each: empty, seven entries, nobody left, a rise from 53 to 60, no number, a start
  // below 100, and 16 finishers. Start has to replace each with a sound crowd.
  for (const char* damaged : {"", "100,59,53,37,32,24,18", "100,59,53,37,32,24,18,0", "100,59,60,37,32,24,18,11",
                              "100,59,x,37,32,24,18,11", "99,59,53,37,32,24,18,11", "100,90,80,70,60,50,40,16"}) {
    PrefsStore::SetString(cv_Z4K9LavaActivityStageMember, damaged);
    lava.Start();
    expect_sound(ResourceMgr::GetLavaMembers());
  }
  // A sound crowd must survive Start letter for letter, or the player would see other numbers
  // after a restart.
  std::string sound = "100,59,53,37,32,24,18,11";
  PrefsStore::SetString(cv_Z4K9LavaActivityStageMember, sound);
  lava.Start();
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9LavaActivityStageMember), sound);
}

}  // namespace
