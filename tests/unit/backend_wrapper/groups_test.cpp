// A race's rivals, and what teams win together: asked for, kept, and there without a network.
#include <gmock/gmock.h>

#include "game/backend/client/teams.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using namespace HaldorDefine;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

class Groups : public Wrapper {
 protected:
  static constexpr int kSky = Orvane_BackendMgr::kSkyRace;
  const DateTime start = DateTime::Of(2026, 3, 10), end = DateTime::Of(2026, 3, 13);

  // Starts the join as a task and returns without waiting for the answer, so tests can act while
  // it is on its way. They call Settle when they need the result.
  void Join(bool validate = false, std::function<bool()> wanted = {}) {
    RunTask(Backend().JoinGroup(kSky, start, end, validate, 0, std::move(wanted), false,
                                {StringDataField("Name", "Ann"), IntDataField("SkyRaceCnt", 0)}));
  }
  // Looks into the server's own dump, not into what the client believes. -1 means that the player
  // is not in this race.
  int OwnScoreAtServer(size_t race) {
    const auto dump = Dump();
    for (const auto& racer : dump["races"].at(race)["racers"]) {
      if (racer["player"] == Backend().UserIdMD5()) return racer["data"]["SkyRaceCnt"];
    }
    return -1;
  }
  // The player's own row, and how many others there are.
  std::pair<HaldorData, size_t> Me() {
    // Without a row of his own, all rows count as others and the data is empty.
    const auto& rows = Backend().GetGroupRankData(kSky);
    auto me = std::find_if(rows.begin(), rows.end(), [](const RankField& row) { return row.IsMe; });
    return me == rows.end() ? std::pair(HaldorData(), rows.size()) : std::pair(me->Data, rows.size() - 1);
  }
  // Founds the team through the client directly, past the wrapper's own CreateTeam, and lets
  // twelve mates join. With the player that makes thirteen.
  void FoundTeam() {
    Backend().Login(LoginType::Device, false);
    Settle();
    CreateTeamParams team{"q", "Foxes", "", 1, 0, ""};
    auto reply = HaldorSdk::TeamCreate(Backend().UserId(), team);
    while (reply.Running()) engine::replies::WaitForPost(0.1), NextFrame();
    for (int mate = 0; mate < 12; ++mate) Control("mate joins");
  }
};

TEST_F(Groups, ARaceIsKeptAndItsValuesGoNowhereElse) {
  PrefsStore::SetString(cv_Z4K9Name, "Ann");
  PrefsStore::SetInt(cv_Z4K9SkyRaceCnt, 4);
  Join();
  // The join has no answer yet, so there is no group id. The value has to be kept for the group he
  // is about to enter, where the server then shows 1.
  Backend().SaveGroupData(kSky, {IntDataField("SkyRaceCnt", 1)});  // goes where he is joining
  Settle();
  const std::string first = Backend().GroupId(kSky);
  ASSERT_NE(first, "");
  EXPECT_EQ(OwnScoreAtServer(0), 1);
  EXPECT_EQ(Me().first.Name, "Ann");
  // His own row is drawn from the values stored on the device, where the count is 4, and not from
  // the 1 that the server has.
  EXPECT_EQ(Me().first.SkyRaceCnt, 4) << "as he is now";
  EXPECT_GT(Me().second, 0u);

  const size_t rivals = Me().second;
  Control("drop times 99");
  // The restart takes what was in memory, and the dropped requests bring nothing new, so the
  // rivals must come from the cache.
  DieAndStartAgain();
  RunTask(Backend().QueryGroupMember(kSky));
  Settle();
  EXPECT_EQ(Me().second, rivals) << "as heard last";
  Control("calm");

  Backend().SaveGroupData(kSky, {IntDataField("SkyRaceCnt", 15)});
  // The order of these calls is the point: 15 is saved under the old id, the 0 after it was let
  // go. The old race must end with 15 and the new one begin with 0.
  Backend().SetGroupId(kSky, "");  // it is won; the next one begins at once
  Backend().SaveGroupData(kSky, {IntDataField("SkyRaceCnt", 0)});
  Join();
  Settle();
  EXPECT_NE(Backend().GroupId(kSky), first);
  EXPECT_EQ(OwnScoreAtServer(0), 15);
  EXPECT_EQ(OwnScoreAtServer(1), 0);
}

TEST_F(Groups, AnAnswerAboutTheLastRaceComesTooLate) {
  auto rivals = [] {
    std::set<std::string> ids;
    for (const RankField& row : Backend().GetGroupRankData(kSky)) ids.insert(row.EncryptUserId);
    return ids;
  };
  Join();
  Backend().SaveGroupData(kSky, {IntDataField("SkyRaceCnt", 15)});
  Settle();
  Control("hold at queryGroup");
  RunTask(Backend().QueryGroupMember(kSky));
  // The server now holds the answer about the old race. It is released after the new race has been
  // joined, and must not replace the new rivals.
  PlayUntilHeld();
  Backend().SetGroupId(kSky, "");
  Join();
  while (Backend().GroupId(kSky).empty()) NextFrame();
  const auto present = rivals();
  Control("go");
  Settle();
  EXPECT_EQ(rivals(), present);
}

// Whatever stops a join, no id and no rows may be left behind. The cases share one player, so the
// faults are cleared after each.
TEST_F(Groups, WhoDoesNotJoinIsInNoGroup) {
  struct {
    const char* what;
    const char* fault;
    // 301 000 ms are one second more than five minutes, which is too far off for a join that
    // validates the clock.
    int64_t server_ahead_ms;
    std::function<bool()> wanted;
  } cases[] = {{"the clock is wrong", "", 301'000, {}},
               {"full", "refuse 1006 times 9 at joinGroup", 0, {}},
               {"no network", "drop times 99", 0, {}},
               {"no data", "short times 9 at joinGroup", 0, {}},
               {"cancelled", "", 0, [] { return false; }}};
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    SetServerClock(c.server_ahead_ms);
    if (*c.fault) Control(c.fault);
    Join(true, c.wanted);
    Settle();
    EXPECT_EQ(Backend().GroupId(kSky), "");
    EXPECT_THAT(Backend().GetGroupRankData(kSky), SizeIs(0));
    Control("calm");
  }
  SetServerClock(0);
  bool asked = false;
  // Assigns and returns true, so a call would let the join go on. The task is stopped before that,
  // so the question must not be asked.
  Join(true, [&] { return asked = true; });
  StateTaskHost::GetInstance().StopAllTasks();
  Settle();
  EXPECT_FALSE(asked) << "whose answer it was is gone";
  EXPECT_EQ(Backend().GroupId(kSky), "");
}

TEST_F(Groups, DamagedCachesCostOnlyWhatCannotBeRead) {
  // The cache holds an id and its data on lines in turn. The rows come back ordered by cups,
  // highest first. A wrong type, a number too large for an int or a line that is no JSON leaves
  // the default in that row, and the last id, which has no data line, gives none.
  Write("HaldorCache/GroupCache_1",
        "a\n{\"Name\":\"Ann\",\"CupCnt\":3,\"PortraitId\":99}\n"
        "b\n{\"Name\":5,\"CupCnt\":99999999999,\"InfinityLife\":\"x\"}\n"
        "c\nno json\nd\n{\"Name\":\"Dan\",\"CupCnt\":7}\ne");
  std::vector<std::pair<std::string, int>> rows;
  for (const RankField& row : Backend().GetGroupRankData(Orvane_BackendMgr::kCupRace)) {
    rows.emplace_back(row.Data.Name, row.Data.CupCnt);
    EXPECT_EQ(row.Data.PortraitId, 0);
  }
  EXPECT_THAT(rows, ElementsAre(std::pair("Dan", 7), std::pair("Ann", 3), std::pair("", 0), std::pair("", 0)));
  log.clear();
  // Writing a file below this name turns GroupCache_0 into a directory, so reading it as a file
  // fails. The list is then empty and the log names the cause.
  Write("HaldorCache/GroupCache_0/in the way", "");
  EXPECT_THAT(Backend().GetGroupRankData(Orvane_BackendMgr::kGraduates), IsEmpty());
  EXPECT_THAT(log, HasSubstr("读文件发生错误，Is a directory\nGroupCache_0"));

  Backend().SetTeamBattleId("b1");
  Backend().SetTeamTreasureId("t1");
  // The text breaks off in the middle, so no treasure is made of it. The battle can be read, and
  // keeps the one member of three that is valid.
  Write("HaldorCache/TeamTreasureCache", "{\"TeamTreasureId\":\"t1\",\"Lev");
  Write("HaldorCache/TeamBattleCache",
        R"({"TeamBattleId":"b1","EndTimeUnix":9223372036854775807,"TeamMemberList":["{\"userIdMd5\":\"m\"}",7,"x"]})");
  DieAndStartAgain();
  EXPECT_EQ(Backend().GetTreasureInfo(), nullptr);
  ASSERT_NE(Backend().GetBattleInfo(), nullptr);
  EXPECT_THAT(Backend().GetBattleInfo()->TeamMemberList, SizeIs(1));
}

// Gathers points in a treasure and in a battle, then compares what is shown with a network and
// after a restart without one.
TEST_F(Groups, BattleAndTreasureAreThereWithoutANetwork) {
  FoundTeam();
  struct {
    int day;
    // The 10th is a Tuesday, when a treasure runs, and the 14th a Saturday, when a battle does.
    const char* points;
    PrefKey counter;
  } weeks[] = {{10, "TeamTreasureCnt", cv_Z4K9TeamTreasureCnt}, {14, "BattleCnt", cv_Z4K9BattleCnt}};
  for (const auto& event : weeks) {
    engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, event.day, 9).ticks);
    SetServerClock(0);
    PrefsStore::SetInt(event.counter, 6);
    // Sent before the refreshes, so that their answers already include the six points.
    Backend().SaveDataWithCallback({IntDataField(event.points, 6)});
    RunTask(Backend().RefreshTeamBattle(false));  // after the points
    RunTask(Backend().RefreshTeamTreasure(false));
    Settle();
  }
  // The first pass ends by cutting the network and restarting, so the second sees what was cached.
  // It does the same again, which leaves the refresh after the loop offline too.
  for (bool offline : {false, true}) {
    SCOPED_TRACE(offline);
    const TeamTreasureInfo* treasure = Backend().GetTreasureInfo();
    const TeamBattleInfo* battle = Backend().GetBattleInfo();
    ASSERT_TRUE(treasure && battle);
    EXPECT_GE(treasure->Score, 6);
    EXPECT_EQ(treasure->EndTime, DateTime::Of(2026, 3, 13, 8));
    EXPECT_EQ(battle->EndTime, DateTime::Of(2026, 3, 16, 8));
    EXPECT_EQ(treasure->TeamMemberList.size(), battle->TeamMemberList.size());
    EXPECT_GT(battle->TeamMemberList.size(), 12u);
    EXPECT_GT(battle->GlobalList.size(), 1u);
    EXPECT_GE(battle->GlobalList[0].contribution, battle->GlobalList[1].contribution);
    auto me = std::find_if(battle->TeamMemberList.begin(), battle->TeamMemberList.end(),
                           [&](const auto& member) { return member.userIdMd5 == Backend().UserIdMD5(); });
    ASSERT_NE(me, battle->TeamMemberList.end());
    EXPECT_EQ(me->userData.BattleCnt, 6);
    Control("drop times 99");
    DieAndStartAgain();
  }
  RunTask(Backend().RefreshTeamBattle(false));
  Settle();
  // The event comes even though the request failed, so whoever waits for it is not left waiting.
  EXPECT_EQ(events.back(), bw_OnQueryTeamBattleResponse);
  EXPECT_NE(Backend().GetBattleInfo(), nullptr);

  Control("calm");
  Backend().LeaveTeam(false);
  Settle();
  FoundTeam();
  Backend().RefreshTeamBattle(false);
  Settle();
  // His row stays in the list of the new team, at its end and marked.
  EXPECT_TRUE(Backend().GetBattleInfo()->TeamMemberList.back().isBan) << "he has fought for another one";

  Control("refuse 1005 at Battle");
  // Puts a team id into the store by hand. The refusal with 1005 must clear it, while the battle
  // he has stays.
  engine::store::SetText("Haldor_TeamId", "t");
  RunTask(Backend().RefreshTeamBattle(false));
  Settle();
  EXPECT_EQ(Backend().TeamId(), "");
  EXPECT_NE(Backend().GetBattleInfo(), nullptr);

  Control("hold at queryHistory");
  Backend().RefreshTeamBattle(false);
  Backend().RefreshTeamTreasure(false);
  // Waits until both answers are held. The ids are let go before they are released, so late
  // answers must not set them again.
  PlayUntilHeld("2");
  Backend().SetTeamBattleId("");
  Backend().SetTeamTreasureId("");
  Control("go");
  Settle();
  EXPECT_EQ(Backend().TeamBattleId() + Backend().TeamTreasureId(), "") << "what he has let go does not come back";
}

// On the 11th the treasure still runs, so a change of team gives it up. By the 14th it has ended,
// on the 13th at 8, and its id stays.
TEST_F(Groups, ATreasureThatIsOverStaysWithWhoJoinsAnotherTeam) {
  FoundTeam();
  for (int day : {11, 14}) {
    Backend().RefreshTeamTreasure(false);
    Settle();
    ASSERT_NE(Backend().TeamTreasureId(), "");
    engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, day, 9).ticks);
    SetServerClock(0);
    Backend().CreateTeam("q", "Owls", "", 1, 0, "");
    Settle();
    EXPECT_EQ(Backend().TeamTreasureId().empty(), day == 11);
  }
}
