// The weekly events of teams: when they run, whose levels count, and prizes that come once.
#include <gmock/gmock.h>

#include "game/state/feature_records.h"
#include "game/state/online_params.h"
#include "game/teams/team_battle/team_battle_mgr.h"
#include "game/teams/team_events/member_rows.h"
#include "game/teams/team_treasure/team_treasure_mgr.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using std::chrono::hours;
using enum TeamJoinResult;

// Checks the team battle and the team treasure, two weekly events that take turns. The backend's
// last word is planted as a cache file by HearBattle, HearTreasure or HearFlags, which then
// restart the game so that it reads the file. A test sets the date, starts the event and plants
// the standings, and only then claims or ends it. Results are read from coins, seconds of endless
// life and the events that were reported. The event states lie in the preferences and outlive
// those restarts, so loops over several cases set them back by hand.
class TeamEvents : public Wrapper {
 protected:
  void SetUp() override {
    Wrapper::SetUp();
    Orvane_TeamBattleMgr::DropInstance();
    Orvane_TeamTreasureMgr::DropInstance();
    SetParameters(R"({"levels": [{"stages": [10, 20, 30], "coins": 200}, {"stages": [100, 200, 300], "coins": 500}]})");
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"team_battle": {"lv": 24}, "team_treasure": {"lv": 24}})",
                                               true);
    // Exactly the level both events ask for; one less starts neither.
    PrefsStore::SetInt(cv_Z4K9CurLevel, 24);
    engine::store::SetText("Haldor_UserId", "player");
    engine::store::SetText("Haldor_TeamId", "foxes");
  }
  static Orvane_TeamBattleMgr& Battle() { return Orvane_TeamBattleMgr::GetInstance(); }
  static Orvane_TeamTreasureMgr& Treasure() { return Orvane_TeamTreasureMgr::GetInstance(); }
  static void SetParameters(const char* treasure) {
    GlobalConfigTable::GetInstance().AddConfig(gl_team_treasure, treasure, true);
  }

  void SetNow(DateTime now) {
    engine::TheClock().SetUtcTicks(now.ticks);
    SetServerClock(0);
  }
  // What the backend has said last: members by their points, the player is "me".
  using Members = std::vector<std::pair<std::string, int>>;
  // Turns the short lists of the tests into the backend's member records. The name "me" becomes
  // the player's hash, by which the game knows him, and the points go into the field named by the
  // caller.
  std::vector<std::string> Profiles(const Members& members, const char* points, const std::string& barred) {
    std::vector<std::string> profiles;
    for (const auto& [name, count] : members) {
      nlohmann::json member = {{"userIdMd5", name == "me" ? Backend().UserIdMD5() : name},
                               {"userData", {{points, count}}},
                               {"isBan", name == barred}};
      profiles.push_back(member.dump());
    }
    return profiles;
  }
  void HearBattle(const Members& members, std::vector<std::string> teams, const std::string& barred = "") {
    // The teams are taken by value because each id is replaced by its JSON. They all get the same
    // contribution, so a team's place follows from its position in the list.
    for (std::string& team : teams) team = R"({"teamId":")" + team + R"(","contribution":9})";
    Write("HaldorCache/TeamBattleCache", nlohmann::json({{"TeamBattleId", "b"},
                                                         {"TeamMemberList", Profiles(members, "BattleCnt", barred)},
                                                         {"GlobalTeamList", teams}})
                                             .dump());
    DieAndStartAgain();
    // Set after the restart, with the same id as in the cache, so that the planted standings
    // belong to the running battle.
    Backend().SetTeamBattleId("b");
  }
  void HearTreasure(int score, const Members& members, int level = 1) {
    nlohmann::json list = nlohmann::json::array();
    // The battle's cache holds its members as strings of JSON, the treasure's holds them as
    // objects, so the texts are parsed again here.
    for (const std::string& one : Profiles(members, "TeamTreasureCnt", "")) list.push_back(nlohmann::json::parse(one));
    Write(
        "HaldorCache/TeamTreasureCache",
        nlohmann::json({{"TeamTreasureId", "t"}, {"Level", level}, {"Score", score}, {"TeamMemberList", list}}).dump());
    DieAndStartAgain();
    Backend().SetTeamTreasureId("t");
  }
  // Takes the raw text, so that a test can also plant a file without any flags.
  void HearFlags(const char* flags) {
    Write("HaldorCache/UserTeamDataCache", flags);
    DieAndStartAgain();
  }
  static int Coins() { return PrefsStore::GetInt(cv_Z4K9Coin); }
};

// The battle runs until the 9th at 8:00 and again from the 13th to the 16th, the treasure in
// between. At the hour of change the next event has already begun.
TEST_F(TeamEvents, TakeTurnsInTheWeek) {
  struct {
    DateTime now;
    int level;
    bool battle, treasure;
  } cases[] = {
      {DateTime::Of(2026, 3, 9, 7, 59, 59), 24, true, false}, {DateTime::Of(2026, 3, 9, 8), 24, false, true},
      {DateTime::Of(2026, 3, 9, 8), 23, false, false},        {DateTime::Of(2026, 3, 13, 7, 59), 24, false, true},
      {DateTime::Of(2026, 3, 13, 8), 24, true, false},        {DateTime::Of(2026, 3, 16, 7, 59), 24, true, false}};
  for (const auto& c : cases) {
    // Day and level in one number: the 9th with level 24 gives 924.
    SCOPED_TRACE(c.now.Day() * 100 + c.level);
    for (PrefKey state : {cv_Z4K9TeamBattleState, cv_Z4K9TeamTreasureActivityState}) PrefsStore::SetInt(state, 0);
    // The record remembers the treasure of this week and would stop the next case from starting
    // one, even with the state at 0.
    PrefsStore::DeleteKey(cv_Z4K9TeamTreasureRecord);
    PrefsStore::SetInt(cv_Z4K9CurLevel, c.level);
    // Starting a battle clears the count of the last one. Where no battle starts the 7 must
    // remain.
    PrefsStore::SetInt(cv_Z4K9BattleCnt, 7);
    SetNow(c.now);
    Treasure().TryStart();
    Battle().TryStart();
    EXPECT_EQ(Battle().IsRunning(), c.battle);
    EXPECT_EQ(Treasure().IsRunning(), c.treasure);
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9BattleCnt), c.battle ? 0 : 7);
  }
  SetNow(DateTime::Of(2026, 3, 4));
  EXPECT_FALSE(Battle().IsOpen()) << "the date went back";
  SetNow(DateTime::Of(2026, 3, 16, 8));
  EXPECT_TRUE(Battle().IsEnded());
  // An ended battle stays open until it is settled and keeps the treasure from starting.
  // EndUnlessJoined closes it here, as the player did not take part, and reports place 0.
  Treasure().TryStart();
  EXPECT_FALSE(Treasure().IsOpen()) << "the battle still waits for its player";
  Battle().EndUnlessJoined();
  EXPECT_THAT(Told("onEventOn", {"event", "rank_num"}), testing::Contains("end_team_battle 0"));
  Treasure().TryStart();
  EXPECT_TRUE(Treasure().IsRunning());
  // The state alone is set back; the record still holds this week's treasure, so it does not start
  // again.
  PrefsStore::SetInt(cv_Z4K9TeamTreasureActivityState, 0);
  Treasure().TryStart();
  EXPECT_FALSE(Treasure().IsOpen()) << "one in a week";
}

// The cases show which reason wins when several apply: no flags at all give Unknown, a closed
// battle comes next, and too few members is named before a ban.
TEST_F(TeamEvents, LevelsCountByWhatTheBackendSaidLast) {
  SetNow(DateTime::Of(2026, 3, 14));
  Battle().TryStart();
  struct {
    const char* flags;
    TeamJoinResult result;
  } cases[] = {{"", Unknown},
               {R"({"isBattleOpen":false})", NotOpen},
               {R"({"isBattleOpen":true,"isBattleLessMinMember":true,"isBattleBan":true})", MemberLack},
               {R"({"isBattleOpen":true,"isBattleBan":true})", Ban},
               {R"({"isBattleOpen":true})", OK}};
  for (const auto& c : cases) {
    HearFlags(c.flags);
    EXPECT_EQ(Battle().GetJoinResult(), c.result) << c.flags;
    // The three points count in the last case alone, where joining is OK. In the others the total
    // stays 0.
    Battle().LevelWon({.worth = 3});
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9TotalBattleCnt), c.result == OK ? 3 : 0);
  }
  // The flags still say open, but the date is past the end, and the date decides.
  SetNow(DateTime::Of(2026, 3, 16, 8));
  EXPECT_EQ(Battle().QueryRank(), NotOpen);

  // The battle that ended would block the treasure, so it is cleared first.
  PrefsStore::SetInt(cv_Z4K9TeamBattleState, 0);
  Treasure().TryStart();
  HearFlags(R"({"isTreasureOpen":true,"isTreasureChangeTeam":true})");
  EXPECT_EQ(Treasure().GetJoinResult(), OK);
  // Changing the team is allowed as long as no box was opened; a claim together with the change
  // gives Ban.
  ResourceMgr::SetTeamTreasureClaim(0, 1);
  EXPECT_EQ(Treasure().GetJoinResult(), Ban) << "with another team";
  // The claim and the change still stand, so this also shows that a missing team is named before
  // the ban.
  engine::store::SetText("Haldor_TeamId", "");
  EXPECT_EQ(Treasure().GetJoinResult(), NoTeam);
}

// Team place and own place are paid together: second team and first in it give 3000 + 1000 = 4000.
// A player who added nothing gets nothing, even in the first team.
TEST_F(TeamEvents, ABattlePaysTeamAndOwnPlaceOnce) {
  struct {
    const char* what;
    Members members;
    std::vector<std::string> teams;
    const char* barred;
    int coins;
  } cases[] = {
      {"second and first", {{"me", 5}, {"a", 3}}, {"owls", "foxes"}, "", 4000},
      {"fifth and third", {{"a", 9}, {"b", 8}, {"me", 1}}, {"1", "2", "3", "4", "foxes"}, "", 1200},
      {"below all prizes", {{"a", 9}, {"b", 8}, {"c", 7}, {"me", 1}}, {"1", "2", "3", "4", "5", "foxes"}, "", 0},
      {"nothing added", {{"a", 5}, {"me", 0}}, {"foxes"}, "", 0},
      {"barred", {{"me", 5}}, {"foxes"}, "me", 0},
      {"not in the lists", {{"a", 5}}, {"owls"}, "", 0}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    PrefsStore::SetInt(cv_Z4K9TeamBattleState, 0);
    SetNow(DateTime::Of(2026, 3, 14));
    Battle().TryStart();
    HearBattle(c.members, c.teams, c.barred);
    // Coins add up over the cases, so each is measured against what he had before it.
    const int before = Coins();
    // Called while the battle runs, this must neither pay nor close it.
    Battle().EndTeamBattle();
    EXPECT_TRUE(Battle().IsOpen()) << "it still runs";
    SetNow(DateTime::Of(2026, 3, 16, 8));
    Battle().EndUnlessJoined();
    // However the battle is closed, by the call above or by the first tap, the later calls must
    // not pay again.
    for (int tap = 0; tap < 2; ++tap) Battle().EndTeamBattle();
    EXPECT_EQ(Coins(), before + c.coins);
    EXPECT_FALSE(Battle().IsOpen());
  }
}

TEST_F(TeamEvents, WhoHasNoTeamAnyMoreGetsTheNextEvent) {
  SetNow(DateTime::Of(2026, 3, 14));
  Battle().TryStart();
  HearBattle({{"me", 5}}, {"foxes"});
  engine::store::SetText("Haldor_TeamId", "");
  SetNow(DateTime::Of(2026, 3, 16, 8));
  // Without a team there is nobody to pay him with, so the battle is closed for nothing. If it
  // stayed open, the treasure could not start.
  Battle().EndUnlessJoined();
  EXPECT_EQ(Coins(), 0);
  Treasure().TryStart();
  EXPECT_TRUE(Treasure().IsOpen());
}

TEST_F(TeamEvents, ANewTeamBringsNoPrizeOfABattleThatIsOver) {
  SetNow(DateTime::Of(2026, 3, 14));
  Battle().TryStart();
  // A won level counts only when the flags allow joining, so they have to be there before
  // LevelWon.
  HearFlags(R"({"isBattleOpen":true})");
  Battle().LevelWon({.worth = 1});
  HearBattle({{"me", 1}}, {"hares", "foxes"});
  SetNow(DateTime::Of(2026, 3, 16, 8));
  // He moves to the winners after the end. He is still paid for the second place of the foxes,
  // 3000, and his own first place, 1000.
  engine::store::SetText("Haldor_TeamId", "hares");
  Battle().EndTeamBattle();
  EXPECT_EQ(Coins(), 3000 + 1000);
}

TEST_F(TeamEvents, EachBoxIsOpenedOnceByWhoHelped) {
  using enum Orvane_TeamTreasureMgr::Claim;
  // No date is set because the wrapper's clock already stands within the days of the treasure.
  Treasure().TryStart();
  // The boxes of level 1 open at 10, 20 and 30, so 25 reaches two of them. He added nothing, so he
  // gets neither, and the refused box stays closed.
  HearTreasure(25, {{"a", 25}, {"me", 0}});
  EXPECT_FALSE(Treasure().HasTeamTreasureClaim());
  EXPECT_EQ(Treasure().ClaimBox(0), kNothingAdded);
  EXPECT_FALSE(Treasure().IsBoxOpen(0));

  HearTreasure(25, {{"a", 20}, {"me", 5}});
  EXPECT_TRUE(Treasure().HasTeamTreasureClaim());
  // The third box needs 30 and the team has 25.
  EXPECT_EQ(Treasure().ClaimBox(2), kNothingThere);
  EXPECT_EQ(Treasure().ClaimBox(0), kDone);
  EXPECT_EQ(Treasure().ClaimBox(0), kNothingThere) << "a second finger";
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9InfinityLife), 900);
  EXPECT_EQ(Treasure().ClaimBox(1), kDone);
  // Both boxes within reach are open, but the third may still come, so the treasure must go on.
  Treasure().Settle();
  EXPECT_TRUE(Treasure().IsRunning());

  HearTreasure(30, {{"me", 30}});
  // With the last box open the treasure closes by itself and is reported with three claims. The
  // 200 coins are those of level 1, and the endless life adds up to 9900 seconds.
  EXPECT_EQ(Treasure().ClaimBox(2), kDone);
  EXPECT_FALSE(Treasure().IsOpen()) << "nothing more to win";
  EXPECT_EQ(Coins(), 200);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9InfinityLife), 900 + 1800 + 7200);
  EXPECT_THAT(Told("onEventOn", {"event", "claim_num", "rank_num", "team_level"}),
              testing::Contains("end_team_treasure 3 1 1"));
}

TEST_F(TeamEvents, AnEndedTreasureWaitsForItsBoxesThenPaysThePlace) {
  Treasure().TryStart();
  // A score of 10 reaches just the first box, and with 4 points he is second behind a.
  HearTreasure(10, {{"a", 6}, {"me", 4}});
  SetNow(DateTime::Of(2026, 3, 13, 8));
  Treasure().EndUnlessJoined();
  Treasure().Settle();
  EXPECT_TRUE(Treasure().IsOpen()) << "a box waits";
  HearFlags(R"({"isTreasureChangeTeam":true})");
  ResourceMgr::SetTeamTreasureClaim(1, 1);
  EXPECT_FALSE(Treasure().HasTeamTreasureClaim()) << "not for who opened one elsewhere: it would wait for ever";
  // A claim on old standings leaves the treasure open, since fresh ones could show another box.
  // The claim on current standings then closes it.
  for (bool old_standings : {true, false}) {
    EXPECT_TRUE(Treasure().IsOpen()) << "more may have been reached";
    // Forgets the opened boxes, so that the first one can be claimed in both rounds.
    ResourceMgr::ClearTeamTreasureClaims();
    EXPECT_EQ(Treasure().ClaimBox(0, old_standings), Orvane_TeamTreasureMgr::Claim::kDone);
  }
  // The first box twice, 900 each, and 3600 for the second place when the treasure closes.
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9InfinityLife), 900 + 900 + 3600);
  EXPECT_FALSE(Treasure().IsOpen());
  Members members = {{"a", 6}, {"b", 5}};
  for (int life : {1800, 0}) {  // third and fourth
    PrefsStore::SetInt(cv_Z4K9InfinityLife, 0);
    // The treasure has closed itself, so it is opened again by hand; a score of 0 leaves no box to
    // wait for.
    PrefsStore::SetInt(cv_Z4K9TeamTreasureActivityState, 1);
    members.emplace_back("me", 4);
    HearTreasure(0, members);
    Treasure().Settle();
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9InfinityLife), life);
    // Renames his row, so that the next round has another member with 4 points listed before him.
    // He is then fourth and gets nothing.
    members.back().first = "c";
  }
}

// A level beyond the list takes the last one: 9 of two levels gives 4, 5, 6 and 7 coins. Of four
// stages the first three are used, and missing or malformed parameters give no targets and 0
// coins.
TEST_F(TeamEvents, AnyParametersMakeATreasure) {
  struct {
    const char* text;
    int level;
    std::vector<int> targets;
    int coins;
  } cases[] = {
      {R"({"levels": [{"stages": [1, 2, 3], "coins": 5}, {"stages": [4, 5, 6], "coins": 7}]})", 9, {4, 5, 6}, 7},
      {R"({"levels": [{"stages": [1, 2, 3, 4]}]})", 0, {1, 2, 3}, 0},
      {R"({"levels": [{"stages": "x"}]})", 1, {}, 0},
      {R"({"levels": []})", 1, {}, 0},
      {"{}", -5, {}, 0}};
  Treasure().TryStart();
  for (const auto& c : cases) {
    SCOPED_TRACE(c.text);
    SetParameters(c.text);
    EXPECT_EQ(Orvane_TeamTreasureMgr::GetTeamTreasureStageTargets(c.level), c.targets);
    EXPECT_EQ(Orvane_TeamTreasureMgr::GetTeamTreasureStageAwards(2, c.level)[0], (Orvane_PropConfig{fr_Coin, c.coins}));
  }
  // The empty parameters of the last case still apply, so 50 points reach no box. An empty list
  // must not pass for one whose boxes are all open.
  HearTreasure(50, {{"me", 50}});
  Treasure().Settle();
  EXPECT_TRUE(Treasure().IsRunning()) << "without boxes none is the last";
  EXPECT_FALSE(Treasure().HasTeamTreasureClaim());
}

TEST_F(TeamEvents, LinesPartTheMembers) {
  auto rows = [this](const Members& members, const char* barred) {
    HearBattle(members, {}, barred);
    std::string text;
    for (const TeamMemberEntry& entry : ListMembers(Battle())) {
      // An entry with place 0 is a dividing line and not a member; its ban flag tells which of the
      // two lines it is.
      text += entry.place == 0 ? (entry.member.isBan ? "barred " : "idle ")
                               : std::to_string(entry.points) + (entry.own ? "me " : " ");
    }
    return text;
  };
  // The member with 9 points leads by count but stands last, under the line for the barred. Those
  // with 0 points stand under the idle line.
  EXPECT_EQ(rows({{"me", 5}, {"a", 3}, {"b", 0}, {"c", 0}, {"d", 9}}, "d"), "5me 3 idle 0 0 barred 9 ");
  // A line appears only when somebody stands below it.
  EXPECT_EQ(rows({{"me", 5}, {"a", 3}}, ""), "5me 3 ");
  EXPECT_EQ(rows({}, ""), "");
}

TEST_F(TeamEvents, WithoutAnAnswerTheStandingsAreNotTheLast) {
  HearTreasure(10, {{"me", 10}});
  // The refresh fails, so the cached standings stay readable but must not be taken for current.
  // Otherwise the treasure could be closed on them too early.
  Control("drop at Treasure");
  Backend().RefreshTeamTreasure(false);
  Settle();
  EXPECT_TRUE(Backend().GetTreasureInfo());
  EXPECT_FALSE(Backend().IsTreasureCurrent());
}
