/*
 * Converts what game and backend exchange: profiles from JSON, dates to and from texts and
 * milliseconds, and named fields to a JSON object. Str2Dt first tries the fixed form that Dt2Str
 * writes, then the form of the device's locale. Date fields are serialized through Dt2Str, so they
 * can be read back the same way.
 */
#include "game/backend/wrapper/haldor_define.h"

#include <algorithm>
#include <clocale>
#include <cstdio>
#include <ctime>

#include "game/backend/wrapper/json_record.h"
#include "game/core/player_names.h"

namespace {

DateTime AsTheDeviceWrites(const std::string& text) {
  // Made once and kept. If the locale cannot be had, it stays null and each text handled here
  // gives the empty date.
  static const locale_t device = newlocale(LC_TIME_MASK, "", nullptr);
  std::tm read{};
  const char* end = device ? strptime_l(text.c_str(), "%x %X", &read, device) : nullptr;
  // The whole text must be used up. A second of 60, which strptime_l lets through, is refused.
  if (!end || *end || read.tm_sec > 59) return {};
  const DateTime moment =
      DateTime::Of(read.tm_year + 1900, read.tm_mon + 1, read.tm_mday, read.tm_hour, read.tm_min, read.tm_sec);
  return moment.Day() == read.tm_mday ? moment : DateTime{};  // there is no 30th of February
}

}  // namespace

std::optional<HaldorData> HaldorData::Read(const std::string& text) {
  HaldorData data;
  return json_record::FromJson(text, &data) ? std::optional(std::move(data)) : std::nullopt;
}

void HaldorData::Mend() {
  if (PortraitId < 0 || PortraitId >= PortraitTable::GetPortraitCount()) PortraitId = 0;
}

std::string HaldorData::Dt2Str(DateTime moment) {
  auto seconds = std::chrono::duration_cast<std::chrono::seconds>(moment.TimeOfDay()).count();
  // Hours 0 and 12 are both written as 12. For 15:07:09 there are 54429 seconds: hour 15 becomes
  // 3, the minutes are 907 % 60 = 7, the seconds 9, which gives "3:07:09 PM".
  long hour = seconds / 3600, hour12 = hour % 12 == 0 ? 12 : hour % 12;
  char text[64];
  std::snprintf(text, sizeof text, "%d/%d/%04d %ld:%02ld:%02ld %s", moment.Month(), moment.Day(), moment.Year(), hour12,
                seconds / 60 % 60, seconds % 60, hour < 12 ? "AM" : "PM");
  return text;
}

DateTime HaldorData::Str2Dt(const std::string& text) {
  int month = 0, day = 0, year = 0, hour = 0, minute = 0, second = 0, end = 0;
  char half = 0;
  // %n stores how far the reading came and is not counted in found. A date alone gives 3 with end
  // behind the date, a full text 7 with end behind the M. If the M is missing, found is 7 too, but
  // end still stands behind the date, and the comparison with the length below refuses it.
  int found = std::sscanf(text.c_str(), "%d/%d/%d %n%d:%d:%d %cM %n", &month, &day, &year, &end, &hour, &minute,
                          &second, &half, &end);
  bool date =
      found >= 3 && year >= 1 && year <= 9999 &&
      std::chrono::year_month_day(std::chrono::year(year), std::chrono::month(month), std::chrono::day(day)).ok();
  bool time = found == 3 || (found == 7 && hour >= 1 && hour <= 12 && minute >= 0 && minute < 60 && second >= 0 &&
                             second < 60 && (half == 'A' || half == 'P'));
  if (!date || !time || end != static_cast<int>(text.size())) return AsTheDeviceWrites(text);
  // 12 AM becomes 0, 12 PM stays 12, and 3 PM becomes 15.
  if (found == 7) hour = hour % 12 + (half == 'P' ? 12 : 0);
  return DateTime::Of(year, month, day, hour, minute, second);
}

namespace HaldorDefine {
namespace {

std::string Written(int value) { return std::to_string(value); }
std::string Written(float value) { return json_record::Written(value); }
std::string Written(const std::string& value) { return json_record::Written(value); }
std::string Written(DateTime value) { return json_record::Written(HaldorData::Dt2Str(value)); }

}  // namespace

std::string DataField::Serialize() const {
  return "\"" + Key + "\":" + std::visit([](const auto& value) { return Written(value); }, Value);
}

std::string ToJson(const DataFields& fields) {
  std::string text = "{";
  // A length above 1 means that a field already follows the brace, so a comma is due.
  for (const DataField& field : fields) text += (text.size() > 1 ? "," : "") + field.Serialize();
  return text + "}";
}

void Merge(const DataFields& newer, DataFields* to) {
  for (const DataField& field : newer) {
    // A known name keeps its place in the list and only its value changes; a new one goes to the
    // end.
    auto old = std::find_if(to->begin(), to->end(), [&](const DataField& other) { return other.Key == field.Key; });
    old == to->end() ? to->push_back(field) : void(old->Value = field.Value);
  }
}

int64_t DateTimeToServerTime(DateTime utc) { return (utc.ticks - DateTime::kUnixEpoch) / 10'000; }
DateTime ServerTimeToDateTime(int64_t ms) {
  constexpr int64_t kMost = DateTime::kLast / 10'000;  // what lies beyond ends at the border
  // Limited before the multiplication, which could otherwise overflow 64 bits for a large number
  // from the backend.
  return DateTime{DateTime::kUnixEpoch, DateTime::Kind::kUtc} + Ticks(std::clamp(ms, -kMost, kMost) * 10'000);
}

}  // namespace HaldorDefine
