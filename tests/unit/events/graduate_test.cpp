/*
 * Checks who may begin a graduate cycle, how long it lasts, which levels its rounds play and what
 * a place pays. The fixture writes a level file whose last level is 500 and online parameters that
 * limit the cycles; At then sets level, cycle and clock before asking the manager. The rounds come
 * from a text file that LevelConfigLoader reads. Payment depends on the stored state, which
 * EndGraduate clears.
 */
#include "game/events/graduate/graduate_mgr.h"

#include <gmock/gmock.h>

#include "game/state/economy.h"
#include "game/state/level_config.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

class Graduates : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    Write("level_config.json", R"({"level_repeat": 200, "level_max": 500})");
    Parameters(R"("max_cycle": 3)");
  }
  // The argument is the inside of the object under key 1, so each call has to name every parameter
  // its test relies on.
  void Parameters(const std::string& own) {
    GlobalConfigTable::GetInstance().AddConfig(gl_graduate_activity_endtime, R"({"1": {)" + own + "}}", true);
  }
  bool At(int level, int cycle, DateTime now) {
    PrefsStore::SetInt(cv_Z4K9CurLevel, level);
    PrefsStore::SetInt(cv_Z4K9GraduateActivityCycle, cycle);
    engine::TheClock().SetUtcTicks(now.ticks);
    return graduates.CanOpenGraduate();
  }
  Orvane_GraduateMgr& graduates = Orvane_GraduateMgr::GetInstance();
};

TEST_F(Graduates, MayBeginAfterTheLastLevelWhileThereAreCycles) {
  DateTime now = DateTime::Of(2026, 3, 10, 9);
  EXPECT_FALSE(At(500, 0, now));
  EXPECT_TRUE(At(501, 2, now));
  EXPECT_FALSE(At(501, 3, now));

  // Cycles of all players: the third one ends four weeks after the first.
  Parameters(R"("max_cycle": 9, "end_time": "2024-3-1")");
  EXPECT_TRUE(At(501, 2, DateTime::Of(2024, 3, 28, 23, 59, 59)));
  EXPECT_FALSE(At(501, 2, DateTime::Of(2024, 3, 29)));
  // A date that cannot be read, or is not in the calendar like 30 February, sets no time limit;
  // max_cycle alone decides then.
  for (const char* broken : {"2024-3", "2024-13-1", "2024-2-30", "soon", ""}) {
    Parameters(R"("max_cycle": 9, "end_time": ")" + std::string(broken) + '"');
    EXPECT_TRUE(At(501, 2, DateTime::Of(2024, 3, 29))) << broken;
  }
}

TEST_F(Graduates, LastUntilTheirEnd) {
  const DateTime now = DateTime::Of(2026, 3, 10, 9);
  engine::TheClock().SetUtcTicks(now.ticks);
  PrefsStore::SetInt(cv_Z4K9GraduateActivityState, 1);
  auto ended = [&](DateTime end) {
    PrefsStore::SetTime(cv_Z4K9GraduateActivityEndTime, end);
    return graduates.IsGraduateEnded();
  };
  EXPECT_TRUE(ended(now));
  // Longer than the two weeks of a cycle, yet accepted: a far end is not taken as a sign that the
  // cycle is over.
  EXPECT_FALSE(ended(now + std::chrono::days(14) + std::chrono::hours(2))) << "the clock was fast when it began";
  EXPECT_FALSE(ended(DateTime::Of(2026, 6, 1))) << "that of all players, whatever the parameters say by now";
}

TEST_F(Graduates, RoundsGoThroughTheirListAgainAndAgain) {
  // The remark is skipped and the carriage return does no harm. Difficulty 2 gives ExtremeHard,
  // while a missing one and the 5 both fall back to Normal. Round 4 plays entry 4 % 3 = 1, level
  // 121.
  Write("graduate_level.txt", "120,2\r\n# a remark\n121\n122,5");
  for (int round = 0; round < 6; ++round) {
    EXPECT_EQ(LevelConfigLoader::GetGraduateRoundLevelId(round), 120 + round % 3) << round;
    EXPECT_EQ(LevelConfigLoader::GetGraduateRoundDifficulty(round), round % 3 == 0 ? fl_ExtremeHard : fl_Normal)
        << round;
  }
  EXPECT_EQ(LevelConfigLoader::GetGraduateRoundCount(), 3);
  EXPECT_FALSE(LevelConfigLoader::GetGraduateRoundStep(-1));
}

TEST_F(Graduates, PaysThePlaceOnce) {
  for (auto [place, coins, magnets] : {std::tuple(1, 500, 0), {5, 0, 3}, {10, 0, 2}, {11, 0, 0}, {0, 0, 0}}) {
    engine::store::DeleteAll();
    PrefsStore::SetInt(cv_Z4K9GraduateActivityState, 1);
    // The first call pays and closes the cycle, so the second adds nothing. Places 11 and 0 earn
    // nothing but are closed in the same way.
    graduates.EndGraduate(place);
    graduates.EndGraduate(place);
    EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), coins) << place;
    EXPECT_EQ(ResourceMgr::GetCount(fr_Prop1), magnets) << place;
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9RoundCompCnt), -1);
  }
}

}  // namespace
