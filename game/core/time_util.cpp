/*
 * Derives dates, daily and weekly resets and epoch counts from the real clock. Local time is the
 * UTC reading with the zone's seconds added; days and weeks then come from cutting a moment to its
 * midnight and adding whole days.
 */
#include "game/core/time_util.h"

#include "engine/data/clock.h"
#include "game/core/real_time.h"

using std::chrono::days;
using std::chrono::hours;
using std::chrono::minutes;
using std::chrono::seconds;

namespace TimeUtil {

DateTime GetLocalNow() {
  return DateTime{RealTime::UtcNow().ticks, DateTime::Kind::kLocal} + seconds(RealTime::ZoneSeconds());
}

DateTime GetUtcNow() { return RealTime::UtcNow(); }

double GetLocalSeconds() { return std::chrono::duration<double>(Ticks(GetLocalNow().ticks)).count(); }

DateTime GetTodayAt(int hour, int minute, int second) {
  return GetDate(GetLocalNow()) + hours(hour) + minutes(minute) + seconds(second);
}

// Built from the ticks alone, so the moment's own kind is not carried over.
DateTime GetDate(DateTime moment) { return DateTime{moment.ticks} - moment.TimeOfDay(); }

bool IsSameDay(DateTime a, DateTime b) { return GetDate(a) == GetDate(b); }

bool HasPassedDailyTime(DateTime from, DateTime to, int hour, int minute, int second) {
  DateTime next = GetDate(from) + hours(hour) + minutes(minute) + seconds(second);
  // With 05:00 asked and `from` at 06:00 or exactly 05:00, the next round is tomorrow's.
  if (next <= from) next = next + days(1);
  return from < to && next <= to;
}

int64_t ToUnixSeconds(DateTime moment) {
  if (moment.kind != DateTime::Kind::kUtc) moment = moment - seconds(RealTime::ZoneSeconds());
  return (moment.ticks - DateTime::kUnixEpoch) / engine::Clock::kTicksPerSecond;
}

int64_t ToLocalEpochMillis(DateTime moment) {
  // At zone +2 h the base is 02:00, so a local reading loses its offset again.
  DateTime epoch = DateTime{DateTime::kUnixEpoch} + seconds(RealTime::ZoneSeconds());
  return std::chrono::duration_cast<std::chrono::milliseconds>(moment - epoch).count();
}

DateTime GetWeekStart(DateTime moment, DayOfWeek weekday, int hour, int minute, int second) {
  // For a 05:00 reset, Monday 03:00 shifts to Sunday 22:00; Monday is then 1 - 7 = -6 days off, in
  // the week before.
  DateTime shifted = moment - (hours(hour) + minutes(minute) + seconds(second));
  return GetDate(shifted + days(GetWeekdayNumber(weekday) - GetWeekdayNumber(shifted.Weekday())));
}

constexpr std::chrono::hours kEventsBegin(8);

// 07:59 on the 10th belongs to the day begun on the 9th at 08:00.
DateTime GetEventDay(DateTime utc) { return GetDate(utc - kEventsBegin) + kEventsBegin; }
DateTime GetEventWeek(DateTime utc, DayOfWeek first) { return GetWeekStart(utc - kEventsBegin, first) + kEventsBegin; }

int GetWeekdayNumber(DayOfWeek day) { return day == DayOfWeek::kSunday ? 7 : static_cast<int>(day); }

bool IsOddWeek(DateTime moment) {
  auto whole = std::chrono::duration_cast<days>(moment - DateTime::Of(1970, 1, 5)).count();
  return whole / 7 % 2 != 0;
}

int GetDaysInMonth(int year, int month) {
  using namespace std::chrono;
  // Month 13 counts as December; February 2024 gives 29.
  auto last = std::chrono::year(std::clamp(year, 1, 9999)) / std::clamp(month, 1, 12) / std::chrono::last;
  return static_cast<int>(static_cast<unsigned>(last.day()));
}

}  // namespace TimeUtil
