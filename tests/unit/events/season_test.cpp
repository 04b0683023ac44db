// A season: what stars open, what its pass adds, and what is paid when it ends.
#include <gmock/gmock.h>

#include "game/core/real_time.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/platform/orders.h"
#include "game/state/economy.h"
#include "game/state/online_params.h"
#include "game/state/timed_privilege.h"
#include "tests/unit/state/world.h"

namespace {

using Rewards = std::vector<Orvane_PropConfig>;

class Season : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    GlobalConfigTable::GetInstance().AddConfig(gl_gift, R"({"match_pass": {"lv": 12}})", true);
    PrefsStore::SetInt(cv_Z4K9CurLevel, 12);
    season.Start();
    season.TryOpenSeason();
  }
  void Bring(int stars) {
    PrefsStore::SetInt(cv_Z4K9SeasonCollectTmp, stars);
    for (int time = 0; time < 2; ++time) season.CreditSeasonStars();  // stars fly to two places, which both credit them
  }
  void BuyPass() { PlatformMgr::Deliver({.receipt = "receipt " + std::to_string(++orders_), .product = "SeasonPass"}); }
  std::vector<std::string> Levels() {
    std::vector<std::string> levels;
    for (const std::string& told : Told("onEventOn", {"event_node", "event_value"})) {
      if (told.starts_with("match_pass ")) levels.push_back(told.substr(11));
    }
    return levels;
  }
  Orvane_SeasonPassMgr& season = Orvane_SeasonPassMgr::GetInstance();

 private:
  int orders_ = 0;
};

TEST_F(Season, LastsUntilTheMonthIsOver) {
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9SeasonEndTime), DateTime::Of(2026, 4, 1));
  Jump(std::chrono::days(22));
  EXPECT_FALSE(season.HasSeasonTimeLeft());
  EXPECT_EQ(season.Gain({}).count, 0);
  EXPECT_THAT(season.EndSeason(), testing::ElementsAre(Orvane_PropConfig{fr_PreProp1, 1}));
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 12, 31, 23).ticks);
  season.TryOpenSeason();
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9SeasonEndTime), DateTime::Of(2027, 1, 1));
}

TEST_F(Season, StarsFillStagesAndThenTheBank) {
  Bring(5);
  EXPECT_EQ(season.Reached(), (SeasonProgress{3, 2, 0}));
  EXPECT_FLOAT_EQ(season.GetSeasonProgress(), 1) << "two stages are new";
  season.SetShown(season.Reached());
  EXPECT_FLOAT_EQ(season.GetSeasonProgress(), 2 / 3.f);
  Bring(286 - 5 - 5);
  EXPECT_EQ(season.Reached(), (SeasonProgress{30, 10, 0}));
  Bring(12);
  EXPECT_EQ(season.Reached(), (SeasonProgress{31, 0, 70}));
  std::vector<std::string> levels = Levels();
  EXPECT_THAT(std::vector(levels.end() - 4, levels.end()), testing::ElementsAre("29", "30", "100", "100"));
  EXPECT_THAT(std::vector(levels.begin(), levels.begin() + 3), testing::ElementsAre("0", "1", "2"));
}

TEST_F(Season, APrizeIsClaimedOnce) {
  Bring(11);  // stage 4 is full
  EXPECT_TRUE(season.ClaimSeasonAward(4, true));
  EXPECT_FALSE(season.ClaimSeasonAward(4, true));
  EXPECT_FALSE(season.ClaimSeasonAward(4, false)) << "the pass's";
  EXPECT_FALSE(season.ClaimSeasonAward(5, true)) << "not reached";
  EXPECT_FALSE(season.ClaimSeasonAward(-1, true));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 50);
  EXPECT_EQ(season.CountSeasonUnclaimed(), 4);
  BuyPass();
  EXPECT_EQ(season.CountSeasonUnclaimed(), 4 + 4);
}

TEST_F(Season, TheEndPaysWhatNobodyClaimed) {
  Bring(286 + 25);
  EXPECT_EQ(season.Reached().bank, 250);
  Jump(std::chrono::days(22));
  Rewards free = season.EndSeason();
  EXPECT_EQ(free.front(), (Orvane_PropConfig{fr_Coin, 50 * 3 + 100 + 100})) << "no bank without the pass";
  EXPECT_THAT(season.EndSeason(), testing::IsEmpty());
  season.TryOpenSeason();
  BuyPass();
  Bring(286 + 1200);
  Jump(std::chrono::days(31));
  EXPECT_EQ(season.EndSeason().front(),
            (Orvane_PropConfig{fr_Coin, 350 + 100 + 100 + 200 + 300 + 400 + 500 + 1000 + 10000}));
}

TEST_F(Season, AWrongDateEndsItForAVisitOnly) {
  BuyPass();
  Bring(16);
  SetDateWrongBy(std::chrono::days(31));
  Reboot();
  Reboot();
  Jump(std::chrono::hours(8));  // it went on for a night, so it is believed
  EXPECT_EQ(season.EndSeason().size(), 8u);
  int coins = ResourceMgr::GetCount(fr_Coin);
  Orvane_LifePrivilege::GetInstance().CheckExpire();
  RealTime::Learn(DateTime::Of(2026, 3, 10, 10));  // the backend answers
  season.TryOpenSeason();
  EXPECT_EQ(season.Reached().stage, 6);
  EXPECT_TRUE(season.HasPass());
  EXPECT_TRUE(Orvane_LifePrivilege::GetInstance().IsActive());
  EXPECT_EQ(season.CountSeasonUnclaimed(), 0);
  Jump(std::chrono::days(22));
  EXPECT_THAT(season.EndSeason(), testing::IsEmpty());
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), coins);
}

TEST_F(Season, AWrongDateThatBeganTheNextOneTakesNobodysPass) {
  BuyPass();
  SetDateWrongBy(std::chrono::days(31));
  Reboot();
  Reboot();
  Jump(std::chrono::hours(8));  // it went on for a night, so it is believed
  season.EndSeason();
  season.TryOpenSeason();
  EXPECT_FALSE(season.HasPass());
  RealTime::Learn(DateTime::Of(2026, 3, 10, 10));
  for (bool pass : {true, false}) {
    season.EndSeason();
    season.TryOpenSeason();
    EXPECT_EQ(season.HasPass(), pass);
    EXPECT_TRUE(season.HasSeasonTimeLeft());
    Jump(std::chrono::days(31));
  }
}

TEST_F(Season, ADateThatWentBackTakesNobodysPass) {
  for (int wrong_by : {-31, -31, 365}) {  // days: he pays for it then, has it already, pays then
    for (int days : {wrong_by, 0}) {
      SetDateWrongBy(std::chrono::days(days));
      Reboot();
      RealTime::BelieveDate();
      season.EndSeason();
      season.TryOpenSeason();
      if (days != 0 && !season.HasPass()) BuyPass();
      EXPECT_TRUE(season.HasPass()) << wrong_by << " " << days;
    }
  }
}

TEST_F(Season, EveryPaidPassCountsForAMonth) {
  BuyPass();
  BuyPass();  // paid twice
  EXPECT_TRUE(Orvane_GoldPortraitPrivilege::GetInstance().IsActiveAt(DateTime::Of(2026, 3, 31)));
  Jump(std::chrono::days(22));
  BuyPass();  // too late for this one
  season.EndSeason();
  for (int month = 4; month <= 6; ++month) {
    season.TryOpenSeason();
    EXPECT_EQ(season.HasPass(), month < 6) << month;
    EXPECT_FALSE(season.CanClaim(0, false)) << "the pass itself";
    Jump(std::chrono::days(31));
    season.EndSeason();
  }
}

TEST_F(Season, DamagedValuesStayWithinTheTrack) {
  for (int wrong : {-2'000'000'000, 0, 77, 2'000'000'000}) {
    for (PrefKey key : {cv_Z4K9SeasonStage, cv_Z4K9SeasonCollect, cv_Z4K9SeasonCollectTmp, cv_Z4K9SeasonShowStage,
                        cv_Z4K9SeasonShowCollect, cv_Z4K9SeasonShowExtraCollect}) {
      PrefsStore::SetInt(key, wrong);
    }
    season.CreditSeasonStars();
    SeasonProgress now = season.Reached(), shown = season.Shown();
    EXPECT_TRUE(now.stage >= 1 && now.stage <= 31 && now.stars >= 0 && now.bank >= 0) << wrong;
    EXPECT_TRUE(shown.stage >= 1 && shown.stage <= now.stage && shown.bank <= now.bank) << wrong;
    EXPECT_LE(season.GetSeasonProgress(), 1) << wrong;
  }
}

}  // namespace
