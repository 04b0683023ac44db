// The weekend's packs for players in a team, and what the team is owed.
#include "game/platform/orders.h"
#include "game/state/online_params.h"
#include "game/teams/team_gift/team_gift_mgr.h"
#include "tests/unit/backend_wrapper/wrapper.h"

class TeamGift : public Wrapper {
 protected:
  void SetUp() override {
    Wrapper::SetUp();
    // The player stands at exactly the level the config asks for. A team is founded as well, since
    // a pack's gift needs a board to go to.
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"team_gift": {"lv": 30}})", true);
    PrefsStore::SetInt(cv_Z4K9CurLevel, 30);
    Gift().Start();
    Backend().CreateTeam("q", "Foxes", "", 1, 0, "{}");
    Settle();
  }
  static Orvane_TeamGiftMgr& Gift() { return Orvane_TeamGiftMgr::GetInstance(); }
  void SetNow(DateTime now) { engine::TheClock().SetUtcTicks(now.ticks); }
  // A second is ten frames of 0.1 s, each followed by CheckExpire and by Settle, so that requests
  // made on the way also end. Settle adds frames of its own, so a little more than the asked time
  // passes.
  void Wait(int seconds) {
    for (int i = 0; i < seconds * 10; ++i) NextFrame(0.1), Gift().CheckExpire(), Settle();
  }
  int GiftsSent() { return Calls("v1/sendTeamWelfareMsg"); }
  int GiftsOnBoard() {
    Backend().QueryTeamMsg(false, false);
    Settle();
    return static_cast<int>(std::ranges::count_if(Backend().GetTeamMsgList(), [](const HaldorDefine::TeamMsg& msg) {
      return msg.IsMe && msg.MsgType == HaldorDefine::TeamMsgType::Welfare;
    }));
  }
};

TEST_F(TeamGift, RunsFromFridayToMondayAndSellsEachPackOnce) {
  // The window runs from Friday 8:00 to Monday 8:00, the end not included: 13 March 2026 is a
  // Friday, and at 7:59:59 on the 16th it is still open.
  const struct {
    DateTime now;
    int level;
    bool opens;
  } cases[] = {{DateTime::Of(2026, 3, 13, 7, 59, 59), 30, false}, {DateTime::Of(2026, 3, 13, 8), 29, false},
               {DateTime::Of(2026, 3, 13, 8), 30, true},          {DateTime::Of(2026, 3, 15, 12), 30, true},
               {DateTime::Of(2026, 3, 16, 7, 59, 59), 30, true},  {DateTime::Of(2026, 3, 16, 8), 30, false}};
  for (const auto& c : cases) {
    PrefsStore::SetInt(cv_Z4K9TeamGiftActivityState, 0);
    // A leftover count of 1 shows whether opening clears the counts: it becomes 0 where the gift
    // opens and stays where it does not.
    PrefsStore::SetInt(cv_Z4K9TeamGift2BuyCount, 1);
    PrefsStore::SetInt(cv_Z4K9CurLevel, c.level);
    SetNow(c.now);
    Gift().TryStartTeamGift();
    EXPECT_EQ(Gift().IsTeamGiftOpen(), c.opens) << c.now.ticks;
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9TeamGift2BuyCount), c.opens ? 0 : 1);
  }
  SetNow(DateTime::Of(2026, 3, 15));
  Gift().TryStartTeamGift();
  for (const char* product : {"TeamGift1", "TeamGift2", "TeamGift3"}) {
    EXPECT_FALSE(Gift().IsAllTeamGiftBought());
    PlatformMgr::Deliver({product, product, "", "TeamGift"});
  }
  EXPECT_TRUE(Gift().IsAllTeamGiftBought());
  SetNow(DateTime::Of(2026, 3, 16, 8));
  EXPECT_TRUE(Gift().IsTeamGiftEnded());
  Gift().CheckExpire();
  EXPECT_FALSE(Gift().IsTeamGiftOpen());
}

TEST_F(TeamGift, TheTeamGetsItsGiftOnceHoweverTheAnswersGo) {
  for (const char* fault : {"lose", "drop", "refuse 500", "fail 503"}) {
    SCOPED_TRACE(fault);
    Control(std::string(fault) + " at sendTeamWelfare");
    PlatformMgr::Deliver({fault, "TeamGift1", "", "TeamGift"});
    Wait(130);
    EXPECT_EQ(GiftsOnBoard(), 1);
    const int sent = GiftsSent();
    Wait(130);
    EXPECT_EQ(GiftsSent(), sent) << "it is owed no more";
    // A gift stays on the board for 24 hours; once it is gone, the next fault can again expect
    // exactly one. The server's clock stands still, so it has to be set after the jump.
    Jump(std::chrono::hours(25));
    SetServerClock(0);
    Play(2);  // it is over, and vanishes
  }
}

TEST_F(TeamGift, NothingIsSentAgainBeforeTheBoardWasRead) {
  // The gift arrives but its answer is lost, so the sender cannot know. While the board cannot be
  // read either, he has to wait instead of sending a second one.
  Control("lose at sendTeamWelfare");
  PlatformMgr::Deliver({"lost", "TeamGift1", "", "TeamGift"});
  Wait(30);
  Control("drop at queryTeamMsg");
  Wait(130);
  EXPECT_EQ(GiftsSent(), 1);
  EXPECT_EQ(GiftsOnBoard(), 1);
}

TEST_F(TeamGift, WhoHasLeftHisTeamOwesItNothing) {
  Backend().LeaveTeam(false);
  Settle();
  PlatformMgr::Deliver({"late", "TeamGift3", "", "TeamGift"});
  // The pack still counts as bought, but a team founded later does not inherit the gift.
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9TeamGift3BuyCount), 1);
  Wait(70);
  Backend().CreateTeam("q", "Hares", "", 1, 0, "{}");
  Settle();
  Wait(70);
  EXPECT_EQ(GiftsSent(), 0);
}
