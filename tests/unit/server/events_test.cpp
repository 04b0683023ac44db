// Races, ranks, battles and treasures.
#include <gmock/gmock.h>

#include "engine/data/digest.h"
#include "tests/unit/server/caller.h"

// Player and Found return bare ids. Join and SaveGroup return the whole reply with its status in
// cell 0, so that refusals can be checked, and MonthRank returns what follows the status.
class EventsTest : public ServerTest {
 protected:
  // The name is pasted into JSON text unescaped, so it must hold no quote or backslash.
  std::string Player(const std::string& name, const std::string& country = "EN") {
    std::string user = Game().Login(name, country);
    Game().Save(user, "\"Name\":\"" + name + "\",\"CurLevel\":10");
    return user;
  }
  // Drops the status. If the user already has a team, createTeam answers 1005 with the id of that
  // team in the same cell, so a second call returns the present team.
  std::string Found(const std::string& user) {
    return Game().Call("v1/createTeam", Body().Text(user).Text("fox").Text("Foxes").Text("").Int(1).Int(0).Text(""))[1];
  }
  // The window runs from kTuesday to three days later whatever the clock shows, so two joins
  // differ only in user, category, data and level.
  json Join(const std::string& user, int category, const std::string& data, int level = 0) {
    return Game().Call(
        "v3/joinGroup",
        Body().Int(2).Text(user).Long(kTuesday).Long(kTuesday + 3 * kDays).Text(data).Int(category).Int(level));
  }
  json SaveGroup(const std::string& user, const std::string& group, int category, const std::string& data) {
    return Game().Call("v2/saveDataToGroup", Body().Int(2).Text(user).Text(group).Text(data).Int(category));
  }
  // Cell 1 of the result is the end of the month's cycle, cell 2 the scopes and cell 3 past
  // months. A scope holds its name, its top rows, the user's place counted from zero, and the
  // user's own row.
  json MonthRank(const std::string& user, int category) {
    return Game().Call("v1/queryCycleTopInfo", Body().Text(user).Int(category))[1];
  }
  // A member's entry in a battle or treasure: hash, barred, profile.
  static json Entry(const json& members, const std::string& user) {
    // Each member is copied because its profile is replaced below while the list stays const. An
    // absent user gives a null, and indexing that null yields more nulls, so the caller's
    // comparison fails instead of crashing.
    for (json member : members) {
      if (member[0] != engine::Md5Hex(user)) continue;
      member[2] = json::parse(member[2].get<std::string>());
      return member;
    }
    return nullptr;
  }
};

TEST_F(EventsTest, ARaceIsTheSameUntilItIsDecided) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  // The profile carries an FbId on purpose: it must be missing when the group is read back below.
  json race = Join(ann, 2, R"({"Name":"Ann","FbId":"x","SkyRaceCnt":0})");
  ASSERT_EQ(race[0], 200);
  std::string id = race[1];
  EXPECT_EQ(Join(ann, 2, R"({"SkyRaceCnt":1})")[1], id);
  EXPECT_EQ(Join(bob, 2, "{}")[1], id) << "real players meet";
  EXPECT_EQ(SaveGroup(ann, id, 2, R"({"SkyRaceCnt":2})"), json({200, nullptr}));
  // Both refused saves carry 15, the count that decides a race further down. Eve is not in the
  // group, and Ann names the wrong category; had either been accepted, the race would be over too
  // early.
  EXPECT_EQ(SaveGroup(Player("Eve"), id, 2, R"({"SkyRaceCnt":15})")[0], 403);
  EXPECT_EQ(SaveGroup(ann, id, 3, R"({"SkyRaceCnt":15})")[0], 403);
  json racers = Game().Call("v3/queryGroup", Body().Int(2).Text(id).Int(2));
  // Saves merge member by member: Name survives from the first join although later data left it
  // out, and the count is the last one sent, 2.
  EXPECT_EQ(racers[2][engine::Md5Hex(ann)], R"({"Name":"Ann","SkyRaceCnt":2})");
  EXPECT_EQ(racers[3], 0);

  EXPECT_NE(Join(ann, 3, "{}")[1], id);
  SaveGroup(ann, id, 2, R"({"SkyRaceCnt":15})");
  EXPECT_NE(Join(ann, 2, R"({"SkyRaceCnt":0})")[1], id) << "she has won this one and may race again";
  // Ann's win frees only her. Bob is still led back to the race he was in.
  EXPECT_EQ(Join(bob, 2, "{}")[1], id);
  EXPECT_EQ(Join(ann, 2, "no json")[0], 400);
}

TEST_F(EventsTest, AStageThatARivalWonIsRacedAgainInAnotherGroup) {
  std::string ann = Player("Ann");
  json race = Join(ann, 3, R"({"SpaceMissionCnt":0})", 1);
  // Joining again before anybody has won must give the same group, so the new id after the rival's
  // 10 can only come from that win.
  EXPECT_EQ(Join(ann, 3, "{}", 1)[1], race[1]);
  EXPECT_EQ(Control("rival 3 SpaceMissionCnt 10"), "ok");
  EXPECT_NE(Join(ann, 3, "{}", 1)[1], race[1]);
}

TEST_F(EventsTest, TheMonthRanksWhoWinsMost) {
  std::string ann = Player("Ann", "DE"), bob = Player("Bob", "Klingon");
  // CRScore is added up and not overwritten: 4000 and then 1 make the 4001 expected below.
  Game().Save(ann, "\"CRScore\":4000");
  Game().Save(ann, "\"CRScore\":1");
  json rank = MonthRank(ann, 1);
  EXPECT_EQ(rank[0], 1);
  EXPECT_EQ(rank[1], 1775030400000) << "the first of April at eight";
  EXPECT_EQ(json({rank[2][0][0], rank[2][1][0]}), json({"global", "DE"}));
  // Ann is first both globally and in her country, so her place is 0 and the top row equals her
  // own row.
  for (const json& scope : rank[2]) {
    EXPECT_EQ(scope[2], 0);
    EXPECT_EQ(scope[1][0], scope[3]);
    json own = json::parse(scope[3].get<std::string>());
    EXPECT_EQ(own["score"], 4001);
    EXPECT_EQ(own["userData"]["Name"], "Ann");
    EXPECT_EQ(own["md5UserId"], engine::Md5Hex(ann));
  }
  EXPECT_EQ(rank[2][0][1].size(), 100u);

  // Bob has scored nothing, so his place lies beyond the 100 rows sent. His row still has to come
  // in cell 3, and his unheard-of country needs a filled board too.
  json last = MonthRank(bob, 1)[2];
  EXPECT_GT(last[0][2], 100) << "his own row comes along all the same";
  EXPECT_EQ(json::parse(last[0][3].get<std::string>())["userData"]["Name"], "Bob");
  EXPECT_GT(last[1][1].size(), 10u) << "somebody lives everywhere";

  // The end of the cycle already belongs to the new month: at exactly this time Ann's score starts
  // from 0 and March moves to the past months in cell 3.
  SetTime(1775030400000);
  rank = MonthRank(ann, 1);
  EXPECT_EQ(json::parse(rank[2][0][3].get<std::string>())["score"], 0);
  EXPECT_EQ(json({rank[3][0][0], rank[3][0][1], rank[3][0][2]}), json({1, 2026, 3}));
  EXPECT_EQ(json::parse(rank[3][0][3][0].get<std::string>())["score"], 4001) << "she is the master of March";
}

TEST_F(EventsTest, TeamsAreRankedByTheirMembers) {
  std::string ann = Player("Ann");
  json rank = MonthRank(ann, 2);
  // Without a team the place is -1, but the own row is still sent, with an empty teamId.
  EXPECT_EQ(rank[2][0][2], -1);
  EXPECT_EQ(json::parse(rank[2][0][3].get<std::string>())["teamId"], "");
  std::string id = Found(ann);
  // Ann is the only member, so the team's score is exactly her 90000.
  Game().Save(ann, "\"CRScore\":90000");
  rank = MonthRank(ann, 2);
  EXPECT_EQ(rank[2][0][2], 0);
  json own = json::parse(rank[2][0][1][0].get<std::string>());
  EXPECT_EQ(own, json({{"teamScore", 90000},
                       {"maxMemberCount", 30},
                       {"teamId", id},
                       {"name", "Foxes"},
                       {"logo", "fox"},
                       {"curMemberCount", 1}}));
}

TEST_F(EventsTest, BattlePointsCountForTheTeamInWhichTheyWereWon) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  std::string id = Found(ann);
  Game().Call("v2/joinTeam", Body().Text(bob).Text(id));
  auto battle = [&](const std::string& user) { return Game().Call("v1/queryTeamBattleInfo", Body().Text(user)); };
  EXPECT_EQ(battle(ann), json({200, nullptr})) << "it is Tuesday";
  // Saved outside a battle, these 5 points must not count. If they did, Ann's sum below would be
  // 4008 and not 3 + 4000 = 4003.
  Game().Save(ann, "\"BattleCnt\":5");

  // Friday at nine, one hour after the battle has begun.
  Control("clock \"2026-03-13 09:00:00\"");
  Game().Save(ann, "\"BattleCnt\":3");
  Game().Save(ann, "\"BattleCnt\":4000");
  Game().Save(bob, "\"BattleCnt\":2");
  json reply = battle(ann);
  EXPECT_EQ(reply[2], 1773648000000) << "Monday at eight";
  EXPECT_EQ(Entry(reply[5], ann)[2]["BattleCnt"], 4003);
  EXPECT_EQ(reply[4].size(), 20u);
  json best = json::parse(reply[4][0].get<std::string>());
  EXPECT_EQ(best["teamId"], id);
  // Ann's 4003 and Bob's 2 make 4005. It is a lower bound because made-up mates may add points of
  // their own.
  EXPECT_GE(best["contribution"], 4005);

  // Bob goes over to another team: his points stay, and he fights no more.
  std::string second = Found(Player("Eve"));
  // Joining another team takes Bob out of the first one. In the new team he is barred for this
  // battle, so the 7 points saved next must leave his count at 0.
  Game().Call("v2/joinTeam", Body().Text(bob).Text(second));
  Game().Save(bob, "\"BattleCnt\":7");
  EXPECT_EQ(Entry(battle(bob)[5], bob)[1], true);
  EXPECT_EQ(Entry(battle(bob)[5], bob)[2]["BattleCnt"], 0);
  EXPECT_EQ(Game().Call("v1/queryUserTeamData", Body().Text(bob))[1][2], true);

  // The battle ended on Monday, so it can now be read only as history, by the id that the earlier
  // reply gave in cell 1.
  Control("clock \"2026-03-17 09:00:00\"");
  json past = Game().Call("v1/queryHistoryTeamBattleInfo", Body().Text(reply[1]).Text(ann));
  EXPECT_EQ(past[1], reply[1]);
  EXPECT_EQ(past[3], 0);
  EXPECT_EQ(Entry(past[5], ann)[2]["BattleCnt"], 4003) << "ended battles are kept";
}

TEST_F(EventsTest, ATreasureSumsWhatItsMembersFind) {
  std::string ann = Player("Ann");
  Found(ann);
  // Like battle points, finds are added: 3 + 4 = 7, both in Ann's entry and in the team's sum in
  // cell 6.
  Game().Save(ann, "\"TeamTreasureCnt\":3");
  Game().Save(ann, "\"TeamTreasureCnt\":4");
  json treasure = Game().Call("v1/queryTeamTreasureInfo", Body().Text(ann));
  EXPECT_EQ(Entry(treasure[1], ann)[2]["TeamTreasureCnt"], 7);
  EXPECT_EQ(json({treasure[3], treasure[5], treasure[6]}), json({1773388800000, 1, 7})) << "until Friday at eight";
  Pass(kDays);
  EXPECT_GT(Game().Call("v1/queryTeamTreasureInfo", Body().Text(ann))[6], 20) << "the team mates play too";
  // The id of the first treasure is used throughout, even after Ann has left the team.
  auto complete = [&] { return Game().Call("v1/completeTeamTreasure", Body().Text(ann).Text(treasure[2])); };
  EXPECT_EQ(complete(), json({200, nullptr}));
  Found(ann);
  Game().Call("v1/leaveTeam", Body().Text(ann));
  // 1005 is the answer to somebody without a team.
  EXPECT_EQ(complete(), json({1005, nullptr}));
  Found(ann);
  // Having taken her box bars Ann in her next team as well, so changing teams brings no second
  // one.
  EXPECT_EQ(Entry(Game().Call("v1/queryTeamTreasureInfo", Body().Text(ann))[1], ann)[1], true) << "one box each";
  EXPECT_EQ(Game().Call("v1/queryUserTeamData", Body().Text(ann))[1][4], true);

  std::string bob = Player("Bob");
  Found(bob);
  Game().Call("v1/completeTeamTreasure", Body().Text(bob).Text(treasure[2]));
  // No time passes after the founding, so no made-up mate has come and the team ends with Bob's
  // leaving. The mark that he has had his box must outlive it.
  Game().Call("v1/leaveTeam", Body().Text(bob));  // nobody is left in it
  Found(bob);
  EXPECT_EQ(Game().Call("v1/queryUserTeamData", Body().Text(bob))[1][4], true);
}

TEST_F(EventsTest, ASaveArchiveComesBackAsItWas) {
  // The bytes hold a NUL, a line break and two dashes, which a multipart body could be cut at. The
  // length 7 is given because the string would otherwise end at the NUL.
  std::string ann = Player("Ann"), bytes = std::string("a\0b\r\n--", 7);
  httplib::Client client("127.0.0.1", service_->Port());
  auto upload = [&](const std::string& user) {
    return client
        .Post("/haldorServer/v1/uploadArchive", {{"file", bytes, "save.zip", ""},
                                                 {"userId", user, "", ""},
                                                 {"projectId", "Quorynth", "", ""},
                                                 {"uploadCode", "c1", "", ""}})
        ->body;
  };
  // The upload answers in plain text: the status, then # and the upload code. A refusal has the
  // status alone.
  EXPECT_EQ(upload(ann), "200#c1");
  EXPECT_EQ(upload("nobody"), "403");
  auto download = [&](const std::string& user) {
    return client.Post("/haldorServer/v1/downloadArchive", R"({"projectId":"Quorynth","userId":")" + user + "\"}",
                       "application/json");
  };
  EXPECT_EQ(download(ann)->body, bytes);
  // The download's body is the archive itself, so the status and the upload code travel in
  // headers.
  EXPECT_EQ(download(ann)->get_header_value("code") + download(ann)->get_header_value("uploadCode"), "200c1");
  EXPECT_EQ(download(Player("Bob"))->get_header_value("code"), "404");
}

TEST_F(EventsTest, ALaunchBringsWhatItIsAskedFor) {
  std::string ann = Player("Ann");
  std::string team = Found(ann);
  auto launch = [&](std::initializer_list<int> sections) {
    Body body;
    // Array writes only a count, so exactly that many values have to follow it. The 1 and 5 in the
    // list of two below come back as the keys of the tops in section 2.
    body.Text(ann).Text("en").Int(2).Int(1).Array(static_cast<int>(sections.size()));
    for (int section : sections) body.Int(section);
    return body.Array(2).Int(1).Int(5).Array(1).Array(2).Int(1).Text("old");
  };
  json all = Game().Call("v7/launch", launch({1, 3, 5, 6, 7, 8}))[1];
  EXPECT_EQ(all["1"], kTuesday);
  EXPECT_EQ(all["3"], json::array());
  EXPECT_EQ(all["5"][0], ann);
  EXPECT_EQ(all["6"], json({team}));
  EXPECT_EQ(json({all["7"].size(), all["7"][0][0], all["7"][0][1]}), json({3, 1, true}));
  EXPECT_EQ(all["8"][0].size(), 6u);

  // The second section is two values in the place of one.
  std::string bytes = Scrambled(Game().Post("v7/launch", launch({2}).Bytes())->body);
  // TakeValue moves this view past each value it reads, so an empty view at the end proves that
  // nothing follows the second one. The view points into `bytes`, which must stay alive.
  std::string_view left = bytes;
  EXPECT_EQ(TakeValue(&left), json({200, {{"2", 60}}}));
  json tops = TakeValue(&left);
  EXPECT_TRUE(left.empty());
  EXPECT_EQ(tops["1"].size(), 100u);
  EXPECT_EQ(tops["5"][0].size(), 6u);
}

// Nothing in the game calls these; each must answer in the form that is read.
TEST_F(EventsTest, TheOthersAnswerInTheirForm) {
  std::string ann = Player("Ann");
  json top = Game().Call("v4/queryTopInfo", Body().Text(ann).Int(2).Array(4).Int(1).Int(2).Int(4).Int(5));
  EXPECT_EQ(json({top[0], top[1], top[3]}), json({200, 60, kTuesday}));
  EXPECT_EQ(top[2]["1"][0].size(), 4u);
  EXPECT_EQ(top[2]["4"][0].size(), 6u);
  EXPECT_EQ(Game().Call("v1/queryFameInfo", Body().Int(2))[1]["1"].size(), 3u);
  auto version = [&](const char* own) {
    return Game().Call("v1/queryVersionUpdateInfo", Body().Int(2).Int(1).Text(own).Text(ann).Text("en"));
  };
  EXPECT_EQ(version("1.0"), json({200, nullptr}));

  json senior = Game().Call("v1/joinSeniorGroup", Body().Int(2).Text(ann).Text("{\"Star\":1}").Int(1))[1];
  std::string id = senior[0][0];
  EXPECT_EQ(senior[0][7][engine::Md5Hex(ann)], "{\"Star\":1}");
  // Cell 2 of the standing is Ann's index into the rows of cell 1, and each row is expected to
  // begin with a hash.
  EXPECT_EQ(senior[1][1][senior[1][2].get<size_t>()][0], engine::Md5Hex(ann));
  // Reading the group must give exactly what joining it gave.
  EXPECT_EQ(Game().Call("v1/querySeniorGroup", Body().Int(2).Text(ann).Text(id).Int(1))[1], senior);
  EXPECT_EQ(Game().Call("v1/saveDataSeniorGroup", Body().Int(2).Text(ann).Text(id).Text("{}").Int(1))[0], 200);
  EXPECT_EQ(Game().Call("v1/completeAwardSeniorGroup", Body().Int(2).Text(ann).Text(id).Int(1))[1].size(), 2u);
}
