// Offers that the publisher puts into the game.
#include <gmock/gmock.h>

#include "game/platform/ads_wrapper.h"
#include "game/platform/platform_mgr.h"
#include "game/platform/video_entries.h"
#include "game/shop/gift_packages.h"
#include "game/state/user_ad_data.h"
#include "tests/unit/state/world.h"

using testing::ElementsAre;

namespace {

class Items : public World {};

TEST_F(Items, ComeAndGoByTheGamesClock) {
  constexpr int64_t kDay = 86400;
  publisher::Open(home + "/publisher.state");
  // The bank waits for StartCountdown, the choice runs at once, and once has neither a countdown
  // nor a time to come again.
  ASSERT_TRUE(publisher::Read(R"({"items": {
    "bank": {"infos": {"UI": "piggy"}, "countdown": 86400, "again": 259200, "pops": true},
    "choice": {"countdown": 86400, "runsAtOnce": true, "again": 604800,
               "parts": [{"goods": {"magnet": "3", "coin": 200}, "price": "4.99"}, {}]},
    "once": {}}})"));
  EXPECT_FALSE(publisher::Read("{\"items\": 7}"));
  int64_t now = 20000 * kDay;
  publisher::SetTime(now);

  publisher::Keep("bank", "70");
  EXPECT_EQ(publisher::FindItem("bank")->extra, "70");
  // Being on offer is not yet running: without runsAtOnce no time is left until StartCountdown.
  EXPECT_EQ(publisher::SecondsLeft("bank"), 0);
  publisher::StartCountdown("bank");
  ASSERT_TRUE(publisher::FindItem("choice"));
  // Half of the day is used up before the restart, so both must have 43200 seconds left. That
  // holds only if the start of a run is kept in the file.
  publisher::SetTime(now += kDay / 2);
  publisher::Open(home + "/publisher.state");  // a restart
  EXPECT_EQ(publisher::SecondsLeft("bank"), kDay / 2);
  EXPECT_EQ(publisher::SecondsLeft("choice"), kDay / 2);
  // A part is named by its item and its index. The amount 200 was written as a number and is read
  // as the text "200".
  EXPECT_EQ(publisher::FindItem("choice/0")->goods,
            (decltype(publisher::Item::goods){{"magnet", "3"}, {"coin", "200"}}));
  EXPECT_EQ(publisher::FindItem("choice/2"), nullptr);
  EXPECT_EQ(publisher::PopItems().size(), 1u);

  // The bank is closed at day 20000.5. One day later it is still away, and after two more its
  // 259200 seconds have passed and it is back, without the extra of its earlier run.
  publisher::Close("bank");
  publisher::Close("once");
  publisher::SetTime(now += kDay);
  EXPECT_EQ(publisher::FindItem("bank"), nullptr);
  EXPECT_EQ(publisher::FindItem("choice"), nullptr);
  publisher::SetTime(now += 2 * kDay);
  EXPECT_EQ(publisher::FindItem("bank")->extra, "");
  publisher::SetTime(now += 5 * kDay);
  // The choice has its whole day again at day 20008.5, so a new run counts from when it is noticed
  // and not from when it was due.
  EXPECT_EQ(publisher::SecondsLeft("choice"), kDay);
  // Without "again" a closed item stays away.
  EXPECT_EQ(publisher::FindItem("once"), nullptr);

  // The bank is closed while the clock is 30 days ahead. When the clock is back, the wait is three
  // days from there, so it is found on day 3 and not on day 33.
  publisher::SetTime(now + 30 * kDay);
  publisher::Close("bank");
  for (int day = 0; day <= 3; ++day) {  // the date was wrong, and each day has its own run
    publisher::SetTime(now + day * kDay);
    publisher::Open(home + "/publisher.state");
    EXPECT_EQ(publisher::FindItem("bank") != nullptr, day == 3) << day;
  }

  // Closed items are open again, and the second look after Open shows that the file has forgotten
  // them too.
  publisher::Forget();
  EXPECT_TRUE(publisher::FindItem("once"));
  publisher::Open(home + "/publisher.state");
  EXPECT_TRUE(publisher::FindItem("once"));
}

TEST_F(Items, SomeAreOnlyForWhoHasComeSoFar) {
  publisher::Open(home + "/publisher.state");
  ASSERT_TRUE(publisher::Read(R"({"items": {"later": {"fromLevel": 6}}})"));
  for (int level : {5, 6}) {
    // Level 5 is below fromLevel and level 6 just reaches it.
    PlatformMgr::SetTa([&](PlatformMgr::Props& values) { values["current_level"] = level; });
    EXPECT_EQ(publisher::FindItem("later") != nullptr, level == 6);
  }
  // Neither the items nor the level are told again after this, so both must come from the file.
  publisher::Open(home + "/publisher.state");  // a restart
  EXPECT_TRUE(publisher::FindItem("later"));
}

TEST_F(Items, SomeAreShownInOneLevelAndNotInTheNext) {
  publisher::Open(home + "/publisher.state");
  ASSERT_TRUE(publisher::Read(R"({"items": {"video": {"oneLevel": true, "again": 1800}}})"));
  // Starting a level is what decides whether the item is there, so each step that asks about the
  // next level goes through here.
  auto in_next_level = [] {
    publisher::Tell("onLvStart");
    return publisher::FindItem("video") != nullptr;
  };
  constexpr int64_t kSeen = 1'000'000;
  publisher::SetTime(kSeen);
  ASSERT_TRUE(in_next_level());
  // Being shown starts the wait of 1800 seconds, but the item stays until the level is over. At
  // 600 seconds the next level has none, at 1800 it has one again.
  publisher::Tell("ActionShow", {{"node", "video"}});
  publisher::SetTime(kSeen + 600);
  EXPECT_TRUE(publisher::FindItem("video")) << "he thinks about it";
  publisher::Open(home + "/publisher.state");  // a restart
  EXPECT_FALSE(in_next_level());
  publisher::SetTime(kSeen + 1800);
  EXPECT_TRUE(in_next_level());
}

// Managers ask for their offers before the first frame with news.
TEST_F(Items, KnowTheTimeFromTheStart) {
  publisher::Open(home + "/publisher.state");
  ASSERT_TRUE(publisher::Read(R"({"items": {"sale": {"countdown": 60, "runsAtOnce": true}, "gone": {}}})"));
  PlatformMgr::InitPlatform();
  ASSERT_TRUE(publisher::FindItem("sale"));
  publisher::Close("gone");

  Jump(std::chrono::seconds(20));
  publisher::Open(home + "/publisher.state");
  // The publisher's time is wiped, so InitPlatform has to set it anew from the game's clock. Of 60
  // seconds 20 have passed, and 40 are left.
  publisher::SetTime(0);
  PlatformMgr::InitPlatform();
  EXPECT_EQ(publisher::SecondsLeft("sale"), 40);
  EXPECT_FALSE(publisher::FindItem("gone"));
}

TEST_F(Items, CoinsOfTheVideoLadder) {
  bool found = true;
  EXPECT_THAT(PlatformMgr::GetLadderCoins(&found), ElementsAre(0, 0, 0, 0, 0));
  EXPECT_FALSE(found);
  // "x" is no number and coin4 is missing: both count as 0 and leave the other steps in their
  // places. found tells only whether the item is there.
  ASSERT_TRUE(publisher::Read(
      R"({"items": {"ps_v_ladderCoin": {"infos": {"coin1": "10", "coin2": "20", "coin3": "x", "coin5": "50"}}}})"));
  EXPECT_THAT(PlatformMgr::GetLadderCoins(&found), ElementsAre(10, 20, 0, 0, 50));
  EXPECT_TRUE(found);
}

TEST_F(Items, AVideoByItsPagePaysForNoPlace) {
  publisher::Answer("AdIsVideo", "v_getLife", "1");
  publisher::Answer("AdVideoShow", "v_getLife", "1");
  EXPECT_TRUE(AdsWrapper::HasVideo("v_getLife"));
  EXPECT_FALSE(AdsWrapper::HasVideo("v_boxRetry"));

  PlatformMgr::HearNews();
  // This video is expected for a place, and its end counts as one use of add_life. The one played
  // by its page below also tells that it is over, which makes two events, but the use count stays
  // 1.
  PlatformMgr::ExpectVideo(bpj_add_life);
  PlatformMgr::OnVideoEnd(true);
  AdsWrapper::PlayVideo("v_getLife");
  Play(0.2);
  EXPECT_EQ(std::ranges::count(events, bw_OnVideoAdOver), 2);
  EXPECT_THAT(Told("onEventOn", {"event", "view_reason"}), testing::Contains("ad_end None"));
  EXPECT_EQ(UserAdData::GetInstance().GetUseCount("add_life"), 1);
}

TEST_F(Items, GiftsOfTeamMatesAreLookedUpWithCare) {
  EXPECT_EQ(Orvane_WelfareTable::GetWelfareId("Passport"), wf_Season);
  // An unknown name gives no id and a line in the log, not some default gift.
  EXPECT_EQ(Orvane_WelfareTable::GetWelfareId("Unicorn"), std::nullopt);
  EXPECT_THAT(log, testing::HasSubstr("没有对应的ID:Unicorn"));
  EXPECT_EQ(Orvane_WelfareTable::GetWelfareValue(wf_TeamGift3), (Orvane_PropConfig{fr_InfinityLife, 900}));
}

}  // namespace
