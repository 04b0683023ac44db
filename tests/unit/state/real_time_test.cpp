// What a player has after his device's date, its time zone or its battery did something odd.
#include "game/core/real_time.h"

#include <utility>

#include "game/state/daily_mgr.h"
#include "game/state/item_mgr.h"
#include "game/state/timed_activity.h"
#include "world.h"

namespace {

using std::chrono::hours;

// Do tests for a range from kBoots to kBootsAlone, so the three kinds of boot must stay next to
// each other.
enum What { kPlays, kBoots, kBootsOnline, kBootsAlone, kSetsDate, kSetsZone };
struct Step {
  What what;
  int hours;      // that pass, or by which date and zone are wrong from now on
  int wrong = 0;  // by so much is the date after a boot
};
// In hours, without leap days. From 2026-03-10, 56 of them lead back to 1970-03-24, close to the
// start of Unix time.
constexpr int kYear = 365 * 24;

class RealTimeTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    // Replaces the two hours that World sets, so local time and UTC can both be compared with
    // Truth.
    engine::TheClock().SetZoneSeconds(0);
    Orvane_ItemMgr::GetInstance().Init();
    Orvane_DailyMgr::GetInstance().Init();
    Play(1.5);
    // Starting the managers may raise events of its own, which must not count as days begun.
    events.clear();
  }
  void TearDown() override {
    Orvane_ItemMgr::DropInstance();
    Orvane_DailyMgr::DropInstance();
    World::TearDown();
  }

  // The clock's ticks include the error of the date; without it they give the time that truly
  // passed.
  static DateTime Truth() { return DateTime{engine::TheClock().UtcTicks() - engine::TheClock().WrongBy()}; }
  // The order is that of a real device. Reboot first asks for the time and then marks the store,
  // so it must come before the hours of the jump. The date goes wrong after these, and only then
  // does the game learn the time or believe the date.
  void Do(Step step) {
    const bool boots = step.what >= kBoots && step.what <= kBootsAlone;
    if (boots) Reboot();
    if (boots || step.what == kPlays) Jump(hours(step.hours));
    // Replaces an earlier error. Where a step names none it is 0, so a plain boot also sets the
    // date right.
    if (boots) SetDateWrongBy(hours(step.wrong));
    if (step.what == kBootsOnline) RealTime::Learn(Truth());
    if (step.what == kBootsAlone) RealTime::BelieveDate();
    if (step.what == kSetsDate) SetDateWrongBy(hours(step.hours));
    if (step.what == kSetsZone) engine::TheClock().SetZoneSeconds(step.hours * 3600);
    Play(1.5);
  }
  int64_t DaysBegun() { return std::count(events.begin(), events.end(), bw_OnRefreshSign); }
};

// The stories run one after another on the same store and managers. What one of them leaves behind
// in the time keeping would show up in the next.
TEST_F(RealTimeTest, AfterEachStoryAllIsAsIfNothingHadBeen) {
  const struct {
    const char* name;
    std::vector<Step> steps;
  } stories[] = {
      {"always on", {{kPlays, 20}, {kPlays, 30}}},
      {"off at night", {{kBoots, 12}, {kPlays, 5}, {kBoots, 20}}},
      {"date set forth and back",
       {{kSetsDate, 40}, {kSetsDate, -kYear}, {kPlays, 20}, {kSetsDate, kYear}, {kPlays, 9}}},
      {"zone set forth and back", {{kSetsZone, 14}, {kSetsZone, -11}, {kPlays, 20}, {kSetsZone, 14}, {kSetsZone, 0}}},
      {"empty battery, set right soon", {{kBoots, 12, -11 * kYear}, {kSetsDate, 0}, {kPlays, 20}}},
      {"empty battery, right at the next boot", {{kBoots, 12, -11 * kYear}, {kPlays, 3}, {kBoots, 12}}},
      {"empty battery, online", {{kBootsOnline, 12, -11 * kYear}, {kPlays, 20}}},
      {"empty battery, online, then offline", {{kBootsOnline, 12, -11 * kYear}, {kBoots, 12, -11 * kYear}}},
      {"a year ahead, set right soon", {{kBoots, 12, kYear}, {kSetsDate, 0}, {kPlays, 20}}},
      {"a year ahead, right at the next boot", {{kBoots, 12, kYear}, {kPlays, 3}, {kBoots, 12}}},
      {"a year ahead, online", {{kBootsOnline, 12, kYear}, {kPlays, 20}}},
      {"8 hours behind every morning, online", {{kBootsOnline, 12, -8}, {kPlays, 12}, {kBootsOnline, 12, -8}}},
      {"8 hours ahead every morning, online", {{kBootsOnline, 12, 8}, {kPlays, 12}, {kBootsOnline, 12, 8}}},
      {"a week ahead as often as one likes, online",
       {{kBootsOnline, 1, 168}, {kBootsOnline, 1, 336}, {kBootsOnline, 1, 504}, {kBootsOnline, 1, 672}}},
      {"weeks ahead for an hour, with boots", {{kSetsDate, 600}, {kBoots, 0, 600}, {kPlays, 1}, {kSetsDate, 0}}},
      {"the same, set while it was off", {{kBoots, 0, 600}, {kPlays, 1}, {kBoots, 0, 600}, {kSetsDate, 0}}},
      {"weeks ahead, and offline at times", {{kSetsDate, 600}, {kBoots, 12, 600}, {kPlays, 9}, {kBoots, 12, 600}}},
      {"empty battery, played later each day",
       {{kBoots, 12, -56 * kYear}, {kBoots, 8, -56 * kYear}, {kSetsDate, 0}, {kPlays, 9}}},
      {"away for a year", {{kBoots, kYear}, {kBoots, 8}}},
      {"away for a year, online", {{kBootsOnline, kYear}}},
      {"away for a year, with a backend of one's own", {{kBootsAlone, kYear}, {kPlays, 9}}},
      {"empty battery, with a backend of one's own", {{kBootsAlone, 12, -56 * kYear}, {kBootsAlone, 12}}},
  };
  auto ended = [] {
    return IsActivityEnded(cv_Z4K9SkyRaceActivityState, cv_Z4K9SkyRaceActivityEndTime, cv_Z4K9SkyRaceActivityStartTime);
  };
  for (const auto& story : stories) {
    SCOPED_TRACE(story.name);
    const DateTime start = Truth(), end = start + hours(30);
    events.clear();
    PrefsStore::SetFloat(cv_Z4K9InfinityLife, 100 * 3600);
    PrefsStore::SetInt(cv_Z4K9SkyRaceActivityState, 1);
    PrefsStore::SetTime(cv_Z4K9SkyRaceActivityEndTime, end);
    // One step adds at most one day however long it lasts, so a year away counts as a single new
    // day, as the event does.
    int days_passed = 0, counted = 0, off = 0;
    for (Step step : story.steps) {
      const DateTime before = Truth();
      Do(step);
      days_passed += !TimeUtil::IsSameDay(before, Truth());
      // Hours that must be missing from the 100 of unlimited lives. Time played, or passed before
      // an online boot, counts in full; a boot with kBootsAlone counts 24 at most.
      if (step.what == kPlays || step.what == kBootsOnline) counted += step.hours;
      if (step.what == kBootsAlone) counted += std::min(step.hours, 24);
      if (step.what == kBoots) off += step.hours;
      // Hours off before a plain boot wait until a step of at most 36 hours, then count once and
      // up to 24. "off at night" gives 12 + 5 + 20 = 37, which leaves 63. "away for a year" holds
      // back 8760, adds 8 at the next boot and counts 24, which leaves 76.
      if (step.hours <= 36) counted += std::min(std::exchange(off, 0), 24);  // by the date alone
      // False is less than true, so this allows an activity to end late during a story but not too
      // early. After the last step both sides must be equal.
      EXPECT_LE(ended(), Truth() >= end);
    }
    EXPECT_EQ(TimeUtil::GetUtcNow(), Truth());
    EXPECT_EQ(TimeUtil::GetLocalNow(), Truth());
    EXPECT_EQ(ended(), Truth() >= end);
    EXPECT_NEAR(PrefsStore::GetFloat(cv_Z4K9InfinityLife) / 3600, std::max(0, 100 - counted), 1);
    EXPECT_EQ(DaysBegun(), days_passed);
    SetDateWrongBy({});
  }
}

TEST_F(RealTimeTest, TheFirstStartMayHaveAWrongDate) {
  for (int wrong : {600, -600}) {
    engine::store::DeleteAll();
    Do({kSetsDate, wrong});
    // The store is empty and nothing else tells the time, so the wrong date is taken as it is. It
    // takes a boot with the right date to correct it.
    EXPECT_EQ(TimeUtil::GetUtcNow(), Truth() + hours(wrong));
    Do({kSetsDate, 0});
    Do({kBoots, 12});
    EXPECT_EQ(TimeUtil::GetUtcNow(), Truth());
  }
}

TEST_F(RealTimeTest, AnImpossibleDateAtTheVeryFirstStartIsForgottenAtOnce) {
  engine::store::DeleteAll();
  Do({kSetsDate, -56 * kYear});
  Do({kBootsAlone, 0, -56 * kYear});
  // Unlike in the test before, no boot follows: setting the date right is enough.
  Do({kSetsDate, 0});
  EXPECT_EQ(TimeUtil::GetUtcNow(), Truth());
}

// Nobody but the date says so, and it may be set right while the machine runs.
TEST_F(RealTimeTest, WithABackendOfOnesOwnEachStartGoesByTheDate) {
  Do({kSetsDate, 720});
  // Emptied after the date went wrong, so the first BelieveDate has no earlier time to compare it
  // with.
  engine::store::DeleteAll();
  RealTime::BelieveDate();  // the very first one
  Do({kSetsDate, 0});
  RealTime::BelieveDate();
  EXPECT_EQ(TimeUtil::GetUtcNow(), Truth());
  for (int wrong : {720, -720, -56 * kYear}) {
    Do({kBootsAlone, 200, wrong});
    Do({kSetsDate, 0});
    RealTime::BelieveDate();
    EXPECT_EQ(TimeUtil::GetUtcNow(), Truth()) << wrong;
  }
}

TEST_F(RealTimeTest, SummerTimeNeedsNoBootButAnotherZoneDoes) {
  auto set_zone = [](const char* zone) { setenv("TZ", zone, 1), tzset(); };
  // A new clock in place of the one with a fixed zone, so that local time follows TZ.
  engine::TheClock() = engine::Clock();
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 28, 12).ticks);
  // In this notation a minus means east of Greenwich. Summer time starts on the last Sunday of
  // March, the 29th in 2026, so noon UTC is 13:00 on the first day and 14:00 on the next.
  set_zone("CET-1CEST,M3.5.0,M10.5.0/3");
  Reboot();
  EXPECT_EQ(TimeUtil::GetLocalNow(), DateTime::Of(2026, 3, 28, 13));
  Jump(hours(24));
  EXPECT_EQ(TimeUtil::GetLocalNow(), DateTime::Of(2026, 3, 29, 14));
  set_zone("JST-9");
  Jump(hours(24));
  // Still 12 + 2. The nine hours of the new zone count after the boot and give 21:00.
  EXPECT_EQ(TimeUtil::GetLocalNow(), DateTime::Of(2026, 3, 30, 14));
  Reboot();
  EXPECT_EQ(TimeUtil::GetLocalNow(), DateTime::Of(2026, 3, 30, 21));
  // The environment belongs to the whole process and would reach later tests.
  unsetenv("TZ"), tzset();
}

}  // namespace
