// What a finished level means for all that runs beside it.
#include <gtest/gtest.h>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "tests/unit/frames.h"

namespace {

struct Value {
  PrefKey key;
  int before, won, lost;
};
// A hard level, three times as much as an easy one, with every event open and the player in its group.
constexpr Value kValues[] = {
    {cv_Z4K9CupCnt, 10, 22, 10},  // 4 for the third win in a row
    {cv_Z4K9CupMultipleIndex, 2, 3, 0},   {cv_Z4K9SeasonCollectTmp, 1, 4, 1}, {cv_Z4K9SkyRaceCnt, 14, 15, 14},
    {cv_Z4K9SpaceMissionCntNew, 4, 5, 0}, {cv_Z4K9SlotActCoin, 0, 15, 0},  // 5 for the second win in a row
    {cv_Z4K9SlotActWinSteak, 1, 2, 0},    {cv_Z4K9CrownLv, 2, 3, 0},          {cv_Z4K9Life, 4, 5, 4},
    {cv_Z4K9CurLevel, 50, 51, 50},
};

class LevelEnd : public testing::Test {
 protected:
  void SetUp() override {
    engine::settings::Read(engine::paths::Assets() + "/settings.json");
    if (!Orvane_UIViewRoot::Instance()) Orvane_UIViewRoot::Create();
    for (const Value& value : kValues) PrefsStore::SetInt(value.key, value.before);
    for (PrefKey open : {cv_Z4K9CupActivityState, cv_Z4K9SeasonState, cv_Z4K9SkyRaceActivityState,
                         cv_Z4K9SpaceMissionActivityStateNew, cv_Z4K9SlotActState}) {
      PrefsStore::SetInt(open, 1);
    }
    for (PrefKey end : {cv_Z4K9CupActivityEndTime, cv_Z4K9SeasonEndTime, cv_Z4K9SkyRaceActivityEndTime,
                        cv_Z4K9SpaceMissionActivityEndTimeNew}) {
      PrefsStore::SetTime(end, TimeUtil::GetUtcNow() + std::chrono::days(2));
    }
    for (const char* group : {"1", "2", "3"}) engine::store::SetText(std::string("Haldor_GroupId_") + group, "g");
    game.LevelData.emplace().Duration = 100;
    game.Mode = fm_Normal;
    game.Level = 50;
    game.Difficulty = fl_Hard;
    game.LivesAtStart = 5;
    game.LifeSpent = true;
    game.State = GameState::Play;
  }
  void TearDown() override { game.LeaveGame(); }
  Orvane_GameMgr& game = Orvane_GameMgr::GetInstance();
};

TEST_F(LevelEnd, AWonLevelPaysIntoEveryEvent) {
  game.FinishLevel(true, false);
  PlayFrames(3);
  for (const Value& value : kValues) EXPECT_EQ(PrefsStore::GetInt(value.key), value.won) << NameOf(value.key);
}

TEST_F(LevelEnd, ALostLevelEndsEveryRow) {
  game.FinishLevel(false, false);
  PlayFrames(3);
  for (const Value& value : kValues) EXPECT_EQ(PrefsStore::GetInt(value.key), value.lost) << NameOf(value.key);
}

TEST_F(LevelEnd, StarsCountTheTimeThatIsLeft) {
  for (auto [left, stars] : {std::pair(60.f, 3), {59.9f, 2}, {30.f, 2}, {29.9f, 1}}) {
    game.State = GameState::Play;
    game.TimeLeft = left;
    game.FinishLevel(true, false);
    EXPECT_EQ(game.Stars, stars) << left;
  }
}

// A life comes back only while there is room for it.
TEST_F(LevelEnd, AWinGivesBackNoMoreThanItCost) {
  PrefsStore::SetInt(cv_Z4K9Life, 5);
  game.FinishLevel(true, false);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Life), 5);
}

}  // namespace
