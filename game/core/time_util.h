// Dates and daily resets. Now is the real time (real_time.h), whatever the device's date says.
#pragma once

#include "game/core/date_time.h"

namespace TimeUtil {

DateTime GetLocalNow();
DateTime GetUtcNow();
double GetLocalSeconds();  // since 0001-01-01
DateTime GetTodayAt(int hour, int minute, int second);

DateTime GetDate(DateTime moment);  // at 00:00:00
bool IsSameDay(DateTime a, DateTime b);

// Whether the time of day came round, on any day, after `from` and not after `to`.
bool HasPassedDailyTime(DateTime from, DateTime to, int hour, int minute, int second);

int64_t ToUnixSeconds(DateTime moment);       // what is not UTC is taken as local time
int64_t ToLocalEpochMillis(DateTime moment);  // since the local clock's reading of the Unix epoch

// Midnight of the weekday in the week, from Monday to Sunday, that holds the moment less the time of day. It may lie
// ahead.
DateTime GetWeekStart(DateTime moment, DayOfWeek weekday, int hours = 0, int minutes = 0, int seconds = 0);
// Events begin at 08:00 UTC: when the event day that holds the moment began, and its event week's `first` day, which
// may lie ahead.
DateTime GetEventDay(DateTime utc);
DateTime GetEventWeek(DateTime utc, DayOfWeek first);
int GetWeekdayNumber(DayOfWeek day);  // Monday 1 … Sunday 7
bool IsOddWeek(DateTime moment);      // counted from Monday 1970-01-05, an even one

int GetDaysInMonth(int year, int month);  // clamped to the calendar

}  // namespace TimeUtil
