#include "game/core/time_util.h"

#include <gtest/gtest.h>

#include "engine/data/clock.h"

namespace {

using namespace std::chrono_literals;
using enum DayOfWeek;

DateTime At(int month, int day, int hour = 0, int minute = 0, int second = 0) {
  return DateTime::Of(2024, month, day, hour, minute, second);
}

TEST(TimeUtil, ADailyResetIsPassedOncePerRound) {
  const struct {
    DateTime from, to;
    int hour;
    bool passed;
  } cases[] = {
      {At(6, 1, 23, 59), At(6, 2, 0, 1), 0, true},
      {At(6, 2), At(6, 2, 0, 5), 0, false},  // it was passed before
      {At(6, 1, 23, 59), At(6, 2), 0, true},
      {At(6, 1, 10), At(6, 2, 10), 9, true},
      {At(6, 1, 10), At(6, 2, 8), 9, false},
      {At(6, 1, 8), At(6, 1, 10), 9, true},
      {At(6, 2), At(6, 1), 0, false},
      {DateTime{}, At(6, 1), 8, true},  // never checked before
      {At(6, 1, 9), At(6, 1, 9), 9, false},
  };
  for (const auto& c : cases) EXPECT_EQ(TimeUtil::HasPassedDailyTime(c.from, c.to, c.hour, 0, 0), c.passed);
}

TEST(TimeUtil, WeeksRunFromMondayToSundayLessTheTimeOfDay) {
  EXPECT_EQ(TimeUtil::GetWeekStart(At(6, 9, 7, 59), kWednesday, 8), At(6, 5));
  EXPECT_EQ(TimeUtil::GetWeekStart(At(6, 10, 8), kWednesday, 8), At(6, 12));
  EXPECT_EQ(TimeUtil::GetWeekStart(At(6, 10, 7), kMonday, 8), At(6, 3));
  EXPECT_FALSE(TimeUtil::IsOddWeek(DateTime::Of(1970, 1, 5)));
  EXPECT_FALSE(TimeUtil::IsOddWeek(DateTime::Of(1970, 1, 11, 23, 59)));
  EXPECT_TRUE(TimeUtil::IsOddWeek(DateTime::Of(1970, 1, 12)));
}

TEST(TimeUtil, ClocksAndTheUnixEpoch) {
  engine::Clock before = engine::TheClock();
  engine::TheClock().SetZoneSeconds(2 * 3600);
  engine::TheClock().SetUtcTicks(DateTime::Of(2026, 3, 10, 22, 30).ticks);
  EXPECT_EQ(TimeUtil::GetLocalNow(), DateTime::Of(2026, 3, 11, 0, 30));
  EXPECT_EQ(TimeUtil::GetTodayAt(8, 0, 0), DateTime::Of(2026, 3, 11, 8));
  EXPECT_EQ(TimeUtil::ToUnixSeconds(DateTime::Of(1970, 1, 1, 0, 0, 1, DateTime::Kind::kUtc)), 1);
  EXPECT_EQ(TimeUtil::ToUnixSeconds(TimeUtil::GetLocalNow()), TimeUtil::ToUnixSeconds(TimeUtil::GetUtcNow()));
  EXPECT_EQ(TimeUtil::ToLocalEpochMillis(TimeUtil::GetLocalNow()), engine::TheClock().UnixMillis());
  engine::TheClock() = before;
}

TEST(DateTime, KnowsTheCalendarAndItsBorders) {
  DateTime leap = At(2, 29, 13, 5);
  EXPECT_EQ(leap.ticks, 638448087000000000);
  EXPECT_EQ(leap.Year() * 10000 + leap.Month() * 100 + leap.Day(), 20240229);
  EXPECT_EQ(leap.Weekday(), kThursday);
  EXPECT_EQ(DateTime{}.Year(), 1);
  EXPECT_EQ(DateTime{} - 1h, DateTime{});
  EXPECT_EQ(DateTime{DateTime::kLast} + std::chrono::days(1), DateTime{DateTime::kLast});
  EXPECT_EQ(TimeUtil::GetDaysInMonth(0, 13), 31);
  EXPECT_EQ(TimeUtil::GetDaysInMonth(2024, 2), 29);
}

}  // namespace
