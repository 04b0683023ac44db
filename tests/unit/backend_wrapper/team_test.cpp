// The player's team, its board and his mails: answers that come late, never, or are a refusal; and what others sent.
#include <gmock/gmock.h>

#include "game/backend/client/account.h"
#include "game/teams/team_mail_poller.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using namespace HaldorDefine;
using testing::AllOf;
using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

class Teams : public Wrapper {
 protected:
  void SetUp() override {
    Wrapper::SetUp();
    RunTask(Backend().LoadStrategy(false));
    Settle();
  }
  void Found(const char* name) {
    Backend().CreateTeam("q", name, "", 1, 0, "{}");
    Settle();
  }
  // Sorting puts an unclaimed gift above newer chats; without it the board stands from newest to
  // oldest.
  void AskBoard(bool sort = false) {
    Backend().QueryTeamMsg(sort, false);
    Settle();
  }
  // Jump moves the device's clock alone. The server's is stopped at a fixed moment, so it is set
  // to the same time again, or new messages would carry old dates.
  void Pass(int seconds) {
    Jump(std::chrono::seconds(seconds));
    SetServerClock(0);
  }
  // What stands there: chats by their text, gifts as "gift", all else left out.
  std::vector<std::string> Board() {
    std::vector<std::string> lines;
    for (const auto& msg : Backend().GetTeamMsgList()) {
      // A chat he has just said is listed before the server has answered and has no id until then.
      // The dots tell such a line from one that has arrived.
      if (msg.MsgType == TeamMsgType::Chat) lines.push_back(msg.Content + (msg.Id.empty() ? "..." : ""));
      if (msg.MsgType == TeamMsgType::Welfare) lines.push_back("gift");
    }
    return lines;
  }
  // Takes the first of its type in the list as it stands, which is the newest as long as the list
  // runs from new to old. Empty if there is none.
  std::string Newest(TeamMsgType type) {
    for (const auto& msg : Backend().GetTeamMsgList()) {
      if (msg.MsgType == type) return msg.Id;
    }
    return "";
  }
  // Settle watches the persistent tasks only, so a call made straight to HaldorSdk is waited for
  // here, with frames going by to deliver the answer.
  template <class Reply>
  static engine::Pending<Reply> Wait(engine::Pending<Reply> reply) {
    while (reply.Running()) engine::replies::WaitForPost(0.1), NextFrame();
    return reply;
  }
  static std::string LogInFriend() {  // another real player; his user id
    return *Wait(HaldorSdk::UserUidLogin("another", "deviceId")).Value()->serverUserInfo->userId;
  }
  // Frames go by, and what is held back stays so.
  void Frames(int count) {
    for (int i = 0; i < count; ++i) engine::replies::WaitForPost(0.02), NextFrame();
  }
};

TEST_F(Teams, EveryRefusalLeavesHimWhereTheBackendSaysHeIs) {
  struct Case {
    const char* what;
    const char* fault;
    std::function<engine::Task()> call;
    // The name of the team he is in after the call, empty for none.
    const char* team;
    bool told = false;  // a hint says that nothing came of it
  };
  auto& backend = Backend();
  auto found = [&backend](const char* name) {
    return [&backend, name] { return backend.CreateTeam("q", name, "", 1, 0, "{}"); };
  };
  // The rows build on one another, so their order matters. After "lose" the server has founded A
  // while the game knows of no team; founding B then fails to make a B and brings A to light.
  // Codes 1004 and 1005 end with him in no team, and "back" returns him to A for the next row.
  for (const Case& c : {
           Case{"no network", "drop at createTeam", found("A"), "", true},
           Case{"no such name", "refuse 400 at createTeam", found("A"), "", true},
           Case{"has one already", "lose at createTeam", found("A"), "", true},
           Case{"which the next call brings", "", found("B"), "A"},
           Case{"full", "refuse 1006 at joinTeam", [&] { return backend.JoinTeam("1", false); }, "A", true},
           Case{"closed", "refuse 403 at joinTeam", [&] { return backend.JoinTeam("1", false); }, "A", true},
           Case{"already in it", "", [&] { return backend.JoinTeam(backend.TeamId(), false); }, "A"},
           Case{"cannot leave", "fail 503 at leaveTeam", [&] { return backend.LeaveTeam(false); }, "A", true},
           Case{"may not leave", "refuse 403 at leaveTeam", [&] { return backend.LeaveTeam(false); }, "A", true},
           Case{"leads no more", "refuse 403 at editTeam", [&] { return backend.EditTeam("q", "", 1, 0, false); }, "A",
                true},
           Case{"nobody to remove", "", [&] { return backend.KickTeamMember("x", false); }, "A", true},
           Case{"chat", "refuse 1005 at chatInTeam", [&] { return backend.TeamChat("x", false); }, ""},
           Case{"back", "", found("B"), "A"},
           Case{"edit", "refuse 1005 at editTeam", [&] { return backend.EditTeam("q", "", 1, 0, false); }, ""},
           Case{"back", "", found("B"), "A"},
           Case{"flags", "refuse 1004 at queryUserTeamData", [&] { return backend.QueryUserTeamData(false); }, ""},
       }) {
    SCOPED_TRACE(std::string(c.what) + ", " + c.fault);
    // Rows without a fault run against a server that answers normally.
    if (*c.fault) Control(c.fault);
    events.clear();
    c.call();
    Settle();
    EXPECT_EQ(backend.TeamName(), c.team);
    EXPECT_EQ(backend.TeamId().empty(), !*c.team);
    EXPECT_EQ(backend.GetMyTeamData() == nullptr, !*c.team);
    // The flag counts as 0 or 1, so a refusal must give exactly one hint, and a call that turned
    // out well none.
    EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnMainPop), c.told);
  }

  // After a logout, founding a team needs a login first, and that one fails here.
  backend.Logout();
  Control("drop at userUidLogin");
  found("C")();
  Settle();
  EXPECT_THAT(events, Contains(bw_OnMainPop)) << "nobody knows who he is";
}

TEST_F(Teams, WhatNeverArrivedGoesBackToHimAndALostAnswerIsNoLoss) {
  Found("Foxes");
  // Says "hi" under a fault and returns the text handed back to him. One hint is due unless the
  // fault is "lose": there the chat did arrive and just its answer went missing, so there is
  // nothing to hand back.
  auto say = [this](const char* fault) {
    Control(std::string(fault) + " at chatInTeam");
    events.clear();
    Backend().TeamChat("hi", false);
    Settle();
    EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnMainPop), std::string(fault) != "lose") << fault;
    return Backend().TakeUnsaid();
  };
  for (const char* fault : {"drop", "fail 503", "refuse 400"}) EXPECT_EQ(say(fault), "hi") << fault;
  EXPECT_THAT(Board(), IsEmpty());
  EXPECT_EQ(say("lose"), "");
  EXPECT_THAT(Board(), ElementsAre("hi"));
  // An equal text from before is already on the board. It must not pass for proof that this second
  // "hi" arrived.
  EXPECT_EQ(say("drop"), "hi") << "it is not the one that stands there";
}

TEST_F(Teams, ALostAnswerIsMadeGoodByALookAtTheTeam) {
  auto look = [this](const std::string& team) {
    events.clear();
    Backend().QueryTeamInfo(team, false);
    Settle();
  };
  Control("lose at createTeam");
  Found("Foxes");
  ASSERT_EQ(Backend().TeamId(), "");
  // The game never heard the id of the team it founded, so it is read from the server's own state.
  const std::string foxes = std::to_string(Dump()["teams"][0]["id"].get<int>());
  look(foxes);
  EXPECT_EQ(Backend().TeamId(), foxes);
  // The success event comes with the look, not with the call that founded the team, and whoever
  // charges for the team relies on it.
  EXPECT_THAT(events, Contains(bw_OnTeamCreateSuccess)) << "it is to be paid for";

  Backend().QueryTeam(false);
  Settle();
  const std::string other = Backend().GetTeamList().at(0).id.value();
  Control("lose at joinTeam");
  events.clear();
  Backend().JoinTeam(other, false);
  Settle();
  // No look is called for here: after a lost answer JoinTeam asks for the team on its own. The
  // event must be that of joining, or he would pay for a team he did not found.
  EXPECT_EQ(Backend().TeamId(), other) << "it looks by itself";
  EXPECT_THAT(events, AllOf(Contains(bw_OnJoinTeamSuccess), Not(Contains(bw_OnTeamCreateSuccess))));

  Control("lose at leaveTeam");
  Backend().LeaveTeam(false);
  Settle();
  // The server has let him go, but the game still believes him inside until the look shows a team
  // without him.
  ASSERT_EQ(Backend().TeamId(), other);
  look(other);
  EXPECT_EQ(Backend().TeamId(), "");
  EXPECT_TRUE(Backend().GetTempTeamData());
}

TEST_F(Teams, AnOvertakenAnswerUndoesNothing) {
  Found("Foxes");
  // The board is asked for before the chat is sent, but its answer is let go after the chat's.
  // Taking it over blindly could wipe out "hello".
  Control("hold at queryTeamMsg");
  Backend().QueryTeamMsg(false, false);
  PlayUntilHeld();
  Backend().TeamChat("hello", false);
  while (Board() != std::vector<std::string>{"hello"}) Frames(1);
  Control("go");
  Settle();
  EXPECT_THAT(Board(), ElementsAre("hello"));

  // The same race with a gift in place of a chat. The board is complete at three lines, "hello",
  // "hi" and the gift, and the older answer must not take the gift away.
  Control("mate joins");
  Control("mate chats hi");
  Control("hold at queryTeamMsg");
  Backend().QueryTeamMsg(false, false);
  PlayUntilHeld();
  Backend().SendTeamWelfare("TeamGiftLevel1", false);
  while (Board().size() < 3) Frames(1);
  Control("go");
  Settle();
  EXPECT_THAT(Board(), Contains("gift"));

  // The first search finds nobody, but a second one has been asked for since, so its empty result
  // must not be announced.
  Control("hold at searchTeam");
  Backend().SearchTeam("nobody", false);
  PlayUntilHeld();
  Backend().SearchTeam("", false);
  Control("go");
  Settle();
  EXPECT_THAT(events, Not(Contains(bw_OnSearchTeamEmpty)));

  // An answer about the team that arrives after he left must not put him back into it.
  Control("hold at queryTeamInfo");
  Backend().QueryTeamInfo(Backend().TeamId(), false);
  PlayUntilHeld();
  Backend().LeaveTeam(false);
  while (!Backend().TeamId().empty()) Frames(1);
  Control("go");
  Settle();
  EXPECT_EQ(Backend().TeamId(), "");
  EXPECT_EQ(Backend().GetMyTeamData(), nullptr);
}

TEST_F(Teams, GiftsAndTalkAreEachInOrder) {
  Found("Foxes");
  Control("mate joins");
  // A second passes before each deed, so that the three carry different times and their order is
  // certain.
  for (const char* deed : {"mate chats one", "mate sends TeamGiftLevel1", "mate chats two"}) Pass(1), Control(deed);
  AskBoard();
  EXPECT_THAT(Board(), ElementsAre("two", "gift", "one"));
  AskBoard(true);
  EXPECT_THAT(Board(), ElementsAre("gift", "two", "one")) << "it waits for him";
  // Two taps before the first answer has come: the second must do nothing, or the gift would pay
  // twice.
  for (int finger = 0; finger < 2; ++finger) Backend().ClaimTeamWelfare(Newest(TeamMsgType::Welfare), false);
  Settle();
  EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnClaimTeamWelfareOver), 1) << "it pays";
  Backend().TeamChat("three", false);
  // His own chat stands on top at once, unconfirmed and even above the waiting gift.
  EXPECT_THAT(Board(), ElementsAre("three...", "gift", "two", "one"));
  Settle();
  AskBoard(true);
  // Once claimed, the gift loses its place at the top and falls back between the chats by its
  // time.
  EXPECT_THAT(Board(), ElementsAre("three", "two", "gift", "one"));

  // The gift was sent one second before "two", so after this jump it is about 24 hours less 5
  // seconds old. Two seconds later it still stands; after four more it is past 24 hours and goes
  // without a new query. Chats do not expire this way.
  Pass(24 * 3600 - 6);
  Play(2);
  EXPECT_THAT(Board(), Contains("gift"));
  Play(4);
  EXPECT_THAT(Board(), ElementsAre("three", "two", "one"));
}

TEST_F(Teams, AGiftIsSeenOnceItIsKnownWhatItIs) {
  Found("Foxes");
  Control("mate joins");
  Control("mate sends TeamGiftLevel1");
  DieAndStartAgain();
  // What a gift is comes with the launch answer. While that is missing the gift is left out rather
  // than shown wrongly, and the next query makes up for it.
  Control("drop at launch");
  AskBoard();
  EXPECT_THAT(Board(), IsEmpty());
  AskBoard();
  EXPECT_THAT(Board(), ElementsAre("gift"));
  // Two days ahead the gift looks expired and is hidden. It must come back with the right time, so
  // expiry may hide a gift but not forget it.
  for (int days : {2, -2}) {  // the device's clock goes wrong, and is put right
    Jump(std::chrono::days(days));
    Play(2);
    AskBoard();
    EXPECT_EQ(Board().size(), days > 0 ? 0u : 1u);
  }
  std::string id = Newest(TeamMsgType::Welfare);
  // The claim does not reach the server, whose board goes on calling the gift unclaimed. The
  // game's own record has to win over it, even after a chat answer that brought no board.
  Control("drop at receiveWelfare");
  Backend().ClaimTeamWelfare(id, false);
  Settle();
  Control("refuse 200 at chatInTeam");  // an answer without a board
  Backend().TeamChat("hello", false);
  Settle();
  AskBoard();
  EXPECT_TRUE(Backend().GetTeamMsgList().front().HasClaimed);
  EXPECT_FALSE(Backend().ClaimMsg(id));
}

TEST_F(Teams, AGiftPaysOnceThoughHeWasInAnotherTeamMeanwhile) {
  Found("Foxes");
  const std::string foxes = Backend().TeamId();
  Wait(HaldorSdk::TeamJoin(LogInFriend(), foxes));  // a team without real players forgets its board
  Control("mate joins");
  Control("mate sends TeamGiftLevel1");
  AskBoard();
  const std::string gift = Newest(TeamMsgType::Welfare);
  // The server does not learn of the claim, so each return to the team brings the gift back as if
  // it were still to be had.
  Control("drop at receiveWelfare");
  Backend().ClaimTeamWelfare(gift, false);
  Backend().QueryTeam(false);
  Settle();
  const std::string other = Backend().GetTeamList().at(0).id.value();
  for (bool older_store : {false, true}) {
    // Replaces the record of claims by the bare id of the gift, a form that must still be
    // understood.
    if (older_store) engine::store::SetText("Haldor_TeamMsgClaimRecordKey", gift);
    // He goes to the other team and back, so the board of Foxes is loaded anew. The gift is seen
    // again, but ClaimMsg must refuse it.
    for (const std::string& team : {other, foxes}) {
      Backend().JoinTeam(team, false);
      Settle();
      AskBoard();
    }
    EXPECT_EQ(Newest(TeamMsgType::Welfare), gift);
    EXPECT_FALSE(Backend().ClaimMsg(gift));
  }
}

TEST_F(Teams, ALifeIsTakenOnceHoweverTheAnswersCome) {
  Found("Foxes");
  Control("mate joins");
  Backend().RequestTeamHelp(5, false);
  Settle();
  Control("mate gives");
  Backend().QueryEmail(false);
  Settle();
  auto lives = [] { return Backend().GetEmailListByType(EmailType::TeamGiveLife); };
  ASSERT_EQ(lives().size(), 1u);
  EXPECT_NE(lives()[0].TeamGiveLifeData.nickname, "");

  // This query was under way before the life was taken, so its answer may still list the mail. It
  // must not bring the life back.
  Control("hold at queryUserEmail");
  Backend().QueryEmail(false);
  PlayUntilHeld();
  // The first two reports that the mail is done get lost. Until one arrives the mail stays hidden,
  // although each new query may list it again.
  Control("drop times 2 at completeUserEmail");
  Backend().CompleteEmail(lives()[0].Id, "", false);
  EXPECT_THAT(lives(), IsEmpty());
  Control("go");
  // Three restarts show that the unfinished report is kept on the device and sent again; in the
  // end the server has the mail at status 1.
  for (int again = 0; again < 3; ++again) {
    Settle();
    EXPECT_THAT(lives(), IsEmpty());
    DieAndStartAgain();
    Backend().QueryEmail(false);
  }
  Settle();
  EXPECT_EQ(Dump()["mails"][0]["status"], 1);
  EXPECT_THAT(Backend().GetEmailListByType(EmailType::Trash), IsEmpty());
}

TEST_F(Teams, MailsAreAskedForAtTheStartAndThenOnlyInATeam) {
  auto& poller = Orvane_TeamMailPoller::GetInstance();
  poller.Init();
  auto asked_in_minutes = [&](int minutes) {
    const int before = Calls("v2/queryUserEmail");
    // Time goes in steps of half a minute with a Settle after each, so that an answer is in before
    // the poller's next turn.
    for (int half = 0; half < 2 * minutes; ++half) Play(30), Settle();
    return Calls("v2/queryUserEmail") - before;
  };
  EXPECT_EQ(asked_in_minutes(5), 1);
  Found("Foxes");
  // About one query a minute. Four or five are both right, since the poller's turns need not fall
  // together with the start of the count.
  EXPECT_THAT(asked_in_minutes(5), testing::AllOf(testing::Ge(4), testing::Le(5)));
  // The poller is shared by the whole process and would go on asking in later tests.
  poller.Deinit();
}

// Whole, cut off and nonsense: the game starts, and the next answer brings all back.
TEST_F(Teams, DamagedCachesAreReadAsFarAsTheyGo) {
  Found("Foxes");
  Backend().TeamChat("hello", false);
  Backend().QueryRank(false);
  Backend().QueryCycleRank(CycleRankType::Player, false);
  Backend().QueryCycleRank(CycleRankType::Team, false);
  Settle();
  std::map<std::string, std::string> whole;
  // Keeps a sound copy of each cache file, so every kind of damage starts from whole files and not
  // from the damage before.
  for (const auto& file : std::filesystem::directory_iterator(home + "/HaldorCache")) {
    engine::paths::ReadFile(file.path(), &whole[file.path().filename()]);
  }
  EXPECT_GE(whole.size(), 7u);
  const std::function<std::string(std::string)> damages[] = {
      [](std::string text) { return text.substr(0, text.size() / 2); }, [](std::string text) { return "[]"; },
      [](std::string text) { return std::string(text.size(), '\0'); },
      [](std::string text) {  // every value of another kind
        for (char& c : text) c = c == '[' ? '{' : c == ']' ? '}' : c;
        return text;
      },
      [](std::string text) {
        // Valid JSON whose values are of the wrong type or out of range, to get past the parser
        // and reach the code that reads the fields.
        return R"({"Md5":5,"MsgList":[{"Id":"x","MsgType":-1,"SendTimeUnix":9223372036854775807},7,null],
                  "Rank":[{"topData":"{\"CurLevel\":1e99,\"Name\":[]}"},3],"EndTime":"soon","GlobalRankList":["",{},"{"],
                  "GlobalMyData":{"Index":-2147483648,"Data":"{}"},"MasterDataList":[{"Category":99}]})";
      }};
  for (size_t i = 0; i < std::size(damages); ++i) {
    SCOPED_TRACE(i);
    // The game is stopped before the files are written, so it cannot save over them; the start
    // after that meets the damage.
    Die();
    for (const auto& [name, text] : whole) Write("HaldorCache/" + name, damages[i](text));
    DieAndStartAgain();
    for (bool global : {true, false}) {
      // Where a result is dropped, it is enough that the read does not crash. The plain ranks must
      // still hold a row.
      Backend().GetCyclePlayerRank(global);
      Backend().GetCycleTeamRank(global);
      EXPECT_THAT(Backend().GetRank(global ? RankType::Global : RankType::Local), Not(IsEmpty()));
      Backend().GetTeamRank(global ? RankType::Team : RankType::TeamLocal);
    }
    Backend().GetCycleEndTime();
    AskBoard(true);
    EXPECT_THAT(Board(), ElementsAre("hello"));
  }
}

TEST_F(Teams, ProfilesOfOthersAreForeignInput) {
  const std::string id = LogInFriend();
  Wait(HaldorSdk::UserSaveData(
      id, R"({"userData":{"CurLevel":2000,"Name":5,"PortraitId":99,"Star":"many","Coin":1e99,"CRScore":2000000000}})"));
  // The second save adds to the first: the level of 2000 still stands afterwards.
  Wait(HaldorSdk::UserSaveData(id, R"({"userData":{"TeamName":"Зоя 😀","GoldPortrait":"13/45/99999"}})"));
  Backend().QueryRank(true, false);
  Backend().QueryCycleRank(CycleRankType::Player, false);
  Settle();
  const HaldorData& first = Backend().GetRank(RankType::Global).at(0).Data;
  // Fields are judged one by one. A name that is a number or a portrait that does not exist falls
  // back to its default, while the sound level beside it is kept.
  EXPECT_EQ(first.CurLevel, 2000);
  EXPECT_EQ(first.Name, "");
  EXPECT_EQ(first.PortraitId, 0);
  EXPECT_EQ(first.Star, 0);
  EXPECT_EQ(first.TeamName, "Зоя 😀");
  // Month 13 and day 45 make no date, so the empty DateTime comes back.
  EXPECT_EQ(HaldorData::Str2Dt(first.GoldPortrait), DateTime());
  const auto& month = Backend().GetCyclePlayerRank(true).at(0);
  EXPECT_EQ(month.score, 2000000000);
  EXPECT_EQ(month.userData.PortraitId, 0);
}

TEST_F(Teams, TheRankedPlacesAndThePlayerBehindThem) {
  PrefsStore::SetString(cv_Z4K9Name, "Ann");
  PrefsStore::SetInt(cv_Z4K9CurLevel, 1);
  EXPECT_TRUE(Backend().IsRankEmpty(RankType::Global));
  EXPECT_EQ(Backend().GetCycleEndTime(), std::nullopt);
  Backend().QueryRank(true, false);
  Backend().QueryCycleRank(CycleRankType::Player, false);
  Settle();
  const auto& rows = Backend().GetRank(RankType::Global);
  EXPECT_EQ(Backend().GetRankMax(RankType::Global), 100);
  // At level 1 he is not among the 100 places, so his own row is added at the end as number 101.
  ASSERT_EQ(rows.size(), 101u);
  EXPECT_EQ(rows.back().Data.Name, "Ann");
  PrefsStore::SetInt(cv_Z4K9CurLevel, 5000);
  // His new level moves him to the front before the server is asked again. After the next query he
  // holds one of the 100 places, and the extra row is gone.
  EXPECT_TRUE(Backend().GetRank(RankType::Global).front().IsMe);
  Backend().QueryRank(true, false);
  Settle();
  EXPECT_EQ(rows.size(), 100u);

  const int me = Backend().GetCycleRankMeIndex(CycleRankType::Player, true);
  EXPECT_EQ(Backend().GetCyclePlayerRank(true).at(static_cast<size_t>(me)).userData.Name, "Ann");
  EXPECT_EQ(*Backend().GetCycleEndTime(), DateTime::Of(2026, 4, 1, 8));
  EXPECT_FALSE(Backend().GetPlayerMasterData().empty());
}
