/*
 * Plays the life of a team through the server's calls: founding, joining, leading, chatting,
 * giving lives and gifts, and the weekly events. The tests act as several players and compare the
 * status in cell 0 and the cells behind it, mostly by position. Players appear to each other only
 * as the MD5 of their user id, so Hash links a user to the members and messages in a reply. Chat
 * lines, arrivals, requests and gifts all lie on one board, told apart by the number in a
 * message's cell 1. Time moves only when a test sets the clock, so times can be compared exactly.
 */
#include <gmock/gmock.h>

#include "engine/data/digest.h"
#include "tests/unit/server/caller.h"

using testing::ElementsAre;

class TeamsTest : public ServerTest {
 protected:
  // The FbId is there to be looked for later: no profile shown to others may contain it.
  std::string Player(const std::string& name, int level = 10) {
    std::string user = Game().Login(name);
    Game().Save(user, "\"Name\":\"" + name + "\",\"CurLevel\":" + std::to_string(level) + ",\"FbId\":\"login of " +
                          name + "\"");
    return user;
  }
  // By default the team is open (status 1) and asks for no level. Status 2 closes it.
  json Create(const std::string& user, int status = 1, int level = 0) {
    return Game().Call("v1/createTeam",
                       Body().Text(user).Text("fox").Text("Foxes").Text("Hi").Int(status).Int(level).Text(""));
  }
  // Many calls take the user and one more text, be it a team id, a member's hash, a digest or a
  // message id.
  json With(const std::string& path, const std::string& user, const std::string& other) {
    return Game().Call(path, Body().Text(user).Text(other));
  }
  json Join(const std::string& user, const std::string& team) { return With("v2/joinTeam", user, team); }
  json Info(const std::string& team) { return Game().Call("v3/queryTeamInfo", Body().Int(2).Text(team)); }
  // An empty digest always fetches the messages, in cell 4. The digest of the board is in cell 2,
  // and cell 3 tells whether it differs from the one sent.
  json Board(const std::string& user, const std::string& digest = "") { return With("v3/queryTeamMsg", user, digest); }
  json Flags(const std::string& user) { return Game().Call("v1/queryUserTeamData", Body().Text(user)); }
  json Mails(const std::string& user) { return Game().Call("v2/queryUserEmail", Body().Text(user).Text("en"))[1]; }
  static std::string Hash(const std::string& user) { return engine::Md5Hex(user); }

  // Messages of a kind on the board, with their content as JSON.
  std::vector<json> Messages(const std::string& user, int category) {
    std::vector<json> messages;
    // The reply needs a name: looping over a cell of a temporary would read it after its end. The
    // user must have a team, since the reply is otherwise only 1005 and null.
    const json board = Board(user);
    for (json message : board[4]) {
      if (message[1] != category) continue;
      message[4] = json::parse(message[4].get<std::string>());
      messages.push_back(message);
    }
    return messages;
  }
};

TEST_F(TeamsTest, AFounderLeadsAndOthersJoin) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  json team = Create(ann);
  ASSERT_EQ(team[0], 200);
  std::string id = team[1];
  EXPECT_EQ(team[9], Hash(ann));
  EXPECT_EQ(Create(ann)[0], 1005);
  // The refusal still tells which team she is in.
  EXPECT_EQ(Create(ann)[1], id);

  json joined = Join(bob, id);
  EXPECT_EQ(joined[0], 200);
  EXPECT_EQ(joined[8], 0);
  ASSERT_TRUE(joined[11].contains(Hash(bob)));
  json profile = json::parse(joined[11][Hash(bob)].get<std::string>());
  EXPECT_EQ(profile["Name"], "Bob");
  EXPECT_EQ(profile["TeamName"], "Foxes");
  EXPECT_FALSE(profile.contains("FbId")) << "with it, everybody could log in as Bob";
  EXPECT_EQ(Join(bob, id)[0], 1007);
  EXPECT_EQ(Join(bob, id)[1], id);
  EXPECT_EQ(Messages(ann, 1).back()[2], Hash(bob));
  EXPECT_EQ(Join(bob, "12345")[0], 404);
}

TEST_F(TeamsTest, WhatIsSharedIsSound) {
  std::string ann = Player("Ann", 2147483647), bob = Player("Bob", 2147483647);
  json team = Game().Call("v1/createTeam", Body().Text(ann).Text("fox").Text("Fo\xff").Text("").Int(1).Int(0).Text(""));
  // A lone \xff is not valid UTF-8, so it is stored as the replacement character U+FFFD, which
  // JSON can carry.
  EXPECT_EQ(team[3], "Fo\xef\xbf\xbd");
  // The sum of the two would be 4294967294. It is held at 2147483647, the largest 32-bit integer,
  // and does not wrap round to a negative score.
  EXPECT_EQ(Join(bob, team[1])[7], 2147483647) << "the score of two such heroes";
}

TEST_F(TeamsTest, OnlyTheLeaderLeads) {
  std::string ann = Player("Ann"), bob = Player("Bob"), eve = Player("Eve");
  std::string id = Create(ann)[1];
  Join(bob, id);
  auto edit = [&](const std::string& user, int status, int level) {
    return Game().Call("v1/editTeam", Body().Text(user).Text("owl").Text("New").Int(status).Int(level))[0];
  };
  // 403 means a member without the right to do it, 1005 somebody who is in no team at all.
  EXPECT_EQ(edit(bob, 1, 0), 403);
  EXPECT_EQ(edit(eve, 1, 0), 1005);
  EXPECT_EQ(With("v1/kickTeamMember", bob, Hash(ann))[0], 403);
  EXPECT_EQ(With("v1/addTeamAdmin", bob, Hash(bob))[0], 403);
  EXPECT_EQ(With("v1/addTeamAdmin", ann, Hash(eve))[0], 403) << "she is in no team";
  EXPECT_EQ(With("v1/addTeamAdmin", ann, Hash(bob)), json({200, {Hash(bob)}}));
  EXPECT_EQ(Info(id)[12], json({Hash(bob)}));
  EXPECT_EQ(With("v1/removeTeamAdmin", ann, Hash(bob)), json({200, json::array()}));
  EXPECT_EQ(With("v1/kickTeamMember", ann, Hash(bob)), json({200, nullptr}));
  EXPECT_EQ(Messages(ann, 3).back()[4], json({{"md5UserId", Hash(bob)}, {"kickedNickname", "Bob"}}));
  EXPECT_EQ(Board(bob), json({1005, nullptr}));

  // Eve has level 10, below the 50 now asked for. The next edit sets the level back to 0, so that
  // the closed status alone can refuse her.
  EXPECT_EQ(edit(ann, 1, 50), 200);
  EXPECT_EQ(Join(eve, id)[0], 403) << "her level is too low";
  EXPECT_EQ(edit(ann, 2, 0), 200);
  EXPECT_EQ(Join(eve, id)[0], 403) << "the team is closed";
}

TEST_F(TeamsTest, ATeamLivesOnWithoutItsFounderButNotWithoutAnybody) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  std::string id = Create(ann)[1];
  Join(bob, id);
  auto leave = [&](const std::string& user) { return Game().Call("v1/leaveTeam", Body().Text(user)); };
  EXPECT_EQ(leave(ann), json({200, nullptr}));
  // Leaving without a team is no error, so a repeated request does no harm.
  EXPECT_EQ(leave(ann), json({200, nullptr}));
  EXPECT_EQ(Info(id)[9], Hash(bob));
  std::string second = Create(ann)[1];
  EXPECT_EQ(Join(bob, second)[0], 200) << "who changes team leaves the old one by that";
  // Bob was the last member of the first team, so his change ended it.
  EXPECT_EQ(Info(id)[0], 404);
}

TEST_F(TeamsTest, AFullTeamTakesNobody) {
  std::string ann = Player("Ann");
  std::string id = Create(ann)[1];
  // Ann and 29 mates make the full 30.
  for (int i = 1; i < 30; ++i) EXPECT_EQ(Control("mate joins"), "ok");
  EXPECT_EQ(Join(Player("Bob"), id), json({1006, nullptr}));
}

TEST_F(TeamsTest, TeamsAreFoundByNameAndRecommended) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  std::string id = Create(ann)[1];
  json row = {id, "fox", "Foxes", 30, 1};
  // The search finds a part of the name and ignores case: "foX" matches "Foxes".
  EXPECT_THAT(Game().Call("v2/searchTeam", Body().Int(2).Text("foX"))[1], ElementsAre(row));
  // The percent sign is searched for as it is; as a wildcard it would match every team.
  EXPECT_EQ(Game().Call("v2/searchTeam", Body().Int(2).Text("%"))[1], json::array());
  json teams = Game().Call("v2/queryTeam", Body().Text(bob))[1];
  EXPECT_GE(teams.size(), 10u);
  for (const json& team : teams) {
    // Only teams with room are recommended, and the number of members given must match the list in
    // the team's own info.
    EXPECT_LT(team[4], team[3]);
    EXPECT_EQ(Info(team[0])[11].size(), team[4]);
  }
}

TEST_F(TeamsTest, TheBoardIsSentOnlyWhenItChanged) {
  std::string ann = Player("Ann");
  Create(ann);
  // The param is JSON text but is handed on as a plain string, with its odd spelling and its null
  // untouched.
  const std::string param = R"({"GoldEndTIme":5,"WelfareId":null})";
  json board = Game().Call("v2/chatInTeam", Body().Text(ann).Text("Hi \"all\"").Text(param));
  ASSERT_EQ(board[0], 200);
  EXPECT_EQ(board[1], kTuesday);
  json line = board[3].back();
  EXPECT_EQ(json({line[1], line[2], line[3], line[5]}), json({5, Hash(ann), "Ann", kTuesday}));
  EXPECT_EQ(line[0].get<std::string>().find('-'), std::string::npos);
  EXPECT_EQ(json::parse(line[4].get<std::string>()), json({{"chatContent", "Hi \"all\""}, {"param", param}}));

  // With the current digest the reply ends at false and the messages are left out.
  EXPECT_EQ(Board(ann, board[2]), json({200, kTuesday, board[2], false}));
  EXPECT_EQ(Board(ann, "old"), json({200, kTuesday, board[2], true, board[3]}));
  Control("mate joins");
  EXPECT_NE(Board(ann)[2], board[2]);
}

TEST_F(TeamsTest, ALifeIsGivenOnceByEachAndArrivesByMail) {
  std::string ann = Player("Ann"), bob = Player("Bob"), eve = Player("Eve");
  std::string id = Create(ann)[1];
  Join(bob, id);
  auto ask = [&](int lives) { return Game().Call("v3/applyHelpInTeam", Body().Text(ann).Int(lives).Text("{}")); };
  EXPECT_EQ(ask(0)[0], 400);
  ask(2);
  ask(2);
  ASSERT_EQ(Messages(ann, 4).size(), 1u) << "the new request takes the place of the old";
  std::string request = Messages(ann, 4)[0][0];
  auto give = [&](const std::string& user) { return With("v1/givingLifeInTeam", user, request)[0]; };
  EXPECT_EQ(give(ann), 403);
  EXPECT_EQ(give(eve), 1005);
  EXPECT_EQ(give(bob), 200);
  EXPECT_EQ(give(bob), 403);
  EXPECT_EQ(Messages(ann, 4)[0][4], json({{"sumProgress", 2}, {"curProgress", {Hash(bob)}}, {"param", "{}"}}));
  EXPECT_EQ(Info(id)[8], 1);
  EXPECT_EQ(json::parse(Info(id)[11][Hash(bob)].get<std::string>())["weeklyHelps"], 1);
  // Eve may give only once she is in the team. Hers is the second of the two lives asked for, so
  // the request is filled and leaves the board.
  Join(eve, id);
  EXPECT_EQ(give(eve), 200);
  EXPECT_TRUE(Messages(ann, 4).empty()) << "a filled request goes";

  json mails = Mails(ann);
  ASSERT_EQ(mails.size(), 2u);
  EXPECT_EQ(json({mails[0][1], mails[0][2], mails[0][3], mails[0][4]}),
            json({6, R"({"nickname":"Bob"})", 0, kTuesday}));
  auto complete = [&](const std::string& user) {
    return Game().Call("v1/completeUserEmail", Body().Text(user).Text(mails[0][0]).Text("{}"));
  };
  // Bob gets 200 as well, though nothing happens; only the count of Ann's mails shows that his
  // call had no effect.
  EXPECT_EQ(complete(bob), json({200, nullptr}));
  EXPECT_EQ(Mails(ann).size(), 2u) << "nobody completes another's mail";
  EXPECT_EQ(complete(ann), json({200, nullptr}));
  EXPECT_EQ(complete(ann), json({200, nullptr}));
  EXPECT_EQ(Mails(ann), json::array({mails[1]}));
}

TEST_F(TeamsTest, AGiftIsSharedByWhomItWasGivenTo) {
  std::string ann = Player("Ann"), bob = Player("Bob");
  Join(bob, Create(ann)[1]);
  // Section 4 of the launch lists the user's gifts. The map leads from the _id inside a gift's
  // JSON text to the id in cell 0, which is the one to send.
  auto gifts = [&](const std::string& user) {
    std::map<std::string, std::string> ids;
    const json reply =
        Game().Call("v7/launch", Body().Text(user).Text("en").Int(2).Int(1).Array(1).Int(4).Array(0).Array(0));
    for (const json& each : reply[1]["4"]) ids[json::parse(each[6][0].get<std::string>())["_id"]] = each[0];
    return ids;
  };
  auto send = [&](const std::string& user, const std::string& gift) {
    return Game().Call("v1/sendTeamWelfareMsg", Body().Text(user).Text(gift).Text(R"({"WelfareId":"TeamGiftLevel1"})"));
  };
  EXPECT_EQ(gifts(ann).size(), 4u);
  std::string gift = gifts(ann)["TeamGiftLevel1"];
  EXPECT_EQ(send(bob, gift)[0], 403) << "it was Ann's to give";
  EXPECT_EQ(send(ann, gift)[0], 200);

  json message = Messages(bob, 8)[0];
  EXPECT_EQ(message[4]["strategyId"], gift);
  EXPECT_GT(message[4]["endTime"], kTuesday);
  auto take = [&](const std::string& user) { return With("v1/receiveWelfareTeamMsg", user, message[0])[0]; };
  EXPECT_EQ(take(ann), 403);
  EXPECT_EQ(take(bob), 200);
  // Taking it again is accepted but adds nothing: Bob stands in curProgress only once.
  EXPECT_EQ(take(bob), 200);
  EXPECT_EQ(Messages(ann, 8)[0][4]["curProgress"], json({Hash(bob)}));
  // The gift was sent 30 days later than this clock shows. Its end is brought down to at most a
  // day from now, or it would stay open for a month.
  SetTime(kTuesday - 30 * kDays);
  EXPECT_LE(Messages(bob, 8)[0][4]["endTime"], now_ + kDays) << "the clock was ahead";
  SetTime(message[4]["endTime"]);
  // At its very end the gift is over. Both answers will do: the message may still be there and
  // refuse, or be gone already.
  EXPECT_TRUE(take(bob) == 403 || take(bob) == 404) << "it is over";
}

TEST_F(TeamsTest, EventsFollowTheWeek) {
  std::string ann = Player("Ann");
  EXPECT_EQ(Flags(ann), json({1004, nullptr}));
  Create(ann);
  // The last second before each change and the change itself, on Friday and on Monday at eight.
  // Exactly one of the two events is on at each of these times.
  struct {
    const char* time;
    bool battle, treasure;
  } cases[] = {{"2026-03-13 07:59:59", false, true},
               {"2026-03-13 08:00:00", true, false},
               {"2026-03-16 07:59:59", true, false},
               {"2026-03-16 08:00:00", false, true}};
  for (const auto& each : cases) {
    Control(std::string("clock \"") + each.time + "\"");
    json flags = Flags(ann)[1];
    EXPECT_EQ(flags[0], each.battle) << each.time;
    EXPECT_EQ(flags[3], each.treasure) << each.time;
  }
}
