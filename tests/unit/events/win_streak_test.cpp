// Weekends of the ladder: when one begins and ends, what a win and a loss do to the climber, and that a box pays once.
#include <gmock/gmock.h>

#include "game/events/win_streak/win_streak_mgr.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "tests/unit/state/world.h"

namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class WinStreak : public World {
 protected:
  // Config and player meet exactly at level 18, so that one level less is enough to be refused.
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"win_streak": {"lv": 18}})", true);
    PrefsStore::SetInt(cv_Z4K9CurLevel, 18);
  }
  // Moves the clock, tries once and tells whether a weekend is open afterwards. One that was open
  // before the call would count too, so a test that means a fresh start has to close the old one
  // first.
  bool OpensAt(DateTime now) {
    engine::TheClock().SetUtcTicks(now.ticks);
    streak.TryOpenWinStreak();
    return streak.IsWinStreakOpen();
  }
  // The ladder index is stored before the weekend opens. 13 March 2026 is a Friday, and 08:00 is
  // the first minute that counts. A failed ASSERT here leaves only this helper, and the test
  // itself goes on.
  void OpenOnFriday(int ladder = 0) {
    PrefsStore::SetInt(cv_Z4K9WinStreakConfigIndex, ladder);
    ASSERT_TRUE(OpensAt(DateTime::Of(2026, 3, 13, 8)));
  }
  void Win(int times) {
    for (; times > 0; --times) streak.LevelWon({});
  }
  int Stage() { return PrefsStore::GetInt(cv_Z4K9WinStreakStage); }

  Orvane_WinStreakMgr& streak = Orvane_WinStreakMgr::GetInstance();
};

// The window runs from Friday 08:00 up to, but not including, Monday 08:00 UTC: Friday 07:59 and
// Monday 08:00 are refused, Monday 07:59 is taken.
TEST_F(WinStreak, OpensOnceFromFridayToMonday) {
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 13, 7, 59)));
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 16, 8)));
  PrefsStore::SetInt(cv_Z4K9CurLevel, 17);
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 13, 8))) << "too new";
  PrefsStore::SetInt(cv_Z4K9CurLevel, 18);
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 3, 16, 7, 59)));
  // One minute is left, so a refresh must not close it yet.
  streak.RefreshWinStreak();
  EXPECT_TRUE(streak.IsWinStreakOpen());

  Win(1);
  // The clock passes the end without a refresh, so the weekend was not closed by anybody.
  // LevelWon, LevelLost and IsAtStake have to look at the time themselves, or the stage would rise
  // to 2 and then fall to 0.
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 16, 8).ticks);
  Win(1);
  streak.LevelLost();
  EXPECT_EQ(Stage(), 1) << "it is over, nothing rises or breaks any more";
  EXPECT_FALSE(streak.IsAtStake());
  streak.RefreshWinStreak();
  EXPECT_FALSE(streak.IsWinStreakOpen());
  // Back inside the same weekend the time fits again, so only the memory of having opened it can
  // refuse. The Friday after is a new weekend and starts from stage 0.
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 16, 7, 59))) << "a second time";
  EXPECT_TRUE(OpensAt(DateTime::Of(2026, 3, 20, 8)));
  EXPECT_EQ(Stage(), 0);
}

TEST_F(WinStreak, ABoxPaysOnceAWeekend) {
  OpenOnFriday();
  Win(5);
  EXPECT_TRUE(streak.HasUnclaimedBox(5));
  std::vector<Orvane_PropConfig> both = {{fr_InfinityLife, 1200}, {fr_PreProp1, 2}, {fr_Coin, 30}, {fr_PreProp2, 1}};
  // One claim pays every box up to the stage, here those at 2 and 5, as one list. It also books
  // the rewards and writes both stages into the claim record.
  EXPECT_EQ(streak.ClaimWinStreakBoxes(), both);
  EXPECT_EQ(ResourceMgr::GetCount(fr_PreProp1), 2);
  EXPECT_THAT(PrefsStore::LoadIntList(cv_Z4K9WinStreakClaimRecord), ElementsAre(2, 5));

  EXPECT_THAT(streak.ClaimWinStreakBoxes(), IsEmpty()) << "the climb was not seen yet, and is shown again";
  streak.LevelLost();
  EXPECT_EQ(Stage(), 0);
  // The loss set the stage back to 0 and this win makes it 1, while the last stage stays at 0.
  Win(1);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9LastWinStreakStage), 0);
  // 1 + 7 wins reach 8 and pass 2 and 5 a second time. The claim record outlives the loss, so
  // these two add nothing to the three rewards of the box at 8.
  Win(7);
  EXPECT_EQ(streak.ClaimWinStreakBoxes().size(), 3u) << "only the box at 8";
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 60);
}

TEST_F(WinStreak, TheTopIsSafeAndEndsIt) {
  OpenOnFriday();
  // Ladder 0 ends at 70, so the ten wins beyond it are dropped. A loss up there takes nothing
  // away.
  Win(80);
  EXPECT_EQ(Stage(), 70);
  streak.LevelLost();
  EXPECT_EQ(Stage(), 70);
  streak.RefreshWinStreak();
  EXPECT_TRUE(streak.IsWinStreakOpen()) << "its chest was not taken";
  // Claiming alone does not close the weekend, the refresh after it does. On Saturday the window
  // is still open, yet a finished weekend does not start again.
  streak.ClaimWinStreakBoxes();
  streak.RefreshWinStreak();
  EXPECT_FALSE(streak.IsWinStreakOpen());
  EXPECT_FALSE(OpensAt(DateTime::Of(2026, 3, 14)));
}

// Reaching the top moves one ladder up, a short climb one down: on ladder 1, 12 falls to 0, 16
// stays and 100 rises to 2. On ladder 2, 17 falls and 18 stays. Indexes out of range count as the
// nearest ladder: 7 with 18 ends at 2 like ladder 2 would, -3 with 70 ends at 1 like ladder 0.
TEST_F(WinStreak, TheNextLadderFitsThePlayer) {
  struct {
    int ladder, streak, next;
  } cases[] = {{0, 0, 0},   {0, 70, 1}, {1, 12, 0}, {1, 16, 1}, {1, 100, 2},
               {2, 140, 2}, {2, 17, 1}, {7, 18, 2}, {-3, 70, 1}};
  for (auto [ladder, reached, next] : cases) {
    SCOPED_TRACE(reached);
    // Forgets the weekend of the case before, which would refuse the same Friday. The player's
    // level goes with it and has to be set again.
    PrefsStore::DeleteAll();
    PrefsStore::SetInt(cv_Z4K9CurLevel, 18);
    OpenOnFriday(ladder);
    PrefsStore::SetInt(cv_Z4K9WinStreakStage, reached);
    engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 16, 8).ticks);
    // Boxes that are still owed can hold a weekend up, so they are taken before the refresh.
    streak.ClaimWinStreakBoxes();
    streak.RefreshWinStreak();
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9WinStreakConfigIndex), next);
  }
}

TEST_F(WinStreak, LaddersRiseAndTheLongestPaysMore) {
  for (int ladder : {0, 1, 2}) {
    PrefsStore::SetInt(cv_Z4K9WinStreakConfigIndex, ladder);
    int last = 0;
    for (const WinStreakLadderRow& row : streak.GetWinStreakLadder()) {
      // Exchange hands back the stage before and stores this one, so equal stages fail, and so
      // does a first stage of 0.
      EXPECT_GT(row.Stage, std::exchange(last, row.Stage));
    }
  }
  // The loop left index 2 in the prefs, so both lookups ask the last ladder. A stage without a
  // row, such as 36, gives nothing.
  EXPECT_EQ(streak.FindWinStreakStage(35)->Rewards[0], (Orvane_PropConfig{fr_Coin, 100}));
  EXPECT_FALSE(streak.FindWinStreakStage(36));
}

TEST_F(WinStreak, NoBoxIsLostHoweverLateSomebodyLooks) {
  OpenOnFriday();
  // Six wins pass the boxes at 2 and 5. Two losses and a shorter climb follow, so what is owed
  // cannot be worked out from the present stage, which is 0.
  Win(6);
  streak.LevelLost();
  Win(1);
  streak.LevelLost();
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 21).ticks);
  streak.RefreshWinStreak();
  streak.TryOpenWinStreak();
  EXPECT_TRUE(streak.OwesBoxes()) << "the next weekend waits for them";
  streak.ClaimWinStreakBoxes();
  EXPECT_THAT(PrefsStore::LoadIntList(cv_Z4K9WinStreakClaimRecord), ElementsAre(2, 5));

  streak.RefreshWinStreak();
  streak.TryOpenWinStreak();
  EXPECT_TRUE(streak.IsWinStreakOpen());
  EXPECT_FALSE(streak.OwesBoxes()) << "what was won last week is paid";
}

// The shown step is cut to the top of the ladder, 70, even from the largest int. A stage below
// zero counts as 0, so the next win makes it 1 and not -6.
TEST_F(WinStreak, DamagedStepsEndAtTheTop) {
  OpenOnFriday();
  PrefsStore::SetInt(cv_Z4K9LastWinStreakStage, 2147483647);
  PrefsStore::SetInt(cv_Z4K9WinStreakStage, -7);
  EXPECT_EQ(streak.ShownStep(), 70);
  Win(1);
  EXPECT_EQ(Stage(), 1);
}

}  // namespace
