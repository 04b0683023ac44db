// The game's client asks our server, every operation once. They share no code: where they understand each other, both
// are as the wire was described.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "engine/data/digest.h"
#include "game/backend/client/groups.h"
#include "game/backend/client/haldor_sdk.h"
#include "game/backend/client/launch.h"
#include "game/backend/client/sdk_config.h"
#include "game/backend/client/team_board.h"
#include "game/backend/client/team_events.h"
#include "game/backend/client/teams.h"
#include "outside/server/backend.h"
#include "outside/server/service.h"
#include "tests/unit/server/program.h"

namespace {

constexpr int64_t kSaturday = 1773478800000;  // 2026-03-14 09:00:00 UTC: a battle runs

// Runs the real server inside the test's process and lets the real client talk to it over the
// loopback address. Each test gets a new folder, a new backend and two players who are already
// logged in.
class JointTest : public testing::Test {
 protected:
  JointTest() {
    // The script sets the server's clock to kSaturday. Accounts expects exactly this value back,
    // and the checks of battles and treasures depend on the day of the week.
    backend_ = std::make_unique<server::Backend>(folder_.Path(), server::Rules(), server::Script{1, kSaturday});
    service_ = std::make_unique<server::Service>(*backend_);
    auto config = std::make_shared<SdkConfig>();
    config->hostName = "127.0.0.1";
    // Port and key are asked of the running server, so backend and service have to exist before
    // the settings are filled in.
    config->port = service_->Port();
    config->scramblingKey = backend_->ScramblingKey();
    config->projectId = "Quorynth";
    config->version = "1.0";
    config->country = config->language = "en";
    config->userCategory = "A";
    HaldorSdk::SetLogStatus(false);
    // Has to come before the logins, which already go through the client. It is repeated for each
    // test, since the service is a new one.
    HaldorSdk::Init(config);
    ann_ = Login("ann");
    bob_ = Login("bob");
  }

  // Turns a pending reply into its record and checks the code. Replies are handed over on this
  // thread by Deliver, so a loop without it would not end. When no record came, the test is marked
  // as failed and an empty record is returned.
  template <class Reply>
  static Reply Wait(engine::Pending<Reply> pending, int code = 200) {
    while (pending.Running()) {
      engine::replies::WaitForPost(0.1);
      engine::replies::Deliver();
    }
    Reply* reply = pending.Value();
    EXPECT_TRUE(reply) << "the reply was not understood";
    if (!reply) return {};
    EXPECT_EQ(reply->code, code);
    return *reply;
  }
  // Logs in with the name as device id and saves a first state. Later tests rely on it: the name
  // appears as the sender on the team's board, and level 5 just meets the level that the edited
  // team asks for.
  static std::string Login(const char* name) {
    std::string id = *Wait(HaldorSdk::UserUidLogin(name, "deviceId")).serverUserInfo->userId;
    Wait(HaldorSdk::UserSaveData(id, "{\"userData\":{\"Name\":\"" + std::string(name) + "\",\"CurLevel\":5}}"));
    return id;
  }
  // Players know each other by the MD5 of their id. The member dictionaries are keyed by it, and
  // the calls about admins and kicking take it in place of the id itself.
  static std::string Hash(const std::string& user) { return engine::Md5Hex(user); }

  // The order matters at the end: members are destroyed from the last to the first, so the service
  // goes before the backend it refers to, and the backend before the folder it writes to.
  Folder folder_;
  std::unique_ptr<server::Backend> backend_;
  std::unique_ptr<server::Service> service_;
  std::string ann_, bob_;
};

TEST_F(JointTest, Accounts) {
  Wait(HaldorSdk::UserUidRegister());
  EXPECT_EQ(*Wait(HaldorSdk::UserLogin(ann_)).serverUserInfo->userId, ann_);
  EXPECT_EQ(Wait(HaldorSdk::QueryServerTime()).curServerTime, kSaturday);
  Wait(HaldorSdk::UserUidBind(ann_, "facebook", "f1"));
  // The account f1 already belongs to Ann. Bob gets the code 100 and the id of the owner, so the
  // client learns whose account it is.
  EXPECT_EQ(*Wait(HaldorSdk::UserUidBind(bob_, "facebook", "f1"), 100).serverUserInfo->userId, ann_);
  // Overriding replaces the whole state: the name and level saved at login are gone from the
  // answer below.
  Wait(HaldorSdk::UserOverrideData(ann_, R"({"userData":{"Star":1}})"));
  EXPECT_EQ(*Wait(HaldorSdk::QueryUserData(ann_)).serverUserInfo->data, R"({"userData":{"Star":1}})");
  EXPECT_FALSE(Wait(HaldorSdk::QueryVersionUpdateInfo(ann_)).isUpdate);
  EXPECT_TRUE(Wait(HaldorSdk::QueryWeChatOpenId("code")).openId);
  std::string files = folder_.Path() + "/";
  // The temporary stream is closed at the end of this statement, so the text is on disk before the
  // upload reads it. It has 15 bytes, the size that the downloaded copy must have.
  std::ofstream(files + "save.zip") << "all that I have";
  EXPECT_EQ(*Wait(HaldorSdk::UploadArchive(ann_, files, "save.zip", "u1")).uploadCode, "u1");
  EXPECT_EQ(*Wait(HaldorSdk::DownloadArchive(ann_, files, "back.zip")).uploadCode, "u1");
  EXPECT_EQ(std::filesystem::file_size(files + "back.zip"), 15u);
  Wait(HaldorSdk::DeleteUser(bob_));
  // The id of a deleted user is answered with 403, still as a proper record.
  Wait(HaldorSdk::UserLogin(bob_), 403);
}

TEST_F(JointTest, RanksAndLaunch) {
  // The digests are left empty, so the client names no config that it already has, and three come
  // back, as from QueryConfigInfo below.
  Res_Launch launch = Wait(HaldorSdk::Launch(ann_, LaunchParams{{1, 2, 3, 4, 5, 6, 7, 8}, {1, 2, 4, 5}, {}}));
  EXPECT_EQ(launch.serverTime, kSaturday);
  EXPECT_EQ(launch.userStrategyList->size(), 4u);
  EXPECT_EQ(launch.topInfoDictionary->Find(1)->size(), 100u);
  EXPECT_EQ(launch.configInfoList->size(), 3u);
  EXPECT_EQ(launch.seniorGroupInfoList->size(), 1u);
  EXPECT_EQ(Wait(HaldorSdk::QueryConfigInfo(ann_, {})).configInfoList.size(), 3u);

  Res_TopInfo top = Wait(HaldorSdk::QueryTopInfo(ann_, {1, 4}));
  // Category 4 is found in the dictionary of teams, while the launch above has category 1 in its
  // general one.
  EXPECT_EQ(top.teamTopInfoDictionary.Find(4)->size(), 40u);
  EXPECT_EQ(top.curServerTime, kSaturday);
  for (int category : {1, 2}) {
    CycleTopInfo cycle = Wait(HaldorSdk::QueryCycleTopInfo(ann_, category)).cycleTopInfo;
    EXPECT_EQ(cycle.category, category);
    EXPECT_FALSE(cycle.globalCycleTopList.empty());
    EXPECT_FALSE(cycle.regionCycleTopList.empty());
    EXPECT_TRUE(cycle.regionMyCycleTopInfo);
    EXPECT_EQ(cycle.masterCycleTopList.size(), 3u);
  }
  EXPECT_EQ(Wait(HaldorSdk::QueryFameInfo()).fameInfosList.at(0).fameMemberInfoList.size(), 3u);
}

TEST_F(JointTest, Groups) {
  int64_t end = kSaturday + server::kDay;
  Res_GroupInfo group = Wait(HaldorSdk::GroupJoin(JoinGroupParams{ann_, kSaturday, end, "{}", 2, 0}));
  EXPECT_TRUE(group.memberInfoDict->Find(Hash(ann_)));
  Wait(HaldorSdk::GroupSaveData(ann_, group.groupId, R"({"SkyRaceCnt":3})", 2));
  // The first star follows the pointer that Find returns, the second opens the optional text
  // behind it. The text has to be the one just saved.
  EXPECT_EQ(**Wait(HaldorSdk::GroupQuery(group.groupId, 2)).memberInfoDict->Find(Hash(ann_)), R"({"SkyRaceCnt":3})");
  // Asks with the same times, category and last number as the join, and must be led to the same
  // group.
  EXPECT_EQ(Wait(HaldorSdk::GroupQueryByCode(QueryGroupByCodeParams{ann_, kSaturday, end, 2, 0})).groupId,
            group.groupId);

  Res_SeniorGroup senior = Wait(HaldorSdk::SeniorGroupJoin(1, ann_, "{}"));
  EXPECT_EQ(senior.seniorGroupTop->memberInfoDict.size(), senior.seniorGroup->memberInfoDict.size());
  Wait(HaldorSdk::SeniorGroupQuery(ann_, senior.seniorGroup->id, 1));
  Wait(HaldorSdk::SeniorGroupSaveData(ann_, senior.seniorGroup->id, "{}", 1));
  EXPECT_EQ(Wait(HaldorSdk::SeniorGroupAward(ann_, senior.seniorGroup->id, 1)).awardInfoDict.size(), 2u);
}

TEST_F(JointTest, Teams) {
  // Without a team this query ends with 1004; after the creation below the same call succeeds.
  Wait(HaldorSdk::QueryUserTeamData(ann_), 1004);
  EXPECT_FALSE(Wait(HaldorSdk::TeamQuery(ann_)).teamBaseInfoList.empty());
  Team team = Wait(HaldorSdk::TeamCreate(ann_, CreateTeamParams{"fox", "Foxes", "Hi", 1, 0, ""})).team;
  // Who is in a team cannot found another one: the code is 1005, and the record carries the team
  // he already has.
  EXPECT_EQ(Wait(HaldorSdk::TeamCreate(ann_, CreateTeamParams{"", "Again", "", 1, 0, ""}), 1005).team.id, team.id);
  // The order is logo, description, level, status, so 5 is the level to join and 1 the status.
  // Bob, at level 5, can just get in.
  Wait(HaldorSdk::TeamEdit(ann_, EditTeamParams{"owl", "Hello", 5, 1}));
  EXPECT_EQ(Wait(HaldorSdk::TeamJoin(bob_, team.id)).team.minJoinLevel, 5);
  // A second join is answered with 1007 and again with the team, so a repeated request does no
  // harm to what the client knows.
  EXPECT_EQ(Wait(HaldorSdk::TeamJoin(bob_, team.id), 1007).team.id, team.id);
  // The search ignores case, and the logo in its result shows that the edit has reached it.
  EXPECT_EQ(*Wait(HaldorSdk::TeamSearch("foxes")).teamBaseInfoList.at(0).logo, "owl");
  EXPECT_EQ(Wait(HaldorSdk::TeamAddAdmin(ann_, Hash(bob_))).adminList->size(), 1u);
  Team info = Wait(HaldorSdk::TeamQueryInfo(team.id)).team;
  EXPECT_EQ(info.adminList->size(), 1u);
  EXPECT_EQ(info.memberDictionary->size(), 2u);
  Wait(HaldorSdk::TeamRemoveAdmin(ann_, Hash(bob_)));

  EXPECT_TRUE(Wait(HaldorSdk::QueryUserTeamData(ann_)).userTeamData.isBattleOpen);
  Res_TeamBattleInfo battle = Wait(HaldorSdk::QueryTeamBattleInfo(ann_));
  EXPECT_EQ(battle.teamMemberList->size(), 2u);
  // The running battle can also be asked for by its id, and must then have the same end.
  EXPECT_EQ(Wait(HaldorSdk::QueryHistoryTeamBattleInfo(battle.battleId, ann_)).endTime, battle.endTime);
  EXPECT_FALSE(Wait(HaldorSdk::QueryTeamTreasureInfo(ann_)).treasureId) << "none runs on a Saturday";
  // A treasure's id is the start of its week in milliseconds, written as text. This one is over on
  // Saturday but can still be read and completed.
  std::string last = std::to_string(server::StartOfWeek(kSaturday));
  EXPECT_EQ(Wait(HaldorSdk::QueryHistoryTeamTreasureInfo(last, ann_)).treasureId, last);
  Wait(HaldorSdk::CompleteTeamTreasure(last, ann_));

  // Bob is removed first, so Ann leaves as the last member.
  Wait(HaldorSdk::TeamKickMember(ann_, Hash(bob_)));
  Wait(HaldorSdk::TeamLeave(ann_));
}

TEST_F(JointTest, BoardAndMail) {
  Team team = Wait(HaldorSdk::TeamCreate(ann_, CreateTeamParams{"fox", "Foxes", "Hi", 1, 0, ""})).team;
  Wait(HaldorSdk::TeamJoin(bob_, team.id));
  Res_TeamChat chat = Wait(HaldorSdk::TeamChat(ann_, "Hi", "{}"));
  EXPECT_EQ(chat.teamMsgList.back().senderNickname, "ann");
  // The client sends the digest of the board it has. If it is still the current one, no update
  // comes; an empty digest brings the whole board.
  EXPECT_FALSE(Wait(HaldorSdk::TeamQueryMsg(ann_, chat.md5)).isUpdate);
  EXPECT_TRUE(Wait(HaldorSdk::TeamQueryMsg(ann_, "")).isUpdate);
  std::string request = *Wait(HaldorSdk::TeamApplyHelps(ann_, 5, "{}")).teamMsgList.back().id;
  Wait(HaldorSdk::TeamGivingLife(bob_, request));

  Res_EmailQuery mails = Wait(HaldorSdk::EmailQuery(ann_));
  ASSERT_EQ(mails.userEmailsList->size(), 1u);
  std::string mail = *mails.userEmailsList->front().id;
  Wait(HaldorSdk::EmailRead(ann_, mail));
  Wait(HaldorSdk::EmailMultiComplete(ann_, {mail}, ""));
  // Completing the mail a second time still gives 200, so a repeated request is accepted.
  Wait(HaldorSdk::EmailComplete(ann_, mail, ""));
  // With no mail left the list is absent, not empty.
  EXPECT_FALSE(Wait(HaldorSdk::EmailQuery(ann_)).userEmailsList);

  // The gift needs the id of a strategy, which category 4 of the launch delivers.
  Res_Launch launch = Wait(HaldorSdk::Launch(ann_, LaunchParams{{4}, {}, {}}));
  std::string gift =
      *Wait(HaldorSdk::TeamSendWelfareMsg(ann_, launch.userStrategyList->front().id, "{}")).teamMsgList.back().id;
  Wait(HaldorSdk::TeamReceiveWelfareMsg(bob_, gift));
}

}  // namespace
