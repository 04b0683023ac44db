// The key hunt, and the pack that doubles what is found.
#include <gmock/gmock.h>

#include "engine/data/store.h"
#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/events/double_collect/double_collect_mgr.h"
#include "game/state/economy.h"
#include "tests/unit/state/world.h"

namespace {

// Begins each test with a hunt just opened at level 13, in the world that World sets up.
class Hunt : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    PrefsStore::SetInt(cv_Z4K9CurLevel, 13);
    EXPECT_TRUE(hunt.CheckCollectOpen());
  }
  // Wins a level with the given number of keys and counts them. The apples are there to show that
  // other things found do not count.
  std::vector<CollectCredit> Find(int things) {
    hunt.LevelWon({.collected = {{"Food_apple", 3}, {"AdorableItems_key", things}}});
    return hunt.CreditCollected();
  }
  static std::pair<int, int> Place() {
    return {PrefsStore::GetInt(cv_Z4K9CollectStage), PrefsStore::GetInt(cv_Z4K9CollectPro)};
  }
  Orvane_CollectActivityMgr& hunt = Orvane_CollectActivityMgr::GetInstance();
};

TEST_F(Hunt, OneFollowsTheOtherEveryThreeDays) {
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9CollectEndTime), DateTime::Of(2026, 3, 13));
  Find(20);
  // These 4 keys are found but not credited before the hunt ends, so they must go into the next
  // one.
  hunt.LevelWon({.collected = {{"AdorableItems_key", 4}}});
  Jump(std::chrono::hours(60));
  EXPECT_FALSE(hunt.CheckCollectOpen());
  Jump(std::chrono::hours(1));
  EXPECT_TRUE(hunt.CheckCollectOpen());
  EXPECT_EQ(Place(), std::pair(0, 0));
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9CollectEndTime), DateTime::Of(2026, 3, 16));
  EXPECT_THAT(Told("onEventTaskEnd", {"task_id", "task_process"}), testing::ElementsAre("taskLimit_collectActivity 3"));
  EXPECT_EQ(hunt.CreditCollected().size(), 2u) << "what was not counted goes over";
  // Three full stages of the old hunt and the first of the new one, filled by the keys carried
  // over.
  EXPECT_EQ(hunt.OwedAwards().size(), 4u) << "and so does what nobody claimed";
}

TEST_F(Hunt, AFullStageOwesItsPrizeUntilItIsClaimed) {
  std::vector<CollectCredit> credits = Find(20);
  ASSERT_EQ(credits.size(), 4u);
  EXPECT_EQ(credits[1].to, 5);
  EXPECT_FALSE(credits[3].Full());
  // Three stages took 17 of the 20 keys, and 3 lie in the fourth.
  EXPECT_EQ(Place(), std::pair(3, 3));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 0);
  engine::store::Close();
  // Opening the store again shows that the debt is kept on disk and not just in memory.
  engine::store::Open(home + "/values");  // the game was closed meanwhile
  hunt.PayOwedAwards();
  // The second call must pay nothing, or there would be 40 coins.
  hunt.PayOwedAwards();
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 20);
  EXPECT_EQ(ResourceMgr::GetCount(fr_PreProp1), 1);
  EXPECT_FLOAT_EQ(PrefsStore::GetFloat(cv_Z4K9InfinityLife), 1800);
}

TEST_F(Hunt, NothingIsCountedBeyondTheLastStage) {
  PrefsStore::SetInt(cv_Z4K9CollectStage, 24);
  EXPECT_EQ(Find(800).size(), 1u);
  // The keys left over are dropped and do not wait for a later stage.
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CollectEntityTmp), 0);
  EXPECT_FALSE(hunt.HasCollectStageLeft());
  EXPECT_TRUE(Find(5).empty());
  // A stored stage outside the table must read as no stage left.
  for (int damaged : {-1, 25, 2'000'000'000}) {
    PrefsStore::SetInt(cv_Z4K9CollectStage, damaged);
    EXPECT_FALSE(hunt.HasCollectStageLeft());
  }
}

TEST_F(Hunt, TheDoublingPackIsSoldOnItsDays) {
  auto& pack = Orvane_DoubleCollectMgr::GetInstance();
  // Sets the clock and checks the end before the opening, so that a sale that is over is closed
  // before a new one can begin.
  auto at = [&](DateTime now) {
    engine::TheClock().SetUtcTicks(now.ticks);
    pack.CheckDoubleCollectEnd();
    pack.CheckDoubleCollectOpen();
    return pack.GetDoubleCollectState();
  };
  // SetUp left the level at 13, below OpenLevel; at the same hour with that level reached, the
  // pack is sold.
  EXPECT_FALSE(at(DateTime::Of(2026, 5, 3, 9))) << "nobody's level is high enough";
  PrefsStore::SetInt(cv_Z4K9CurLevel, Orvane_DoubleCollectMgr::OpenLevel);
  EXPECT_FALSE(at(DateTime::Of(2026, 5, 3, 7)));
  EXPECT_TRUE(at(DateTime::Of(2026, 5, 3, 9)));
  // The sale ends at 8 o'clock on the last day, and that moment itself no longer belongs to it.
  EXPECT_TRUE(at(DateTime::Of(2026, 5, 8, 7, 59, 59)));
  EXPECT_FALSE(at(DateTime::Of(2026, 5, 8, 8)));
  EXPECT_TRUE(at(DateTime::Of(2026, 5, 27, 20)));
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9DoubleCollectEndTime), DateTime::Of(2026, 5, 28, 8));
}

}  // namespace
