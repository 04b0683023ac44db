// A season: what stars open, what its pass adds, and what is paid when it ends.
#include <gmock/gmock.h>

#include <set>

#include "engine/data/store.h"
#include "game/core/real_time.h"
#include "game/events/season_pass/paid_months.h"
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
  // The stars wait in a temporary value until CreditSeasonStars moves them over. The second call
  // must find nothing left, or all star counts in these tests would double.
  void Bring(int stars) {
    PrefsStore::SetInt(cv_Z4K9SeasonCollectTmp, stars);
    for (int time = 0; time < 2; ++time) season.CreditSeasonStars();  // stars fly to two places, which both credit them
  }
  // Each order gets its own receipt, so two calls stand for two payments and not for one delivered
  // twice.
  void BuyPass() { PlatformMgr::Deliver({.receipt = "receipt " + std::to_string(++orders_), .product = "SeasonPass"}); }
  std::vector<std::string> Levels() {
    std::vector<std::string> levels;
    for (const std::string& told : Told("onEventOn", {"event_node", "event_value"})) {
      // Cuts off the 11 characters of the prefix and leaves the stage number.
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
  // From 10 March, 22 days lead to 1 April, when the season is over but not yet closed. Stars
  // gained now count for nothing.
  Jump(std::chrono::days(22));
  EXPECT_FALSE(season.HasSeasonTimeLeft());
  EXPECT_EQ(season.Gain({}).count, 0);
  // Without any stars the free prize of stage 0 is still due, and EndSeason hands it out.
  EXPECT_THAT(season.EndSeason(), testing::ElementsAre(Orvane_PropConfig{fr_PreProp1, 1}));
  // The month goes by local time. At 23:00 UTC on 31 December it is already January for the
  // player, so the season lasts until 1 February.
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 12, 31, 23).ticks);
  season.TryOpenSeason();
  EXPECT_EQ(PrefsStore::GetTime(cv_Z4K9SeasonEndTime), DateTime::Of(2027, 2, 1)) << "it is the new year where he is";
}

TEST_F(Season, StarsFillStagesAndThenTheBank) {
  Bring(5);
  // Five stars fill stages 1 and 2, which take 3 together, and leave 2 in stage 3. The bar stays
  // full until the new stages have been shown; then it reads 2 of the 3 stars that stage 3 needs.
  EXPECT_EQ(season.Reached(), (SeasonProgress{3, 2, 0}));
  EXPECT_FLOAT_EQ(season.GetSeasonProgress(), 1) << "two stages are new";
  season.SetShown(season.Reached());
  EXPECT_FLOAT_EQ(season.GetSeasonProgress(), 2 / 3.f);
  // Brings the total to 281, five short of the 286 that fill all 30 stages. The next 12 stars make
  // 293, and each of the 7 beyond the track puts 10 coins into the bank.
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
  // The second argument chooses the track: true for the free prizes, false for those of the pass.
  EXPECT_TRUE(season.ClaimSeasonAward(4, true));
  EXPECT_FALSE(season.ClaimSeasonAward(4, true));
  EXPECT_FALSE(season.ClaimSeasonAward(4, false)) << "the pass's";
  EXPECT_FALSE(season.ClaimSeasonAward(5, true)) << "not reached";
  EXPECT_FALSE(season.ClaimSeasonAward(-1, true));
  EXPECT_EQ(ResourceMgr::GetCount(fr_Coin), 50);
  // Stages 0 to 4 hold five free prizes, of which one is claimed. The pass adds four and not five,
  // because its stage 0 is the pass itself and cannot be claimed.
  EXPECT_EQ(season.CountSeasonUnclaimed(), 4);
  BuyPass();
  EXPECT_EQ(season.CountSeasonUnclaimed(), 4 + 4);
}

TEST_F(Season, TheEndPaysWhatNobodyClaimed) {
  Bring(286 + 25);
  EXPECT_EQ(season.Reached().bank, 250);
  Jump(std::chrono::days(22));
  Rewards free = season.EndSeason();
  // EndSeason adds up prizes of one kind, so all coins come as a single first entry. The bank of
  // 250 is missing from the sum because there is no pass.
  EXPECT_EQ(free.front(), (Orvane_PropConfig{fr_Coin, 50 * 3 + 100 + 100})) << "no bank without the pass";
  EXPECT_THAT(season.EndSeason(), testing::IsEmpty());
  season.TryOpenSeason();
  BuyPass();
  // 1200 stars beyond the track would make 12000 coins, but the bank pays 10000 at most. The 350
  // in front are the free coins, and the rest comes from the pass.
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
  // The privilege is checked under the wrong date and again under the right one. Its expiry in
  // between must not be final, since the pass is still good in March.
  Orvane_LifePrivilege::GetInstance().CheckExpire();
  RealTime::Learn(DateTime::Of(2026, 3, 10, 10));  // the backend answers
  season.TryOpenSeason();
  Orvane_LifePrivilege::GetInstance().CheckExpire();
  // The March season comes back with its stars, its pass and its claims. What was paid under the
  // wrong date stays claimed, so the real end pays nothing more and the coins stay as they were.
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
  // The first pass through the loop closes the April season opened by mistake and returns to
  // March, where the pass still counts. The second is the real April, which nobody has paid for.
  for (bool pass : {true, false}) {
    season.EndSeason();
    season.TryOpenSeason();
    EXPECT_EQ(season.HasPass(), pass);
    EXPECT_TRUE(season.HasSeasonTimeLeft());
    Jump(std::chrono::days(31));
  }
}

// Each start of the machine: the day of 2026, by how many days its date is wrong, and whether he pays.
TEST_F(Season, EachPaymentIsGoodForOneMonthWhateverTheDateSaid) {
  struct Boot {
    int month, day, wrong_by;
    bool pays = false;
  };
  const struct {
    std::vector<Boot> boots;
    // The months in which the pass must be held. In the seventh story the second payment is made
    // on 11 March while the date shows 11 April, so it counts for April.
    std::set<int> months;
  } stories[] = {
      {{{3, 10, 0, true}}, {3}},
      {{{3, 10, 31, true}, {3, 11, 0}}, {3}},
      {{{3, 10, -31, true}, {3, 11, 0}}, {3}},
      {{{3, 10, 365, true}, {3, 11, 0}}, {3}},
      {{{3, 10, 0, true}, {3, 11, 31}, {3, 12, 0}}, {3}},
      {{{3, 10, 0, true}, {3, 11, -31}, {3, 12, -60}, {3, 13, 0}}, {3}},
      {{{3, 10, 0, true}, {3, 11, 31, true}, {3, 12, 0}}, {3, 4}},
      {{{3, 10, 0, true}, {4, 10, 0}, {4, 11, -55}, {4, 12, 0}}, {3}},
      {{{3, 10, 59, true}, {3, 11, 0}, {3, 12, -47}, {3, 13, 0}}, {3}},
      {{{3, 25, 0, true}, {3, 26, 16}, {3, 27, 0}}, {3}},
      {{{3, 30, 0}, {4, 2, -25, true}, {4, 3, 0}}, {4}},
      {{{3, 10, 0, true}, {3, 11, -60}, {3, 12, 0}, {3, 13, -60}, {3, 14, 0}, {3, 15, -60}, {3, 16, 0}}, {3}},
  };
  for (const auto& story : stories) {
    SCOPED_TRACE(&story - stories);
    // Payments and season are wiped so that no story inherits a month from the one before.
    for (const char* name : {"SeasonPass_Paid", "SeasonPass_Months"}) engine::store::Delete(name);
    PrefsStore::SetInt(cv_Z4K9SeasonState, 0);
    PrefsStore::SetTime(cv_Z4K9SeasonEndTime, {});
    auto boot = [&](DateTime day, int wrong_by, bool pays) {
      // The old offset is removed before the true day is set, so the new one counts from that day.
      // BelieveDate then accepts the shown date at once, without the wait of the tests above.
      SetDateWrongBy({});
      engine::TheClock().SetUtcTicks(day.ticks);
      SetDateWrongBy(std::chrono::days(wrong_by));
      Reboot();
      RealTime::BelieveDate();
      // The old season has to be closed before the next can open. Payment comes last, so it meets
      // the season that this start has opened.
      season.EndSeason();
      season.TryOpenSeason();
      if (pays) BuyPass();
    };
    boot(DateTime::Of(2026, 3, 9), 0, false);
    for (const Boot& each : story.boots) boot(DateTime::Of(2026, each.month, each.day), each.wrong_by, each.pays);
    const Boot& last = story.boots.back();
    EXPECT_EQ(season.HasPass(), story.months.contains(last.month));
    // The rest of the year runs with the right date, three starts a month, to show that a payment
    // neither turns up again later nor runs out within its month.
    for (int month = last.month + 1; month <= 12; ++month) {
      for (int day : {2, 14, 28}) {
        boot(DateTime::Of(2026, month, day), 0, false);
        EXPECT_EQ(season.HasPass(), story.months.contains(month)) << month;
      }
    }
    EXPECT_LE(engine::store::Text("SeasonPass_Months").size(), 10 * 45) << "ten months are remembered, not each start";
  }
}

TEST_F(Season, APassBoughtWithAnEmptyBatteryIsGoodForTheFirstRealMonth) {
  // Paid before any month is known. The month in 1970 gets the pass without using it up; April
  // 2026 as the end is the first real one and takes it, so nothing is left for the next.
  PaidMonths::Pay();
  EXPECT_TRUE(PaidMonths::Has(DateTime::Of(1970, 2, 1), DateTime::Of(1970, 1, 1)));
  EXPECT_TRUE(PaidMonths::Has(DateTime::Of(2026, 4, 1), DateTime::Of(2026, 3, 10)));
  EXPECT_FALSE(PaidMonths::Has(DateTime::Of(2026, 5, 1), DateTime::Of(2026, 4, 10)));
}

TEST_F(Season, PassesOfFormerVersionsStand) {
  engine::store::Delete("SeasonPass_Months");
  PrefsStore::SetBool(cv_Z4K9SeasonPassState, true);
  // The old values mean a pass for March and one more month owed. Start turns them into paid
  // months, which gives March and April but not May.
  engine::store::SetInt("SeasonPass_Last", DateTime::Of(2026, 3, 1).ticks);
  engine::store::SetInt("SeasonPass_Owed", 1);
  season.Start();
  for (int month = 3; month <= 5; ++month) {
    season.EndSeason();
    season.TryOpenSeason();
    EXPECT_EQ(season.HasPass(), month < 5) << month;
    Jump(std::chrono::days(31));
  }
}

TEST_F(Season, EveryPaidPassCountsForAMonth) {
  BuyPass();
  BuyPass();  // paid twice
  // Four payments are made in all, for March to June. Those made after the season's end, before or
  // after it was closed, go to later months, so July is the first without a pass.
  EXPECT_TRUE(Orvane_GoldPortraitPrivilege::GetInstance().IsActiveAt(DateTime::Of(2026, 3, 31)));
  Jump(std::chrono::days(22));
  BuyPass();  // too late for this one
  season.EndSeason();
  BuyPass();  // before the next one begins
  for (int month = 4; month <= 7; ++month) {
    season.TryOpenSeason();
    EXPECT_EQ(season.HasPass(), month < 7) << month;
    EXPECT_FALSE(season.CanClaim(0, false)) << "the pass itself";
    Jump(std::chrono::days(31));
    season.EndSeason();
  }
}

TEST_F(Season, DamagedValuesStayWithinTheTrack) {
  // Each value goes into all six keys at once. 77 is a possible number of stars but lies beyond
  // the 31 stages, so stars and stages need limits of their own.
  for (int wrong : {-2'000'000'000, 0, 77, 2'000'000'000}) {
    for (PrefKey key : {cv_Z4K9SeasonStage, cv_Z4K9SeasonCollect, cv_Z4K9SeasonCollectTmp, cv_Z4K9SeasonShowStage,
                        cv_Z4K9SeasonShowCollect, cv_Z4K9SeasonShowExtraCollect}) {
      PrefsStore::SetInt(key, wrong);
    }
    season.CreditSeasonStars();
    SeasonProgress now = season.Reached(), shown = season.Shown();
    EXPECT_TRUE(now.stage >= 1 && now.stage <= 31 && now.stars >= 0 && now.bank >= 0) << wrong;
    // What has been shown must not run ahead of what is reached, or the bar would have to move
    // backwards.
    EXPECT_TRUE(shown.stage >= 1 && shown.stage <= now.stage && shown.bank <= now.bank) << wrong;
    EXPECT_LE(season.GetSeasonProgress(), 1) << wrong;
  }
}

}  // namespace
