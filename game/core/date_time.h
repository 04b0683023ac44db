// A moment as the game stores it: 100-nanosecond ticks since 0001-01-01 00:00:00 on some clock.
//
// Moments compare and subtract by their ticks alone; whoever mixes local time with UTC gets what the clocks show. What
// is out of reach (before year 1, after 9999) ends at the border.
#pragma once

#include <algorithm>
#include <chrono>
#include <cstdint>

#include "engine/data/clock.h"

enum class DayOfWeek { kSunday, kMonday, kTuesday, kWednesday, kThursday, kFriday, kSaturday };

using Ticks = std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>;

struct DateTime {
  enum class Kind { kUnspecified, kUtc, kLocal };

  static constexpr int64_t kUnixEpoch = engine::Clock::kUnixEpochTicks;  // 1970-01-01
  static constexpr int64_t kLast = 3155378975999999999;                  // the end of 9999

  int64_t ticks = 0;
  Kind kind = Kind::kUnspecified;

  static DateTime Of(int year, int month, int day, int hour = 0, int minute = 0, int second = 0,
                     Kind kind = Kind::kUnspecified) {
    using namespace std::chrono;
    sys_days date = std::chrono::year(year) / month / day;
    return DateTime{kUnixEpoch, kind} + date.time_since_epoch() + hours(hour) + minutes(minute) + seconds(second);
  }

  std::chrono::year_month_day Date() const {
    return std::chrono::sys_days(std::chrono::floor<std::chrono::days>(Ticks(ticks - kUnixEpoch)));
  }
  int Year() const { return static_cast<int>(Date().year()); }
  int Month() const { return static_cast<int>(static_cast<unsigned>(Date().month())); }
  int Day() const { return static_cast<int>(static_cast<unsigned>(Date().day())); }
  DayOfWeek Weekday() const { return static_cast<DayOfWeek>(std::chrono::weekday(Date()).c_encoding()); }
  Ticks TimeOfDay() const { return Ticks(ticks % Ticks(std::chrono::days(1)).count()); }

  DateTime operator+(Ticks span) const {
    int64_t sum = 0;
    if (__builtin_add_overflow(ticks, span.count(), &sum)) sum = span.count() < 0 ? 0 : kLast;
    return {std::clamp<int64_t>(sum, 0, kLast), kind};
  }
  DateTime operator-(Ticks span) const { return *this + -span; }
  Ticks operator-(DateTime earlier) const { return Ticks(ticks - earlier.ticks); }
  bool operator==(DateTime other) const { return ticks == other.ticks; }
  auto operator<=>(DateTime other) const { return ticks <=> other.ticks; }
};
