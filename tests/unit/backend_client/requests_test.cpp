// What leaves the client: every operation's path and bytes, and what is refused before it leaves.
#include <functional>

#include "game/backend/client/groups.h"
#include "game/backend/client/launch.h"
#include "game/backend/client/team_board.h"
#include "game/backend/client/team_events.h"
#include "game/backend/client/teams.h"
#include "tests/unit/backend_client/fake_server.h"

namespace backend_test {
namespace {

using namespace HaldorSdk;

// Initialised from left to right, so U has to come before kUser. The table below is built from
// these when the program starts, and within one source file that happens in order of definition,
// so this line must stay above it.
const std::string U = "user-7", P = S("P"), kUser = S(U), kPlatform = I(2), kChannel = I(1);

// One row of the table: the path without its "/haldorServer/" prefix, the expected body in plain
// bytes, and a call that makes the client send it.
struct Sent {
  std::string path, body;
  std::function<void()> call;
};

// Renew(3) gives back the slot to write to. With a single entry the expected bytes do not depend
// on the order in which a dictionary is walked; both rows that use it end with 3 and "abc".
ConfigMd5Dict Digests() {
  ConfigMd5Dict digests;
  digests.Renew(3) = "abc";
  return digests;
}

// The bodies are spelled out in the order of the wire, which often differs from the order of the
// arguments: SeniorGroupJoin(1, U, "d") puts the 1 last. Some values are not taken from the
// arguments at all: EmailComplete is given an empty text and "{}" is expected, and the
// registration is made up of settings alone. A new operation needs a row here and a higher count
// in the first test.
const std::vector<Sent> kOperations = {
    {"v1/userRegister", P + S("DE") + kPlatform + kChannel + S("1.2") + S("A") + S("o") + S("c"),
     [] { UserUidRegister(); }},
    {"v1/userUidLogin",
     P + S("DE") + kPlatform + kChannel + S("1.2") + kUser + S("A") + S("o") + S("c") + S("deviceId"),
     [] { UserUidLogin(U, "deviceId"); }},
    {"v2/userLogin", P + kUser + S("1.2") + kPlatform, [] { UserLogin(U); }},
    {"v2/userSaveData", P + kUser + S("{}") + kPlatform, [] { UserSaveData(U, "{}"); }},
    {"v1/userOverrideData", P + kUser + S("{}") + kPlatform, [] { UserOverrideData(U, "{}"); }},
    {"v2/queryUserData", P + kUser + kPlatform, [] { QueryUserData(U); }},
    {"v1/userBind", P + kUser + S("facebook") + S("fb") + S("1.2") + kPlatform + kChannel,
     [] { UserUidBind(U, "facebook", "fb"); }},
    {"v2/deleteUser", P + kUser + kPlatform, [] { DeleteUser(U); }},
    {"v1/queryServerTime", P, [] { QueryServerTime(); }},
    {"v1/queryVersionUpdateInfo", P + kPlatform + kChannel + S("1.2") + kUser + S("DE"),
     [] { QueryVersionUpdateInfo(U); }},
    {"v1/weChatQuerySession", P + S("code"), [] { QueryWeChatOpenId("code"); }},

    {"v7/launch",
     P + kUser + S("DE") + kPlatform + kChannel + A(2) + I(1) + I(4) + A(0) + A(1) + A(2) + I(3) + S("abc"),
     [] {
       // The empty second list still has its place in the expected bytes, between the categories 1
       // and 4 and the digests. Leaving it out would shift what follows.
       Launch(U, LaunchParams{{1, 4}, {}, Digests()});
     }},
    {"v1/queryConfigInfo", P + kPlatform + kChannel + S("1.2") + kUser + S("DE") + A(1) + A(2) + I(3) + S("abc"),
     [] { QueryConfigInfo(U, Digests()); }},

    {"v4/queryTopInfo", P + kUser + kPlatform + A(2) + I(1) + I(5),
     [] {
       QueryTopInfo(U, {1, 5});
     }},
    {"v1/queryCycleTopInfo", P + kUser + I(2), [] { QueryCycleTopInfo(U, 2); }},
    {"v1/queryFameInfo", P + kPlatform, [] { QueryFameInfo(); }},

    {"v3/joinGroup", P + kPlatform + kUser + L(1700000000000) + L(-1) + S("d") + I(6) + I(0),
     [] {
       // 1700000000000 does not fit into 32 bits and -1 is negative, so this row covers a wide and
       // a signed value. The platform goes ahead of the user here, unlike in the account rows.
       GroupJoin(JoinGroupParams{U, 1700000000000, -1, "d", 6, 0});
     }},
    {"v3/queryGroup", P + kPlatform + S("g") + I(6), [] { GroupQuery("g", 6); }},
    {"v3/queryGroupByCode", P + kPlatform + kUser + L(1) + L(2) + I(6) + I(3),
     [] {
       // The four numbers differ from one another, so two swapped fields would show in the bytes.
       GroupQueryByCode(QueryGroupByCodeParams{U, 1, 2, 6, 3});
     }},
    {"v2/saveDataToGroup", P + kPlatform + kUser + S("g") + S("d") + I(6), [] { GroupSaveData(U, "g", "d", 6); }},

    {"v1/joinSeniorGroup", P + kPlatform + kUser + S("d") + I(1), [] { SeniorGroupJoin(1, U, "d"); }},
    {"v1/querySeniorGroup", P + kPlatform + kUser + S("g") + I(1), [] { SeniorGroupQuery(U, "g", 1); }},
    {"v1/saveDataSeniorGroup", P + kPlatform + kUser + S("g") + S("d") + I(1),
     [] { SeniorGroupSaveData(U, "g", "d", 1); }},
    {"v1/completeAwardSeniorGroup", P + kPlatform + kUser + S("g") + I(1), [] { SeniorGroupAward(U, "g", 1); }},

    {"v1/queryTeamBattleInfo", P + kUser, [] { QueryTeamBattleInfo(U); }},
    {"v1/queryHistoryTeamBattleInfo", P + S("b") + kUser, [] { QueryHistoryTeamBattleInfo("b", U); }},
    {"v1/queryTeamTreasureInfo", P + kUser, [] { QueryTeamTreasureInfo(U); }},
    {"v1/queryHistoryTeamTreasureInfo", P + S("t") + kUser, [] { QueryHistoryTeamTreasureInfo("t", U); }},
    {"v1/completeTeamTreasure", P + kUser + S("t"), [] { CompleteTeamTreasure("t", U); }},

    {"v1/createTeam", P + kUser + S("l") + S("n") + S("d") + I(2) + I(50) + S(""),
     [] {
       // The last text is empty and is still sent, not refused. In the edit row that follows, the
       // members are named because their order differs from the wire: the status 2 is sent before
       // the level 50.
       TeamCreate(U, CreateTeamParams{"l", "n", "d", 2, 50, ""});
     }},
    {"v1/editTeam", P + kUser + S("l") + S("d") + I(2) + I(50),
     [] { TeamEdit(U, EditTeamParams{.logo = "l", .description = "d", .minJoinLevel = 50, .status = 2}); }},
    {"v2/joinTeam", P + kUser + S("t"), [] { TeamJoin(U, "t"); }},
    {"v1/leaveTeam", P + kUser, [] { TeamLeave(U); }},
    {"v1/kickTeamMember", P + kUser + S("h"), [] { TeamKickMember(U, "h"); }},
    {"v2/queryTeam", P + kUser, [] { TeamQuery(U); }},
    {"v3/queryTeamInfo", P + kPlatform + S("t"), [] { TeamQueryInfo("t"); }},
    {"v2/searchTeam", P + kPlatform + S("n"), [] { TeamSearch("n"); }},
    {"v1/addTeamAdmin", P + kUser + S("h"), [] { TeamAddAdmin(U, "h"); }},
    {"v1/removeTeamAdmin", P + kUser + S("h"), [] { TeamRemoveAdmin(U, "h"); }},
    {"v1/queryUserTeamData", P + S(""), [] { QueryUserTeamData(""); }},

    {"v3/queryTeamMsg", P + kUser + S(""), [] { TeamQueryMsg(U, ""); }},
    {"v2/chatInTeam", P + kUser + S("hi") + S(""), [] { TeamChat(U, "hi", {}); }},
    {"v3/applyHelpInTeam", P + kUser + I(0) + S("{}"), [] { TeamApplyHelps(U, 0, "{}"); }},
    {"v1/givingLifeInTeam", P + kUser + S("m"), [] { TeamGivingLife(U, "m"); }},
    {"v1/sendTeamWelfareMsg", P + kUser + S("s") + S("{}"), [] { TeamSendWelfareMsg(U, "s", "{}"); }},
    {"v1/receiveWelfareTeamMsg", P + kUser + S("m"), [] { TeamReceiveWelfareMsg(U, "m"); }},

    {"v2/queryUserEmail", P + kUser + S("de"), [] { EmailQuery(U); }},
    {"v1/readUserEmail", P + kUser + S("m"), [] { EmailRead(U, "m"); }},
    {"v1/completeUserEmail", P + kUser + S("m") + S("{}"), [] { EmailComplete(U, "m", ""); }},
    {"v1/multiCompleteUserEmail", P + kUser + A(2) + S("m") + S("n") + S("d"),
     [] {
       // The list goes out as its length 2, then "m" and "n"; the data text "d" comes after it.
       EmailMultiComplete(U, {"m", "n"}, "d");
     }},
};

class Requests : public Client {};

// Runs the table against the fake server, one operation at a time. Taking the requests after each
// call leaves the next row with its own request alone.
TEST_F(Requests, CarryTheirValuesInOrder) {
  for (const Sent& operation : kOperations) {
    operation.call();
    Settle();
    const auto asked = TakeAsked();
    // Has to be an ASSERT, because the lines below read asked[0]. It ends the whole test, so the
    // rows after a failing one are not tried.
    ASSERT_EQ(asked.size(), 1u) << operation.path;
    EXPECT_EQ(asked[0].path, "/haldorServer/" + operation.path);
    EXPECT_EQ(asked[0].type, "application/x-msgpack");
    // The bodies are binary; compared in their printed form, a difference shows up as readable
    // escapes in the failure message.
    EXPECT_EQ(testing::PrintToString(asked[0].body), testing::PrintToString(operation.body)) << operation.path;
  }
  // Notices a row that was dropped or added without thought. The count has to be changed together
  // with the table.
  EXPECT_EQ(kOperations.size(), 50u);  // and two that move archives
  EXPECT_EQ(log_.find(U), log_.npos) << "whoever knows the id is the player";
}

// The expected heads are those of MessagePack strings. Up to 31 bytes the length sits in the head
// itself, 0xa0 + 31 = 0xbf; then come one, two and four length bytes, highest first, so 256 is da
// 01 00.
TEST_F(Requests, TextsTakeTheShortestLength) {
  // The sizes lie on both sides of the steps from 31 to 32 and from 255 to 256, and 65536 is the
  // first that needs four length bytes. Heads with zero bytes carry the s suffix, since a plain
  // literal would be cut at its first zero.
  for (const auto& [size, head] : std::vector<std::pair<size_t, std::string>>{{31, "\xbf"},
                                                                              {32, "\xd9\x20"},
                                                                              {255, "\xd9\xff"},
                                                                              {256, "\xda\x01\x00"s},
                                                                              {65536, "\xdb\x00\x01\x00\x00"s}}) {
    UserSaveData(U, std::string(size, 'x'));
    Settle();
    // The "x" right after the head proves that no further length byte follows. If nothing was
    // sent, at(0) throws and the test fails instead of reading past the end.
    EXPECT_TRUE(TakeAsked().at(0).body.starts_with(P + kUser + head + "x")) << size;
  }
}

// A refused call writes one line to the log and sends nothing. The lines are compared whole,
// spacing and newline included, so rewording a message in the client means changing it here.
TEST_F(Requests, AreRefusedWithOneLineAndNothingSent) {
  const std::string end = " could not to be null or empty string\n";
  // Where several arguments are bad, the row also fixes which check comes first: Launch("", {})
  // lacks both the user and the parameters and is answered with the line about the userId.
  const std::vector<std::pair<std::function<void()>, std::string>> refused = {
      {[] { UserLogin(""); }, "### UserLogin userId" + end},
      {[] { UserUidLogin("", "deviceId"); }, "### UserUidLogin device" + end},
      {[] { UserSaveData(U, ""); }, "### UserSaveData userId, userData" + end},
      {[] { UserUidBind(U, "", ""); }, "### UserBind userId ,uidCategory or uid" + end},
      {[] { Launch("", {}); }, "### launch userId" + end},
      {[] { Launch(U, {}); }, "### launchParams could not to be null\n"},
      {[] { QueryTopInfo({}, {}); }, "### query top info userId" + end},
      {[] { GroupJoin({}); }, "### JoinGroupParams could not to be null\n"},
      {[] { GroupSaveData("", "g", "", 1); }, "### GroupSaveData userId" + end},
      {[] { SeniorGroupJoin(0, U, "d"); }, "### SeniorGroupJoin category can not be less than 0\n"},
      {[] { SeniorGroupJoin(1, "", ""); }, "### SeniorGroupJoin userId" + end},
      {[] { TeamCreate(U, {}); }, "### TeamCreate createTeamParams could not to be null\n"},
      {[] { TeamRemoveAdmin(U, ""); }, "### TeamRemoveAdmin selectedMd5UserId" + end},
      {[] { TeamChat(U, "", ""); }, "### TeamChat content" + end},
      {[] { EmailRead(U, ""); }, "### read user email emailId" + end},
      {[] { EmailMultiComplete(U, {}, ""); }, "### complete user emailIdList could not to be null or empty\n"},
  };
  for (const auto& [call, line] : refused) {
    // Without this the lines of earlier calls would pile up, and the comparison could not show
    // that exactly one was written.
    log_.clear();
    call();
    EXPECT_EQ(log_, line);
  }
  // A refused call gives back a reply that has already ended, before any Settle, and that holds no
  // record. Callers can wait for it like for any other.
  auto none = TeamJoin(U, "");
  EXPECT_TRUE(none.Done());
  EXPECT_EQ(none.Value(), nullptr);
  // Gives a request that was sent by mistake the time to arrive. The check after it covers the
  // calls of the loop as well, as nothing has been taken since.
  Settle();
  EXPECT_TRUE(TakeAsked().empty());
}

// An absent text is treated differently from an empty one: the reply ends as Failed, where a
// refused call is Done without a value. In both cases nothing reaches the server.
TEST_F(Requests, FailWhenATextIsMissing) {
  auto login = UserUidLogin("u", {});
  // Sets the logo and leaves the other members at their defaults.
  auto team = TeamCreate(U, CreateTeamParams{.logo = "l"});
  Settle();
  EXPECT_TRUE(login.Failed());
  EXPECT_TRUE(team.Failed());
  EXPECT_TRUE(TakeAsked().empty());
}

// The settings are changed after the fixture has set the client up, and the next request has to
// carry them: the new project in its body, and the new key in how that body is scrambled.
TEST_F(Requests, FollowChangedSettings) {
  config_->projectId = "Q";
  config_->scramblingKey = 0;
  QueryServerTime();
  Settle();
  EXPECT_EQ(TakeAsked().at(0).body, Scrambled(S("Q")));
}

// The address is checked after each call of InitHttpsProtocol, with the host set beforehand. A
// port that was not set shows up as 0, and a second call replaces the address instead of adding to
// it.
TEST(SdkConfig, BuildsItsAddressAndLabel) {
  SdkConfig config;
  config.hostName = "host";
  config.InitHttpsProtocol(true);
  EXPECT_EQ(config.requestUrl, "https://host:0/haldorServer/");
  config.InitHttpsProtocol(false);
  EXPECT_EQ(config.requestUrl, "http://host:0/haldorServer/");
  config.platformId = 2;
  // The quote inside the text has to come out escaped, or the label would no longer be valid JSON.
  config.origin = "a\"b";
  EXPECT_EQ(config.getBaseData(),
            R"({"version":"","platform":2,"userCategory":"","country":"","origin":"a\"b","campaign":""})");
}

// The counter goes to 2 with two handlers, stays there while the log is off, and reaches 3 through
// the one handler that is left.
TEST(ClientLog, ReachesEachHandlerUnlessSwitchedOff) {
  int lines = 0;
  int first = RegisterLogEventHandleFunc([&](const std::string&) { ++lines; });
  int second = RegisterLogEventHandleFunc([&](const std::string&) { ++lines; });
  Log("### twice");
  EXPECT_EQ(lines, 2);
  SetLogStatus(false);
  Log("### never");
  // The switch is shared by the whole program, so it has to be on again for the tests that read
  // the log.
  SetLogStatus(true);
  RemoveLogEventHandleFunc(first);
  // A line from another thread is kept until this thread calls Deliver. After the join it has
  // surely been written, yet the count is still 2.
  std::thread([] { Log("### from a worker"); }).join();
  EXPECT_EQ(lines, 2);
  engine::replies::Deliver();
  EXPECT_EQ(lines, 3);
  // The handler refers to a local variable, so it must be gone before the test returns.
  RemoveLogEventHandleFunc(second);
}

}  // namespace
}  // namespace backend_test
