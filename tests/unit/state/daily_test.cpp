/*
 * Tests what hangs on the passing of days: daily counters, the sign-in round, play time, video
 * counts and timed privileges. Jump lets time really pass, SetDateWrongBy merely falsifies the
 * date, and Play runs the game so that its managers notice either. A manager has to be initialised
 * before Play can drive it. Refreshes are counted from the recorded events, which are cleared
 * first where earlier ones would disturb the count.
 */
#include <gmock/gmock.h>

#include "game/events/sign_in/sign_in.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/platform_mgr.h"
#include "game/state/activity_ticker.h"
#include "game/state/daily_mgr.h"
#include "game/state/feature_records.h"
#include "game/state/play_time.h"
#include "game/state/timed_privilege.h"
#include "game/state/user_ad_data.h"
#include "world.h"

namespace {

using std::chrono::days;
using std::chrono::hours;
using std::chrono::minutes;

class DailyTest : public World {
 protected:
  // These singletons would carry their state into the next test, so they are dropped before the
  // World beneath them is torn down.
  void TearDown() override {
    Orvane_DailyMgr::DropInstance();
    Orvane_ActivityTicker::DropInstance();
    PlayTimeCounter::DropInstance();
    UserAdData::DropInstance();
    World::TearDown();
  }
};

TEST_F(DailyTest, MidnightClearsTheCountersOnceAlsoForSeveralDays) {
  Orvane_DailyMgr::GetInstance().Init();
  Play(1.5);
  auto count = [] {
    PrefsStore::SetInt(cv_Z4K9DailyVideoTimes, 3);
    ResourceMgr::MarkTrackedToday("a");
    PrefsStore::SetBool(cv_Z4K9LavaActivityHasOpened, true);
  };
  count();
  events.clear();
  // The World starts at 11:00 local time, so this stops one minute short of midnight and the
  // counters must still stand.
  Jump(hours(12) + minutes(59));  // 23:59 for him
  Play(2);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9DailyVideoTimes), 3);
  Jump(minutes(1));
  Play(5);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9DailyVideoTimes), 0);
  EXPECT_FALSE(ResourceMgr::HasTrackedToday("a"));
  EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnRefreshSign), 1);
  // It is now about 09:00 for him but 07:00 UTC, so the lava flag outlives the other counters by
  // some hours.
  Jump(hours(9));
  Play(5);
  EXPECT_TRUE(PrefsStore::GetBool(cv_Z4K9LavaActivityHasOpened));  // until 08:00 UTC
  // Three days pass unseen, yet the refresh comes once: two in all, not four.
  Jump(days(3));
  Play(5);
  EXPECT_FALSE(PrefsStore::GetBool(cv_Z4K9LavaActivityHasOpened));
  EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnRefreshSign), 2);
}

// Each day begins once, in whatever order the device's clock shows the days. A zone further east may have it early.
TEST_F(DailyTest, ADayBeginsOnceHoweverTheClockIsSet) {
  Orvane_DailyMgr::GetInstance().Init();
  Play(1.5);
  auto begun = [&] { return std::count(events.begin(), events.end(), bw_OnRefreshSign); };
  events.clear();
  for (int times = 1; times <= 20; ++times) {
    for (auto wrong : {days(times), days(-times), days(0)}) {
      SetDateWrongBy(wrong);
      Play(1.5);
    }
    // The false clock runs over midnight while the game plays. That midnight is not real and must
    // begin no day.
    SetDateWrongBy(hours(12) + minutes(59) + std::chrono::seconds(59));  // just before midnight
    Play(3);
    SetDateWrongBy({});
  }
  EXPECT_EQ(begun(), 0);
  for (int times = 0; times < 20; ++times) {
    for (int zone : {14, -11, 0}) {
      engine::TheClock().SetZoneSeconds(zone * 3600);
      Play(1.5);
    }
  }
  // One early start is allowed, but going round the zones twenty times must not add a second.
  EXPECT_LE(begun(), 1);
  // A day remembered from 400 days ahead would block the real ones for over a year. The three days
  // below must each begin once, and one already begun early in an eastern zone is not begun again.
  SetDateWrongBy(days(400));
  Play(1.5);
  SetDateWrongBy({});
  for (int day = 1; day <= 3; ++day) {
    Jump(days(1));
    Play(1.5);
    EXPECT_EQ(begun(), day);
  }
}

TEST_F(DailyTest, SignInGoesRoundInSevenDaysAndStartsOverAfterAGap) {
  Jump(hours(14));  // past midnight, but not in UTC
  Orvane_DailyMgr::GetInstance().Init();
  Play(1.5);
  EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CurSign), 1);
  // The triples are the day claimed, the days missed after it and the day expected next: 6 leads
  // to 7, 7 wraps round to 1, and 3 with one day missed starts over at 1.
  for (auto [day, missed, next] : {std::tuple(6, 0, 7), {7, 0, 1}, {3, 1, 1}}) {
    PrefsStore::SetInt(cv_Z4K9CurSign, day);
    EXPECT_TRUE(SignIn::ClaimSignDay(day));
    Jump(days(1 + missed));
    Play(1.5);
    EXPECT_EQ(PrefsStore::GetInt(cv_Z4K9CurSign), next) << day;
    EXPECT_FALSE(PrefsStore::GetBool(cv_Z4K9HasSigned));
  }
}

TEST_F(DailyTest, PlayTimeAndVideosOfTheDay) {
  PrefsStore::SetFloat(cv_Z4K9GameTime, 1000);
  PlayTimeCounter& time = PlayTimeCounter::GetInstance();
  time.Init();
  UserAdData::GetInstance().Init();
  Play(1.5);
  float start = time.GetLaunchPlayTime();
  Play(90);
  EXPECT_NEAR(time.GetLaunchPlayTime() - start, 90, 0.2);
  // The stored value may lag behind the running one by about a second, hence the wider tolerance.
  EXPECT_NEAR(PrefsStore::GetFloat(cv_Z4K9GameTimeLogin), time.GetLaunchPlayTime(), 1.1);
  EXPECT_GT(time.GetTotalPlayTime(), 1090);

  UserAdData& videos = UserAdData::GetInstance();
  for (AdPlacement placement : {bpj_add_life, bpj_video_coin, bpj_add_life}) videos.CountRewardedVideo(placement);
  videos.CountInterstitial(go_fail);
  // A fresh instance has to find the counts in storage, as after a restart. Both kinds of ads are
  // looked up by placement name without its prefix.
  UserAdData::DropInstance();
  UserAdData::GetInstance().Init();
  EXPECT_EQ(UserAdData::GetInstance().GetUseCount("add_life"), 2);
  EXPECT_EQ(UserAdData::GetInstance().GetUseCount("fail"), 1);
  Jump(days(1));
  Play(1.5);
  EXPECT_EQ(UserAdData::GetInstance().GetUseCount("add_life"), 0);
}

TEST_F(DailyTest, PrivilegesAddUpAndEndWhileTheGameIsClosed) {
  auto& gold = Orvane_GoldPortraitPrivilege::GetInstance();
  // The privilege ran out an hour ago. Extending must start from now, not from the old end: two
  // hours then give 7200 seconds, where the old end would give 3600.
  gold.SetEndTime(TimeUtil::GetLocalNow() - hours(1));
  EXPECT_FALSE(gold.IsActive());
  gold.Extend(hours(1));
  gold.Extend(hours(1));
  EXPECT_NEAR(gold.GetSecondsLeft(), 7200, 1);
  Orvane_ActivityTicker::GetInstance().Init();
  Play(1.5);
  EXPECT_TRUE(gold.IsActive());
  events.clear();
  Jump(hours(3));
  Play(3);
  EXPECT_FALSE(gold.IsActive());
  // The end fell somewhere within the three hours, and is still announced, exactly once.
  EXPECT_EQ(std::count(events.begin(), events.end(), bw_OnGoldPortraitChange), 1);
}

TEST_F(DailyTest, NoAdsMeansNoBanner) {
  publisher::Answer("AdIsBanner", "", "1");
  publisher::Answer("GetOPSItem", "ad_banner", "item");
  auto& free = Orvane_AdsPrivilege::GetInstance();
  PlatformMgr::ShowBanner();
  EXPECT_TRUE(AdsWrapper::BannerShown);
  // The privilege is written straight to storage while the banner is showing. From then on neither
  // ShowBanner nor RefreshBannerState may bring the banner back.
  PrefsStore::SetTime(cv_Z4K9AdsPrivilegeEndTime, TimeUtil::GetLocalNow() + hours(1));
  PrefsStore::SetInt(cv_Z4K9AdsPrivilegeState, 1);
  PlatformMgr::HideBanner();
  PlatformMgr::ShowBanner();
  PlatformMgr::RefreshBannerState();
  EXPECT_TRUE(free.IsActive());
  EXPECT_FALSE(AdsWrapper::BannerShown);
  EXPECT_FALSE(PlatformMgr::BannerAvailable);
  publisher::Answer("AdIsBanner", "", "");
}

}  // namespace
