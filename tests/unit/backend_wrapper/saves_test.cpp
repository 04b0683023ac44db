// Who plays, what is saved of him, and points that count once.
#include <gmock/gmock.h>

#include <thread>

#include "game/platform/device_services.h"
#include "game/state/economy.h"
#include "tests/unit/backend_wrapper/wrapper.h"

using namespace HaldorDefine;
using testing::HasSubstr;
using testing::Not;

// A first start, with a login that gets lost.
TEST_F(Wrapper, WhateverIsCalledAtOnceThereIsOnePlayer) {
  Control("drop at userUidLogin");
  Backend().Login(LoginType::Device, false);
  // The quotes and the line break have to survive the way to the backend and back unchanged.
  Backend().SaveData({IntDataField("CurLevel", 1), StringDataField("Name", "An \"odd\"\nname")});
  Backend().LoadStrategy(false);
  Backend().QueryServerTime(false);
  Settle();
  const auto dump = Dump();
  ASSERT_EQ(dump["players"].size(), 1u);
  EXPECT_EQ(dump["players"][0]["profile"], nlohmann::json({{"CurLevel", 1}, {"Name", "An \"odd\"\nname"}}));
  EXPECT_EQ(dump["players"][0]["hash"], Backend().UserIdMD5());
  EXPECT_TRUE(Backend().HasStrategies());
  EXPECT_NE(Backend().StrategyId("TeamGiftLevel2"), "");
  EXPECT_EQ(Backend().StrategyId("none"), "");
  EXPECT_LT(*Backend().GetServerTime() - DateTime::Of(2026, 3, 10, 9), std::chrono::seconds(5));
  // Neither the user id nor the device id may appear in the log in plain text.
  EXPECT_THAT(log, Not(HasSubstr(Backend().UserId())));
  EXPECT_THAT(log, Not(HasSubstr(PlatformMgr::GetDeviceId())));

  // The login outlives the restart, and logging in once more with the same device finds the same
  // player instead of making a second one.
  DieAndStartAgain();
  EXPECT_TRUE(Backend().HasLogin());
  Backend().Login(LoginType::Facebook, false);  // nobody is logged in there
  Backend().Login(LoginType::Device, false);
  Settle();
  EXPECT_EQ(Dump()["players"].size(), 1u);
}

// The name can't be sent while requests are dropped. It has to be kept and to arrive together with
// the level that is saved after the login.
TEST_F(Wrapper, WhoStartsOfflineIsKnownFromTheNextSaveOn) {
  Control("drop times 99");
  Backend().SaveData({StringDataField("Name", "Mila")});
  Settle(1);
  Control("calm");
  Backend().Login(LoginType::Device, false);
  Settle(1);
  Backend().SaveData({IntDataField("CurLevel", 2)});
  Settle();
  EXPECT_EQ(Dump()["players"][0]["profile"], nlohmann::json({{"CurLevel", 2}, {"Name", "Mila"}}));
}

TEST_F(Wrapper, SavesOvertakeNoneAndLeaveTogether) {
  Backend().Login(LoginType::Device, false);
  for (int coins = 1; coins <= 60; ++coins) {
    Backend().SaveData({IntDataField("Coin", coins)});
    // Stars are saved on odd rounds, so the last value is 59 while the coins end at 60. An older
    // save that arrived late would show here.
    if (coins % 2) Backend().SaveData({IntDataField("Star", coins)});
    NextFrame();
  }
  Settle();
  EXPECT_EQ(Dump()["players"][0]["profile"], nlohmann::json({{"Coin", 60}, {"Star", 59}}));
  // The loop asks for 60 + 30 = 90 saves. Fewer than 40 calls means that waiting saves were sent
  // together.
  EXPECT_LT(Calls("v2/userSaveData"), 40);

  PrefsStore::SetInt(cv_Z4K9Coin, 90);
  // Spending asks for the upload by itself; the test calls no SaveData here, and 90 - 20 = 70
  // arrives.
  ResourceMgr::AddResource(fr_Coin, -20, "spin", fq_Wheel);
  Settle();
  EXPECT_EQ(Dump()["players"][0]["profile"]["Coin"], 70) << "what is spent, too";

  // With saving switched off the 0 is not sent, so the backend keeps 70.
  PrefsStore::SetBool(cv_Z4K9DisableSaveData, true);
  Backend().SaveData({IntDataField("Coin", 0)});
  Settle();
  EXPECT_EQ(Dump()["players"][0]["profile"]["Coin"], 70);
}

// Each win raises the counter and asks for the upload, as the level's end does.
TEST_F(Wrapper, PointsCountOnceWhateverHappensToTheUpload) {
  int won = 0;
  // The preference holds the points the backend has not confirmed yet, and each upload passes that
  // sum. The variable won keeps the true total over all faults, to compare with the month.
  auto win = [&](int points) {
    won += points;
    PrefsStore::SetInt(cv_Z4K9CRScore, PrefsStore::GetInt(cv_Z4K9CRScore) + points);
    Backend().SaveDataWithCallback({IntDataField("CRScore", PrefsStore::GetInt(cv_Z4K9CRScore))});
  };
  for (const char* fault : {"lose", "drop", "fail 503", "refuse 403", "refuse 1005", "cut"}) {
    SCOPED_TRACE(fault);
    // The fault is tied to the upload, and it repeats so that retries meet it as well.
    Control(std::string(fault) + " times 9 at userSaveData");
    win(1);
    Settle();
    win(2);
    NextFrame();
    win(1);  // while the others are on their way
    Settle();
    // While the upload fails the points must stay in the preference, or a restart would lose them.
    EXPECT_GT(PrefsStore::GetInt(cv_Z4K9CRScore), 0);
    Control("calm");
    // Before this check the total is 4, 9, 14, 19, 24 and 29 in the six rounds, so the restart
    // falls into the fifth, at 24.
    if (won % 8 == 0) DieAndStartAgain();
    win(1);
    Settle();
    // Each round adds 1 + 2 + 1 + 1 = 5 points. A higher month means an upload was counted twice,
    // a lower one that points were lost.
    EXPECT_EQ(Dump()["players"][0]["month"], won);
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CRScore), 0);
  }
}

// Kills the game after 0 to 9 frames, so that the end falls at different stages of the upload.
// Whether or not the first upload was counted, the one after the restart must bring the month up
// by exactly one.
TEST_F(Wrapper, PointsCountOnceWheneverTheGameIsKilled) {
  // The field says 0 and yet one point is counted: the points come from the preference, not from
  // this value.
  auto upload = [] { Backend().SaveDataWithCallback({IntDataField("CRScore", 0)}); };
  for (int frames = 0; frames < 10; ++frames) {
    SCOPED_TRACE(frames);
    PrefsStore::SetInt(cv_Z4K9CRScore, 1);
    upload();
    for (int frame = 0; frame < frames; ++frame) {
      // Waits only while a request is in flight, so that the next frame has a reply to work on.
      if (engine::replies::InFlight() > 0) engine::replies::WaitForPost(1);
      NextFrame();
    }
    DieAndStartAgain();
    upload();
    Settle();
    EXPECT_EQ(Dump()["players"][0]["month"], frames + 1);
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CRScore), 0);
  }
}

TEST_F(Wrapper, NobodyWaitsForEachRequestThatASilentNetworkSwallows) {
  // Set before the restart, so that the restarted game runs with the short timeout.
  engine::settings::Set("backend.timeoutSeconds", "2");
  DieAndStartAgain();
  Control("hold");
  const double began = engine::Clock::MachineSeconds();
  for (int kind = 0; kind < 4; ++kind) Backend().SaveGroupData(kind, {IntDataField("CupCnt", 1)});
  Backend().SaveData({IntDataField("CurLevel", 1)});
  Backend().TeamChat("hello", false);
  Settle();
  // Four group saves, one save and one chat line make six requests. One after the other they would
  // take 12 seconds.
  EXPECT_LT(engine::Clock::MachineSeconds() - began, 7) << "not two seconds for each of six";
  Control("go");
  // Gives what was held a moment to come through; the late level 1 must not replace the level 2
  // saved next.
  std::this_thread::sleep_for(std::chrono::milliseconds(300));
  Backend().SaveData({IntDataField("CurLevel", 2)});
  Settle();
  EXPECT_EQ(Dump()["players"][0]["profile"]["CurLevel"], 2);
}

TEST_F(Wrapper, PointsOfAnEventThatIsOverAreNotSent) {
  Control("drop times 9 at userSaveData");
  PrefsStore::SetInt(cv_Z4K9CRScore, 3);
  Backend().SaveDataWithCallback({IntDataField("CRScore", 3)});
  Settle();
  Control("calm");
  // The three points that failed belong to the event that is over. Without this call they could be
  // added to the next five, and the month would be 8.
  Backend().DropPoints("CRScore");
  PrefsStore::SetInt(cv_Z4K9CRScore, 5);
  Backend().SaveDataWithCallback({IntDataField("CRScore", 5)});
  Settle();
  EXPECT_EQ(Dump()["players"][0]["month"], 5);
}

TEST_F(Wrapper, TheGameGoesByTheBackendsClockWhenTheDateIsWrong) {
  const DateTime date = TimeUtil::GetUtcNow();
  // The offsets are days, and the last one, 0, checks that a correction is also taken back.
  for (int ahead : {1, 400, 0}) {
    // A day has 86,400,000 milliseconds. The LL matters, because 400 days are 34,560,000,000 and
    // do not fit into 32 bits.
    SetServerClock(ahead * 86'400'000LL);
    Backend().QueryServerTime(false);
    Settle(0);
    EXPECT_EQ(TimeUtil::GetUtcNow(), date + std::chrono::days(ahead));
  }
}

TEST_F(Wrapper, AnAnswerThatSleptWithTheDeviceTellsNoTime) {
  Control("hold");
  Backend().QueryServerTime(false);
  PlayUntilHeld();
  // The answer was given before these eight hours, so its time is eight hours old when it arrives.
  // Taking it would set the game back.
  Jump(std::chrono::hours(8));
  const DateTime morning = TimeUtil::GetUtcNow();
  Control("go");
  Settle(0);
  EXPECT_EQ(TimeUtil::GetUtcNow(), morning);
  EXPECT_FALSE(Backend().GetServerTime()) << "home asks again";
}

TEST_F(Wrapper, ABackendOfOnesOwnHasTheTimeFromTheGame) {
  const DateTime now = TimeUtil::GetUtcNow();
  // The server is a whole day ahead, which would fail the check of an ordinary backend. With the
  // own backend the time is valid and the game's clock stays as it was.
  SetServerClock(86'400'000);
  engine::settings::Set("backend.own", "true");
  bool right = false;
  Backend().QueryServerTime(false);
  RunTask(Backend().ValidateTime(false, [&](bool valid) { right = valid; }));
  Settle(0);
  engine::settings::Set("backend.own", "false");
  EXPECT_TRUE(right);
  EXPECT_EQ(TimeUtil::GetUtcNow(), now);
}

// The limits are not symmetrical: 300,000 ms ahead is still valid, but 300,000 ms behind is not,
// there the last valid value is 299,999. No answer and a refusal both count as not valid.
TEST_F(Wrapper, TheClockMayBeFiveMinutesOff) {
  struct {
    int64_t server_ahead_ms;
    const char* fault;
    bool valid;
  } cases[] = {{0, "", true},         {300'000, "", true},        {300'001, "", false},    {-299'999, "", true},
               {-300'000, "", false}, {0, "drop times 9", false}, {0, "refuse 403", false}};
  for (const auto& c : cases) {
    SCOPED_TRACE(std::to_string(c.server_ahead_ms) + c.fault);
    SetServerClock(c.server_ahead_ms);
    if (*c.fault) Control(c.fault);
    // A list rather than a flag, so that a second call of the callback would fail the test as
    // well.
    std::vector<bool> answers;
    RunTask(Backend().ValidateTime(false, [&](bool valid) { answers.push_back(valid); }));
    Settle(0);
    EXPECT_EQ(answers, std::vector{c.valid});
    Control("calm");
  }
  bool told = false;
  RunTask(Backend().ValidateTime(false, [&](bool) { told = true; }));
  // Stopping the tasks removes the one that asked, and its callback must not run afterwards, since
  // what it refers to may be gone.
  StateTaskHost::GetInstance().StopAllTasks();
  Settle();
  EXPECT_FALSE(told) << "who asked is gone";

  Control("drop times 9");
  PrefsStore::SetBool(cv_Z4K9DisableValidTime, true);
  // The requests are dropped, so only the switch can make this valid.
  RunTask(Backend().ValidateTime(false, [&](bool valid) { told = valid; }));
  Settle();
  EXPECT_TRUE(told) << "a tester has switched it off";
}
