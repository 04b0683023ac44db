// What comes in: each reply record, and everything that is none.
#include <functional>

#include "game/backend/client/groups.h"
#include "game/backend/client/launch.h"
#include "game/backend/client/team_board.h"
#include "game/backend/client/team_events.h"
#include "game/backend/client/teams.h"
#include "tests/unit/backend_client/fake_server.h"

namespace backend_test {
namespace {

using wire::ReadReply;

// An array header with a 4-byte count: 0x000f4240 is 1000000. The s suffix is needed, since the
// count begins with a zero byte.
const std::string kOk = I(200), kMillion = "\xdd\x00\x0f\x42\x40"s;

// Eleven fields that lie flat behind the code instead of in an array of their own, so a team reply
// counts 12, or 13 with the list of admins.
const std::string kTeam = S("t") + S("l") + S("n") + S("d") + I(30) + I(5) + I(7) + I(8) + S("h") + I(1) + M(2) +
                          S("h") + S("{}") + S("k") + kNil;
// Three fields behind the code: a number, a checksum text and two messages of six fields, whose
// last one is the time of creation.
const std::string kBoard = L(99) + S("md5") + A(2) + A(6) + S("m1") + I(5) + S("h") + S("Ann") + S("{}") + L(5) + A(6) +
                           S("m2") + I(1) + S("k") + kNil + S("{}") + L(6);
// The two boards are named alike but for their case, which tells whether the reader keeps them
// apart.
const std::string kCycle = A(4) + I(1) + L(1700000000000) + A(2) + A(4) + S("global") + A(2) + S("a") + S("b") + I(3) +
                           S("me") + A(4) + S("GLOBAL") + A(1) + S("c") + I(0) + S("I") + A(1) + A(4) + I(1) + I(2026) +
                           I(2) + A(1) + S("best");
const std::string kPlayerRow = A(4) + S("A") + S("B") + S("C") + S("D");
const std::string kTeamRow = A(6) + S("t") + S("n") + S("l") + I(1) + I(30) + I(9);
// Two boards under the keys 3 and 4, the first with player rows, the second with a team row. The
// empty row stands where a player could be.
const std::string kTops = M(2) + I(3) + A(2) + A(0) + kPlayerRow + I(4) + A(1) + kTeamRow;
// The member k2 deliberately comes before k1, so a reader that sorts them would be noticed.
const std::string kSenior = A(2) + A(10) + S("g") + S("c") + I(1) + I(2) + I(3) + I(4) + I(5) + M(1) + S("k") + S("d") +
                            M(0) + M(0) + A(3) + M(1) + S("1") + S("coin") + A(2) + A(2) + S("k2") + S("x") + A(2) +
                            S("k1") + S("y") + I(1);
// Nine keys, each followed by its content; key 2 brings two values, a number and the boards. Key 9
// brings a map, an extension value and a double that no check looks at, yet the keys after it are
// found only if it is passed over to its exact end.
const std::string kLaunch =
    M(9) + I(1) + L(42) + I(9) + A(2) + M(1) + S("x") + A(1) + "\xc7\x02\x01zz"s + "\xcb" + BigEndian(0, 8) +  //
    I(2) + I(60) + kTops + I(3) + A(3) + A(5) + S("m") + I(6) + S("{}") + I(0) + L(1) + kNil + A(5) + S("n") + I(1) +
    kNil + I(0) + L(2) + I(4) + A(1) + A(7) + S("s") + I(1) + L(2) + L(3) + L(4) + L(5) + A(1) + S("{\"_id\":1}") +
    I(5) + A(2) + S("u") + kNil + I(6) + A(1) + S("t") + I(7) + A(1) + A(4) + I(1) + kTrue + S("m") + S("v") + I(8) +
    A(1) + A(6) + I(1) + S("1.0") + S("c") + I(1) + I(2) + I(3);

TEST(Replies, UserComesWithTheCodeOfItsRecord) {
  const std::string user = A(2) + S("u") + kNil;
  auto login = ReadReply<Res_UserUidLogin>(A(2) + kOk + user);
  ASSERT_TRUE(login.serverUserInfo);
  EXPECT_EQ(login.serverUserInfo->userId, "u");
  EXPECT_FALSE(login.serverUserInfo->data);
  // The same code and user give no user info here, while the bind below accepts 100. Which codes
  // bring a user depends on the kind of record.
  EXPECT_FALSE(ReadReply<Res_UserSaveData>(A(2) + kOk + user).serverUserInfo);
  EXPECT_EQ(ReadReply<Res_UserUidBind>(A(2) + I(100) + user).serverUserInfo->userId, "u");
  EXPECT_EQ(ReadReply<Res_UserUidLogin>(A(2) + I(403) + kNil).code, 403);
  EXPECT_EQ(ReadReply<Res_QueryServerTime>(A(2) + kOk + L(1700000000000)).curServerTime, 1700000000000);
  auto version = ReadReply<Res_QueryVersionUpdateInfo>(A(5) + kOk + kTrue + I(2) + S("t") + S("c"));
  EXPECT_TRUE(version.isUpdate);
  EXPECT_EQ(version.content, "c");
}

TEST(Replies, IntegersComeInAnyWidthThatFits) {
  auto time = [](const std::string& number) {
    // The code 200 is itself written in the one-byte unsigned form.
    return ReadReply<Res_QueryServerTime>(A(2) + "\xcc\xc8" + number).curServerTime;
  };
  EXPECT_EQ(time("\x07"), 7);
  // A single byte from 0xe0 up is a small negative number, so 0xff is -1 and not 255.
  EXPECT_EQ(time("\xff"), -1);
  EXPECT_EQ(time("\xd1\xff\x00"s), -256);
  EXPECT_EQ(time("\xcf" + BigEndian(INT64_MAX, 8)), INT64_MAX);
  // Unsigned values are taken as long as they fit the signed field; one that doesn't is an error,
  // not a wrapped number.
  EXPECT_THROW(time("\xcf" + BigEndian(UINT64_MAX, 8)), wire::Error);
  // 2^31 is one more than a 32-bit code can hold. The next line shows that the value counts, not
  // the width: 200 in 8 bytes is fine.
  EXPECT_THROW(ReadReply<Res_TeamLeave>(A(1) + L(1ll << 31)), wire::Error);
  EXPECT_EQ(ReadReply<Res_TeamLeave>(A(1) + "\xd3" + BigEndian(200, 8)).code, 200);
}

TEST(Replies, Ranks) {
  auto top = ReadReply<Res_TopInfo>(A(4) + kOk + I(60) + kTops + L(5));
  const auto* players = top.topInfoDictionary.Find(3);
  ASSERT_TRUE(players && players->size() == 1);  // the empty row is none
  EXPECT_EQ((*players)[0].encryptUserId, "A");
  EXPECT_EQ((*players)[0].teamName, "B");
  EXPECT_EQ((*players)[0].teamId, "C");
  EXPECT_EQ((*players)[0].topData, "D");
  // Key 3 was found among the players and key 4 is found among the teams, so one map on the wire
  // fills two dictionaries.
  EXPECT_EQ(top.teamTopInfoDictionary.Find(4)->at(0).score, 9);
  EXPECT_EQ(top.curServerTime, 5);

  auto cycle = ReadReply<Res_QueryCycleTopInfo>(A(2) + kOk + kCycle).cycleTopInfo;
  EXPECT_EQ(cycle.globalCycleTopList.size(), 2u);
  EXPECT_EQ(cycle.globalMyCycleTopInfo->index, 3);
  // The board named GLOBAL in capitals is filed as the regional one; only the lower-case name is
  // the global one.
  EXPECT_EQ(cycle.regionMyCycleTopInfo->data, "I");
  EXPECT_EQ(cycle.masterCycleTopList.at(0).masterList.at(0), "best");

  auto fame =
      ReadReply<Res_FameInfo>(A(2) + kOk + M(1) + I(7) + A(2) + M(2) + S("a") + S("1") + S("b") + S("2") + M(0));
  const auto& members = fame.fameInfosList.at(0).fameMemberInfoList;
  ASSERT_EQ(members.size(), 2u);
  // Each member is a map, and its last pair counts: of a and b, b remains. An empty map still
  // makes a member, but one without data.
  EXPECT_EQ(members[0].md5UserId, "b");
  EXPECT_FALSE(members[1].data);
}

TEST(Replies, LaunchFillsWhatItBrings) {
  auto launch = ReadReply<Res_Launch>(A(2) + kOk + kLaunch);
  EXPECT_EQ(launch.serverTime, 42);
  // Only the players' board is counted here; the other one belongs to the teams.
  EXPECT_EQ(launch.topInfoDictionary->size(), 1u);
  EXPECT_EQ(launch.userEmailsList->size(), 2u);
  EXPECT_EQ(launch.userStrategyList->at(0).strategyInfoList.at(0), "{\"_id\":1}");
  EXPECT_EQ(launch.serverUserInfo->userId, "u");
  EXPECT_EQ(launch.userTeamId, "t");
  EXPECT_EQ(launch.configInfoList->at(0).value, "v");
  EXPECT_EQ(launch.seniorGroupInfoList->at(0).calculateTimeInSecond, 3);

  // A list that came but is empty is left unset, just like the keys that did not come at all.
  auto nothing = ReadReply<Res_Launch>(A(2) + kOk + M(1) + I(3) + A(0));
  EXPECT_FALSE(nothing.userEmailsList || nothing.topInfoDictionary || nothing.serverUserInfo);
}

TEST(Replies, Groups) {
  // Four fields are announced, but nothing follows the missing group name, and the reader has to
  // stop there.
  auto group = ReadReply<Res_GroupInfo>(A(4) + kOk + kNil);
  EXPECT_FALSE(group.memberInfoDict);
  group =
      ReadReply<Res_GroupInfo>(A(4) + kOk + S("g") + M(3) + S("a") + S("1") + S("b") + kNil + S("a") + S("2") + I(3));
  // The key a comes twice; the later value replaces the earlier one, so two members remain.
  EXPECT_EQ(group.memberInfoDict->size(), 2u);
  EXPECT_EQ(*group.memberInfoDict->Find("a"), "2");
  EXPECT_EQ(group.level, 3);
  // A value may be missing, but a key may not.
  EXPECT_THROW(ReadReply<Res_GroupInfo>(A(4) + kOk + S("g") + M(1) + kNil + S("1") + I(3)), wire::Error);

  auto senior = ReadReply<Res_SeniorGroup>(A(2) + kOk + kSenior);
  EXPECT_EQ(senior.seniorGroup->memberInfoDict.size(), 1u);
  // Members keep the order in which they arrived.
  EXPECT_EQ(senior.seniorGroupTop->memberInfoDict.begin()->first, "k2");
  EXPECT_EQ(senior.seniorGroupTop->userTopIndex, 1);
  auto award = ReadReply<Res_SeniorGroupAward>(A(3) + kOk + A(2) + I(1) + S("x") + A(2) + I(2) + S("y"));
  // The second award of the reply is filed under the name top.
  EXPECT_EQ(award.awardInfoDict.Find("top")->awardItemId, "y");
}

TEST(Replies, Teams) {
  EXPECT_EQ(ReadReply<Res_TeamCreate>(A(12) + I(1005) + kTeam).team.id, "t");
  EXPECT_EQ(ReadReply<Res_TeamJoin>(A(12) + I(1007) + kTeam).team.memberDictionary->size(), 2u);
  // 1005 brings a team when one is created, but not when one is joined, where 1007 does. The
  // fields are then left unread although they are there.
  EXPECT_FALSE(ReadReply<Res_TeamJoin>(A(12) + I(1005) + kTeam).team.id);
  EXPECT_FALSE(ReadReply<Res_TeamJoin>(A(2) + I(1006) + kNil).team.id);
  auto info = ReadReply<Res_TeamQueryInfo>(A(13) + kOk + kTeam + A(1) + S("k"));
  EXPECT_EQ(info.team.adminList->at(0), "k");
  EXPECT_EQ(ReadReply<Res_TeamQuery>(A(2) + kOk + A(1) + A(5) + S("t") + S("l") + S("n") + I(30) + I(4))
                .teamBaseInfoList.at(0)
                .curMemberCount,
            4);
  // With 1005 the list stays unset, while an empty list with 200 is set, so the two can be told
  // apart.
  EXPECT_FALSE(ReadReply<Res_TeamAddAdmin>(A(2) + I(1005) + kNil).adminList);
  EXPECT_TRUE(ReadReply<Res_TeamAddAdmin>(A(2) + kOk + A(0)).adminList);
  EXPECT_TRUE(ReadReply<Res_QueryUserTeamData>(A(2) + kOk + A(5) + kFalse + kFalse + kFalse + kTrue + kFalse)
                  .userTeamData.isTreasureOpen);
}

TEST(Replies, TeamEventsAndBoard) {
  const std::string members = A(2) + A(0) + A(3) + S("h") + kTrue + S("{}");
  auto battle = ReadReply<Res_TeamBattleInfo>(A(6) + kOk + S("b") + L(9) + I(1) + A(1) + S("team") + members);
  // The empty row is dropped, so one of two members remains.
  EXPECT_EQ(battle.teamMemberList->size(), 1u);
  EXPECT_TRUE(battle.teamMemberList->at(0).isBan);
  auto treasure = ReadReply<Res_TeamTreasureInfo>(A(7) + kOk + members + S("t") + L(9) + I(1) + I(2) + I(3));
  EXPECT_EQ(treasure.sumItemCount, 3);

  auto chat = ReadReply<Res_TeamChat>(A(4) + kOk + kBoard);
  EXPECT_EQ(chat.md5, "md5");
  EXPECT_EQ(chat.teamMsgList.at(1).createTime, 6);
  // In place of the messages comes false: the checksum is taken over and the list stays empty.
  auto same = ReadReply<Res_TeamQueryMsg>(A(4) + kOk + L(1) + S("md5") + kFalse);
  EXPECT_EQ(same.teamMsgMd5, "md5");
  EXPECT_TRUE(same.teamMsgList.empty());
  EXPECT_FALSE(ReadReply<Res_EmailQuery>(A(2) + kOk + A(0)).userEmailsList);
}

TEST(Replies, BrokenTextBecomesSound) {
  auto text = [](const std::string& bytes) {
    return ReadReply<Res_WeChatQuerySession>(A(2) + kOk + S(bytes)).openId.value_or("");
  };
  EXPECT_EQ(text("Zoë 玩家 🧸"), "Zoë 玩家 🧸");
  // Each broken byte becomes one replacement character, so the cut-off sequence of two bytes gives
  // two. The literal is split because b is a hex digit and would otherwise belong to the escape
  // before it.
  EXPECT_EQ(text("a\xff"
                 "b\xe7\x8e"),
            "a\xef\xbf\xbd"
            "b\xef\xbf\xbd\xef\xbf\xbd");
  // An overlong form and an encoded surrogate are no valid UTF-8 either: five bytes, five
  // replacements.
  EXPECT_EQ(text("\xc0\xaf\xed\xa0\x80"), "\xef\xbf\xbd\xef\xbf\xbd\xef\xbf\xbd\xef\xbf\xbd\xef\xbf\xbd");
}

// Every reply cut off at every byte, and with every byte replaced: an error or a record, nothing else.
TEST(Replies, SurviveEveryDamage) {
  // Together these cover nested maps, lists, flat fields and skipped values.
  const std::vector<std::pair<std::string, std::function<void(const std::string&)>>> replies = {
      {A(2) + kOk + kLaunch, ReadReply<Res_Launch>},
      {A(2) + kOk + kCycle, ReadReply<Res_QueryCycleTopInfo>},
      {A(13) + kOk + kTeam + A(0), ReadReply<Res_TeamQueryInfo>},
      {A(2) + kOk + kSenior, ReadReply<Res_SeniorGroup>},
      {A(4) + kOk + kBoard, ReadReply<Res_TeamChat>},
  };
  for (const auto& [reply, read] : replies) {
    // No beginning of a reply may pass for a whole one, while extra bytes after its end are
    // ignored.
    for (size_t size = 0; size < reply.size(); ++size) EXPECT_THROW(read(reply.substr(0, size)), wire::Error) << size;
    EXPECT_NO_THROW(read(reply + "more"));
    for (size_t at = 0; at < reply.size(); ++at) {
      for (int value = 0; value < 256; ++value) {
        std::string damaged = reply;
        damaged[at] = static_cast<char>(value);
        try {
          // A changed byte may still give a readable record, so both outcomes pass. Any other
          // exception ends the test as failed.
          read(damaged);
        } catch (const wire::Error&) {
        }
      }
    }
  }
}

TEST(Replies, NeverTrustACount) {
  // The largest count that fits, 4294967295, with hardly any bytes behind it.
  const std::string billions = "\xdd\xff\xff\xff\xff"s;
  for (const std::string& count : {kMillion, billions}) {
    EXPECT_THROW(ReadReply<Res_TeamQuery>(A(2) + kOk + count), wire::Error);
    // One row header follows where a huge number is announced, so reading has to end in an error
    // when the bytes run out.
    EXPECT_THROW(ReadReply<Res_TeamChat>(A(4) + kOk + L(1) + S("m") + count + A(6)), wire::Error);
    // Key 9 is passed over instead of stored, and its count must be checked all the same.
    EXPECT_THROW(ReadReply<Res_Launch>(A(2) + kOk + M(1) + I(9) + count), wire::Error);
  }
  EXPECT_THROW(ReadReply<Res_GroupInfo>(A(4) + kOk + S("g") + "\xdf\xff\xff\xff\xff"s), wire::Error);
  // A text that claims 4294967295 bytes and has three.
  EXPECT_THROW(ReadReply<Res_WeChatQuerySession>(A(2) + kOk + "\xdb\xff\xff\xff\xff"s + "abc"), wire::Error);
  // One million levels deep: a reader that called itself for each level without a limit would run
  // out of stack.
  const std::string nested(1'000'000, '\x91');  // an array in an array in an array ...
  EXPECT_THROW(ReadReply<Res_Launch>(A(2) + kOk + M(1) + I(9) + nested), wire::Error);
}

}  // namespace
}  // namespace backend_test
