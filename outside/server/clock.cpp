/*
 * Tells the server's time and reckons with months, weeks and written dates. A running clock is the
 * system's time plus a shift; a stopped one holds a fixed value, and setting it changes whichever
 * of the two is in force. The calendar functions take plain milliseconds and never ask the clock.
 */
#include "outside/server/clock.h"

#include <chrono>
#include <cstdio>
#include <ctime>

#include "engine/data/clock.h"

namespace server {
namespace {

constexpr int64_t kDayBegins = 8 * kHour;
constexpr int64_t kLatest = 253402300800000;  // the year 10000: whoever says more counts in another unit

// The date at the start, and what has passed since: who sets it meanwhile moves nobody's events.
int64_t SystemNow() {
  using std::chrono::milliseconds;
  auto passed = [] { return static_cast<int64_t>(engine::Clock::MachineSeconds() * kSecond); };
  static const int64_t begun =
      std::chrono::duration_cast<milliseconds>(std::chrono::system_clock::now().time_since_epoch()).count() - passed();
  return begun + passed();
}

std::tm Split(int64_t time) {
  std::time_t seconds = time / kSecond;
  std::tm date{};
  gmtime_r(&seconds, &date);
  return date;
}

}  // namespace

// Copied once, because another thread may start the clock between the test and the return, and 0
// would then come out as the time.
int64_t Clock::Now() const {
  int64_t stopped = stopped_;
  return stopped ? stopped : SystemNow() + shift_;
}

void Clock::Set(int64_t now) {
  if (stopped_) {
    stopped_ = now;
  } else {
    shift_ = now - SystemNow();
  }
}

// The time is read before the stop is lifted; Set then finds a running clock and works out the
// shift that goes on from there.
void Clock::Run() {
  int64_t now = Now();
  stopped_ = 0;
  Set(now);
}

void Clock::Restore(int64_t shift, int64_t stopped) {
  shift_ = shift;
  stopped_ = stopped;
}

// Takes eight hours off first, so 1 March 07:59 still belongs to February. January 2024 is 2024 *
// 12 + 0 = 24288, which StartOfMonth turns back.
int MonthOf(int64_t time) {
  std::tm date = Split(time - kDayBegins);
  return (date.tm_year + 1900) * 12 + date.tm_mon;
}

int64_t StartOfMonth(int month) {
  std::tm date{};
  date.tm_year = month / 12 - 1900;
  date.tm_mon = month % 12;
  date.tm_mday = 1;
  return timegm(&date) * kSecond + kDayBegins;
}

int64_t StartOfWeek(int64_t time) {
  constexpr int64_t kFirstMonday = 4 * kDay + kDayBegins;  // 1970-01-05
  // Takes off what has passed since the last Monday 08:00; at exactly that moment nothing is taken
  // off.
  return time - (time - kFirstMonday) % (7 * kDay);
}

std::string DateText(int64_t time) {
  std::tm date = Split(time);
  char text[40];
  // Hours on a twelve-hour dial: 0 gives 11 % 12 + 1 = 12, and 15 gives 26 % 12 + 1 = 3.
  std::snprintf(text, sizeof text, "%d/%d/%d %d:%02d:%02d %s", date.tm_mon + 1, date.tm_mday, date.tm_year + 1900,
                (date.tm_hour + 11) % 12 + 1, date.tm_min, date.tm_sec, date.tm_hour < 12 ? "AM" : "PM");
  return text;
}

std::optional<int64_t> ReadTime(const std::string& text) {
  std::tm date{};
  const char* end = strptime(text.c_str(), "%Y-%m-%d %H:%M:%S", &date);
  if (end && !*end) return timegm(&date) * kSecond;
  char* rest = nullptr;
  int64_t time = std::strtoll(text.c_str(), &rest, 10);
  // The whole text must be a number, above 0 and not past kLatest.
  if (rest == text.c_str() || *rest || time <= 0 || time > kLatest) return std::nullopt;
  return time;
}

}  // namespace server
