#include "game/backend/wrapper/haldor_define.h"

#include <cstdio>

std::string HaldorData::Dt2Str(DateTime moment) {
  auto seconds = std::chrono::duration_cast<std::chrono::seconds>(moment.TimeOfDay()).count();
  long hour = seconds / 3600, hour12 = hour % 12 == 0 ? 12 : hour % 12;
  char text[64];
  std::snprintf(text, sizeof text, "%d/%d/%d %ld:%02ld:%02ld %s", moment.Month(), moment.Day(), moment.Year(), hour12,
                seconds / 60 % 60, seconds % 60, hour < 12 ? "AM" : "PM");
  return text;
}

DateTime HaldorData::Str2Dt(const std::string& text) {
  int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0;
  char half = 0;
  int found = std::sscanf(text.c_str(), "%d/%d/%d %d:%d:%d %cM", &month, &day, &year, &hour, &minute, &second, &half);
  bool date =
      found >= 3 && year >= 1 && year <= 9999 &&
      std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)).ok();
  bool time = found == 3 || (found == 7 && hour >= 1 && hour <= 12 && minute >= 0 && minute < 60 && second >= 0 &&
                             second < 60 && (half == 'A' || half == 'P'));
  if (!date || !time) return {};
  if (found == 7) hour = hour % 12 + (half == 'P' ? 12 : 0);
  return DateTime::Of(year, month, day, hour, minute, second);
}
