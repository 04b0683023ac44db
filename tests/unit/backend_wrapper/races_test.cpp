// The sky race and the space mission: when they run, who is where, and a prize that comes once.
#include <gmock/gmock.h>

#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/state/online_params.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using std::chrono::days;
using std::chrono::minutes;
using std::chrono::seconds;
using testing::ElementsAre;

// Runs the sky race and the space mission against a simulated clock and backend. SetUp drops both
// managers before the wrapper starts, so that no race is carried over in memory, and sets the
// levels they ask for to 35 and 40. A test moves the clock with SetNow, opens a race with TryStart
// and then plants rivals with PutIntoGroup, which restarts the game and builds the rank list.
// Progress lies in the preferences, so a test can set a win count there and read prizes back as
// coins.
class Races : public Wrapper {
 protected:
  void SetUp() override {
    Orvane_SkyRaceMgr::DropInstance();
    Orvane_SpaceMissionMgr::DropInstance();
    Wrapper::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"sky_race": {"lv": 35}, "space_mission": {"lv": 40}})",
                                               true);
    // Level 40 is enough for both events, so a test that sets no level can start either.
    PrefsStore::SetInt(cv_Z4K9CurLevel, 40);
  }
  static Orvane_SkyRaceMgr& Sky() { return Orvane_SkyRaceMgr::GetInstance(); }
  static Orvane_SpaceMissionMgr& Space() { return Orvane_SpaceMissionMgr::GetInstance(); }

  // Moves the game's clock and leaves the server's offset at 0, so that the two agree on the date.
  void SetNow(DateTime now) {
    engine::TheClock().SetUtcTicks(now.ticks);
    SetServerClock(0);
  }
  // As if the backend had put him among these racers: their ids and values.
  void PutIntoGroup(GroupRace& race, const std::vector<std::pair<std::string, std::string>>& rivals) {
    engine::store::SetText("Haldor_UserId", "player");
    // The player's row comes first, under his hash and with empty values: his own count is taken
    // from the preferences, not from this row.
    std::string members = Backend().UserIdMD5() + "\n{}\n";
    for (const auto& [id, values] : rivals) members += id + "\n" + values + "\n";
    Write("HaldorCache/GroupCache_" + std::to_string(race.Race().group), members);
    // The cache is written before the restart, so that the restarted game finds it; the group id
    // is set on the new backend object afterwards.
    DieAndStartAgain();
    Backend().SetGroupId(race.Race().group, "g");
    race.BuildRankList();
  }
  // Gives "name place count" for each racer, sorted as text. The order is therefore by name, and
  // the places have to be read from the strings.
  static std::vector<std::string> Places(const GroupRace& race) {
    std::vector<std::string> places;
    for (const RaceRankEntry& racer : race.GetRankList()) {
      places.push_back((racer.Member.IsMe ? "me" : racer.Member.EncryptUserId) + " " + std::to_string(racer.Place) +
                       " " + std::to_string(racer.Count));
    }
    std::ranges::sort(places);
    return places;
  }
  static void WinLevel(GroupRace& race) {
    race.LevelWon({});
    race.BuildRankList();
  }
};

// The start counts and the end does not: the sky race opens on the 13th at 8:00:00 but not a
// second earlier, and on the 16th at 8:00 it is closed. The space mission fills the days before,
// from the 9th to the 13th.
TEST_F(Races, OpenInTheirDaysForWhoIsFarEnough) {
  struct {
    GroupRace& race;
    DateTime now;
    int level;
    bool opens;
  } cases[] = {
      {Sky(), DateTime::Of(2026, 3, 13, 7, 59, 59), 35, false}, {Sky(), DateTime::Of(2026, 3, 13, 8), 34, false},
      {Sky(), DateTime::Of(2026, 3, 13, 8), 35, true},          {Sky(), DateTime::Of(2026, 3, 16, 7, 59), 35, true},
      {Sky(), DateTime::Of(2026, 3, 16, 8), 35, false},         {Space(), DateTime::Of(2026, 3, 9, 7, 59), 40, false},
      {Space(), DateTime::Of(2026, 3, 9, 8), 40, true},         {Space(), DateTime::Of(2026, 3, 13, 7, 59), 40, true},
      {Space(), DateTime::Of(2026, 3, 13, 8), 40, false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::string(c.race.Race().event) + " " + std::to_string(c.now.Day()) + " level " +
                 std::to_string(c.level));
    // Without this the race opened by the case before would still be open.
    PrefsStore::SetInt(c.race.Race().state, 0);
    PrefsStore::SetInt(cv_Z4K9CurLevel, c.level);
    SetNow(c.now);
    c.race.TryStart();
    EXPECT_EQ(c.race.IsOpen(), c.opens);
    EXPECT_FALSE(c.race.IsEnded());
  }
  SetNow(DateTime::Of(2026, 3, 14));
  Sky().TryStart();
  SetNow(DateTime::Of(2026, 3, 16, 7));
  EXPECT_FALSE(Sky().CanJoin()) << "the last hour";
  // End before the closing hour leaves the race open; the same call at 8:00 closes it.
  Sky().End();
  EXPECT_TRUE(Sky().IsOpen()) << "not yet";
  SetNow(DateTime::Of(2026, 3, 16, 8));
  Sky().End();
  EXPECT_FALSE(Sky().IsOpen());
}

// Counts are held between 0 and the goal of 15: two thousand million becomes 15, -7 becomes 0, and
// values that can't be parsed give 0. Of those with equal counts, the one whose time can't be read
// stands behind.
TEST_F(Races, RacersStandByWinsAndTimeWhateverTheySend) {
  SetNow(DateTime::Of(2026, 3, 14));
  Sky().TryStart();
  PrefsStore::SetInt(cv_Z4K9SkyRaceCnt, 14);
  PutIntoGroup(Sky(), {{"a", R"({"SkyRaceCnt":15,"SkyRaceTime":"3/13/2026 9:00:00 AM"})"},
                       {"b", R"({"SkyRaceCnt":2000000000,"SkyRaceTime":"never"})"},
                       {"c", R"({"SkyRaceCnt":-7,"SkyRaceTime":5})"},
                       {"d", "no values"}});
  EXPECT_THAT(Places(Sky()), ElementsAre("a 1 15", "b 2 15", "c 4 0", "d 5 0", "me 3 14"));
  int left = 0;
  EXPECT_TRUE(Sky().GetWinsLeft(&left));
  EXPECT_EQ(left, 1);
  EXPECT_FALSE(Sky().IsResultReady());

  // The win takes him from 14 to 15. He passes b, who has no readable time, but stays behind a,
  // who finished on the 13th. Three racers are now at the goal, so the three prizes are gone.
  WinLevel(Sky());
  EXPECT_THAT(Places(Sky()), ElementsAre("a 1 15", "b 3 15", "c 4 0", "d 5 0", "me 2 15"));
  EXPECT_TRUE(Sky().HasUnclaimed() && Sky().ArePrizesTaken());
  Sky().Settle(false);
  EXPECT_TRUE(Sky().HasGroup()) << "the prize waits for him";
  // The second tap finds the race already settled: 300 coins for second place, not 600.
  for (int tap = 0; tap < 2; ++tap) Sky().Settle(true);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Coin), 300);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9SkyRaceCnt), 0);
  EXPECT_FALSE(Sky().HasGroup());
  EXPECT_TRUE(Sky().CanJoin()) << "the next race";
}

TEST_F(Races, ThreePlacesArePaidAndNobodyWhoCameLater) {
  SetNow(DateTime::Of(2026, 3, 14));
  Sky().TryStart();
  // Indexed by how many finished before him: with none ahead he is first and gets 500, with three
  // ahead he is fourth and gets nothing.
  const int coins[] = {500, 300, 200, 0};
  for (size_t ahead = 0; ahead < 4; ++ahead) {
    SCOPED_TRACE(ahead);
    PrefsStore::SetInt(cv_Z4K9Coin, 0);
    PrefsStore::SetInt(cv_Z4K9SkyRaceCnt, 15);
    PrefsStore::SetTime(cv_Z4K9SkyRaceTime, DateTime::Of(2026, 3, 14));
    std::vector<std::pair<std::string, std::string>> rivals;
    for (const char* id : {"a", "b", "c", "d", "e", "f", "g"}) {
      // The size is that of the list before this rival is added, so exactly the first "ahead"
      // rivals have finished. With two ahead these are a and b.
      rivals.emplace_back(id,
                          rivals.size() < ahead ? R"({"SkyRaceCnt":15,"SkyRaceTime":"3/13/2026 9:00:00 AM"})" : "{}");
    }
    PutIntoGroup(Sky(), rivals);
    EXPECT_EQ(Sky().GetRank(), ahead + 1);
    std::vector<RaceRankEntry> racers = Sky().GetRacers();
    // Of the eight in the group five are shown, and he is among them once whatever his place.
    EXPECT_EQ(racers.size(), 5u);
    EXPECT_EQ(std::ranges::count_if(racers, [](const RaceRankEntry& racer) { return racer.Member.IsMe; }), 1);
    Sky().Settle(true);
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Coin), coins[ahead]);
    EXPECT_FALSE(Sky().HasGroup());
  }
}

TEST_F(Races, AWonStageStands) {
  EXPECT_THAT(
      (std::vector{Space().GetPacedCount(0, 450), Space().GetPacedCount(0, 1800), Space().GetPacedCount(2, 2250)}),
      ElementsAre(2, 10, 15));
  struct {
    int seconds, place;
  } cases[] = {{950, 1}, {1000, 2}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.seconds);
    // A state of 0 lets TryStart open a new mission for the second case.
    PrefsStore::SetInt(cv_Z4K9SpaceMissionActivityStateNew, 0);
    PrefsStore::SetString(cv_Z4K9SpaceMissionFakeUser, "");
    SetNow(DateTime::Of(2026, 3, 10, 9));
    Space().TryStart();
    PutIntoGroup(Space(), {{"a", "{}"}});
    // Four wins are one short of this stage's goal of five, so the win after the jump decides the
    // place: at 950 seconds he is first, at 1000 somebody was there before him.
    PrefsStore::SetInt(cv_Z4K9SpaceMissionCntNew, 4);
    Jump(seconds(c.seconds));
    WinLevel(Space());
    // Neither a loss after the goal nor half an hour more for the others may change the place he
    // reached.
    Space().LevelLost();
    Jump(minutes(30));
    Space().BuildRankList();
    EXPECT_EQ(Space().GetRank(), c.place);
    EXPECT_EQ(Space().HasUnclaimed(), c.place == 1);
    EXPECT_EQ(Space().GetRankList().front().Count, 5) << "nobody is shown beyond the goal";
    Space().Settle(true);
    // Holds in both cases, since the coins are not reset between them: 200 for the first place,
    // then nothing for the second.
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9Coin), 200);
    EXPECT_EQ(Space().GetSpaceMissionStage(), c.place == 1 ? 1 : 0);
  }
  // Short of the goal a lost level does cost the wins: 3 become 0.
  PrefsStore::SetInt(cv_Z4K9SpaceMissionCntNew, 3);
  Space().LevelLost();
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9SpaceMissionCntNew), 0);
}

TEST_F(Races, AJoinGoesOnWithoutWhoAskedAndCountsOnce) {
  SetNow(DateTime::Of(2026, 3, 14));
  Sky().TryStart();
  Control("drop times 99");
  RunTask(Sky().Join());
  Settle();
  EXPECT_FALSE(Sky().HasGroup());
  Control("calm");
  // Three taps share one join, which has to finish even though the tasks that asked for it are
  // stopped. The single call and the cycle of 1 show that it counted once.
  for (int tap = 0; tap < 3; ++tap) RunTask(Sky().Join());
  StateTaskHost::GetInstance().StopAllTasks();  // he plays a level meanwhile
  Settle();
  EXPECT_TRUE(Sky().HasGroup());
  EXPECT_GT(Sky().GetRank(), 0);
  EXPECT_EQ(PrefsStore::GetInt(cv_SkyRaceCycle), 1);
  EXPECT_EQ(Calls("joinGroup"), 1);
  EXPECT_EQ(Backend().GetGroupProfile(Sky().Race().group).fields().size(), 8u) << "his team too";
}

TEST_F(Races, AnAnswerAfterTheEndJoinsNothing) {
  SetNow(DateTime::Of(2026, 3, 16, 6));
  Sky().TryStart();
  Control("hold at joinGroup");
  RunTask(Sky().Join());
  PlayUntilHeld();
  // From 6:00 to 9:00, past the end at 8:00, while the answer is still held. When it comes it must
  // not put him into a group of a closed race.
  Jump(std::chrono::hours(3));
  Control("go");
  Settle();
  EXPECT_FALSE(Sky().HasGroup());
  Sky().End();
  EXPECT_FALSE(Sky().IsOpen());
}
