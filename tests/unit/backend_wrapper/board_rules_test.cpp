// Lives that the player asks his team for, and what the team's board pays him.
#include "game/teams/team_board/board_rules.h"
#include "game/state/economy.h"
#include "game/state/timed_privilege.h"
#include "game/teams/team_hints.h"
#include "tests/unit/backend_wrapper/wrapper.h"

// Puts the player into a team before each test, since asking for lives and giving them happen on a
// team's board.
class BoardDeeds : public Wrapper {
 protected:
  void SetUp() override {
    Wrapper::SetUp();
    Backend().CreateTeam("q", "Foxes", "", 1, 0, "{}");
    Settle();
  }
  static bool MayAsk() { return BoardRules::SecondsToNextRequest() <= 0; }
  // Fetches the board again and takes the first message of the kind; an empty id means that there
  // is none.
  std::string Newest(HaldorDefine::TeamMsgType type) {
    Backend().QueryTeamMsg(false, false);
    Settle();
    for (const auto& msg : Backend().GetTeamMsgList()) {
      if (msg.MsgType == type) return msg.Id;
    }
    return "";
  }
};

// The wait starts as soon as the request leaves and is taken back if it turns out that it did not
// arrive.
TEST_F(BoardDeeds, FourHoursBeginWithARequestThatArrived) {
  for (const char* fault : {"drop", "refuse 500", "fail 503"}) {
    Control(std::string(fault) + " at applyHelp");
    BoardRules::RequestLives();
    EXPECT_FALSE(MayAsk()) << "it is on its way";
    Settle();
    EXPECT_TRUE(MayAsk()) << fault;
  }
  // Three failures leave one hint, not three.
  EXPECT_EQ(CountTeamHints(), 1);
  // Here the server has got the request and its answer is lost, so the four hours must stand.
  Control("lose at applyHelp");
  BoardRules::RequestLives();
  Settle();
  EXPECT_FALSE(MayAsk()) << "only the answer was lost";
  Jump(std::chrono::hours(4));
  // The earlier request is still on the board. It must not be taken as proof that the new one
  // arrived.
  Control("drop at applyHelp");
  BoardRules::RequestLives();
  Settle();
  EXPECT_TRUE(MayAsk()) << "it is the old one that stands there";
  // Two taps in a row, before the first is answered.
  for (int finger = 0; finger < 2; ++finger) BoardRules::RequestLives();
  Settle();
  EXPECT_EQ(Backend().GetTeamMsgList().front().HelpMax, 5);
  EXPECT_EQ(CountTeamHints(), 0);
  Jump(std::chrono::hours(4) - std::chrono::seconds(5));
  EXPECT_FALSE(MayAsk());
  Jump(std::chrono::seconds(5));
  EXPECT_TRUE(MayAsk());

  // Stored by a clock that was far ahead.
  PrefsStore::SetTime(cv_Z4K9LastRequestLifeTime, TimeUtil::GetLocalNow() + std::chrono::days(3));
  // The stored time lies three days ahead, yet four hours later he may ask again: a wrong clock
  // cannot stretch the wait beyond its normal length.
  EXPECT_FALSE(MayAsk());
  Jump(std::chrono::hours(4));
  EXPECT_TRUE(MayAsk());

  Orvane_GoldPortraitPrivilege::GetInstance().Extend(std::chrono::hours(1));
  BoardRules::RequestLives();
  Settle();
  EXPECT_EQ(Backend().GetTeamMsgList().front().HelpMax, 8) << "he has the pass";
}

TEST_F(BoardDeeds, EachDeedPaysOnce) {
  Control("mate joins");
  Control("mate asks 1");
  const std::string request = Newest(HaldorDefine::TeamMsgType::Help);
  const int coins = ResourceMgr::GetCount(fr_Coin);
  // The coins and the filled request show at once, before Settle has let the server answer. The
  // second tap finds nothing to fill, so one call goes out.
  EXPECT_TRUE(BoardRules::GiveLife(request));
  EXPECT_FALSE(BoardRules::GiveLife(request)) << "a second tap";
  EXPECT_EQ(std::ranges::count(Backend().GetTeamMsgList(), request, &HaldorDefine::TeamMsg::Id), 0) << "it is filled";
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), coins + 5);
  Settle();
  EXPECT_EQ(Calls("v1/givingLifeInTeam"), 1);

  Control("mate sends Passport");
  events.clear();
  const std::string gift = Newest(HaldorDefine::TeamMsgType::Welfare);
  EXPECT_EQ(BoardRules::TakeGift(gift), (Orvane_PropConfig{fr_Coin, 20}));
  EXPECT_EQ(BoardRules::TakeGift(gift).type, fr_None) << "a second tap";
  // The coins are booked, but the event that would tell the counter is held back.
  EXPECT_EQ(std::ranges::count(events, bw_OnAddProp), 0) << "the counter waits for the coins";
  EXPECT_EQ(BoardRules::TakeGift("nothing").type, fr_None);
  // 5 for the life and 20 for the gift; the repeated taps and the unknown id added nothing.
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), coins + 25);
}
