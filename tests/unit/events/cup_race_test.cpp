/*
 * Checks when a cup race opens, when it ends and what a place pays, with the time set by hand. The
 * fixture puts the player on the lowest level that may race, and OpensAt moves the clock before it
 * asks the manager. A race lasts until the next 08:00 UTC, and EndCupRace must close it before
 * another can open. Its state is kept in PrefsStore, so a test can also write a finished race
 * there directly.
 */
#include "game/events/cup_race/cup_race_mgr.h"

#include <gmock/gmock.h>

#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

class CupRace : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"cup_race": {"lv": 16}})", true);
    PrefsStore::SetInt(cv_Z4K9CurLevel, 16);
  }
  // What home does at a visit.
  bool OpensAt(DateTime now) {
    // The clock goes first, since TryOpenCupRace picks the day by it. A race past its end still
    // counts as open until it is closed, hence the two questions below.
    engine::TheClock().SetUtcTicks(now.ticks);
    race.TryOpenCupRace();
    return race.IsCupRaceOpen() && !race.IsCupRaceEnded();
  }
  Orvane_CupRaceMgr& race = Orvane_CupRaceMgr::GetInstance();
};

TEST_F(CupRace, EachDayFromEightOpensOnceAndWaitsForTheLastOne) {
  PrefsStore::SetInt(cv_Z4K9CurLevel, 15);
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 10, 7, 59, 59))) << "a level too low";
  PrefsStore::SetInt(cv_Z4K9CurLevel, 16);
  PrefsStore::SetInt(cv_Z4K9SkyRaceActivityState, 1);
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 10, 7, 59, 59))) << "beside a sky race";
  PrefsStore::SetInt(cv_Z4K9SkyRaceActivityState, 0);
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 3, 10, 7, 59, 59)));
  EXPECT_EQ(race.GetCupRaceTimeLeft(), std::chrono::seconds(1));
  race.EndCupRace(1);
  EXPECT_TRUE(race.IsCupRaceOpen()) << "not before its end";

  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 10, 8))) << "Monday's is over, and nobody has ended it";
  race.LevelWon({});
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CupCnt), 0) << "too late";
  race.EndCupRace(-1);
  EXPECT_FALSE(race.IsCupRaceOpen());
  EXPECT_THAT(Told("onEventTaskEnd", {"task_id", "task_rank"}), testing::ElementsAre("taskLimit_cupTournament 0"));
  // Turning the clock back gives no second race: 9 March is in the stored record already.
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 10, 7, 59, 59))) << "Monday's was there";
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 3, 10, 8)));
  EXPECT_EQ(PrefsStore::GetString(cv_Z4K9CupRaceTimeRecord), "2026-3-9,2026-3-10");
}

TEST_F(CupRace, BegunUnderAWrongDateEndsWhenTheRightOneIsKnown) {
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 5, 1, 9)));
  // The race begun in May would end weeks from now, so in March it counts as over and EndCupRace
  // may close it.
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 10, 9)));
  race.EndCupRace(-1);
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 3, 10, 9)));
}

TEST_F(CupRace, PaysThePlaceOnce) {
  struct {
    int place, coins, lives, magnets;
  } rows[] = {{1, 2000, 7200, 2}, {2, 1000, 3600, 0}, {3, 500, 1800, 0}, {4, 0, 0, 1},
              {10, 0, 0, 1},      {11, 0, 0, 0},      {0, 0, 0, 0}};
  for (const auto& row : rows) {
    // Each row starts with no coins or magnets. An end time equal to now already counts as over,
    // and the second EndCupRace finds the race closed; otherwise place 1 would show 4000 coins.
    engine::store::DeleteAll();
    PrefsStore::SetInt(cv_Z4K9CupActivityState, 1);
    PrefsStore::SetTime(cv_Z4K9CupActivityEndTime, TimeUtil::GetUtcNow());
    race.EndCupRace(row.place);
    race.EndCupRace(row.place);
    EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), row.coins) << row.place;
    EXPECT_EQ(ResourceMgr::GetCount(fr_Prop1), row.magnets) << row.place;
    auto lives = Told("onResGet", {"resType"});
    EXPECT_EQ(std::ranges::count(lives, "life_" + std::to_string(row.lives)), row.lives > 0) << row.place;
  }
}

}  // namespace
