// The server's own clock: the system's, shifted or stopped by a test. Any thread may ask; only the controls change it.
#pragma once

#include <atomic>
#include <cstdint>
#include <optional>
#include <string>

namespace server {

constexpr int64_t kSecond = 1000, kMinute = 60 * kSecond, kHour = 60 * kMinute, kDay = 24 * kHour;

class Clock {
 public:
  int64_t Now() const;  // milliseconds since 1970 UTC
  void Set(int64_t now);
  void Stop() { stopped_ = Now(); }
  void Run();

  // What a restart needs to go on at the same time.
  int64_t Shift() const { return shift_; }
  int64_t Stopped() const { return stopped_; }
  void Restore(int64_t shift, int64_t stopped);

 private:
  std::atomic<int64_t> shift_ = 0;
  std::atomic<int64_t> stopped_ = 0;  // where it stands; 0 while it runs
};

// Calendar, all UTC.
int MonthOf(int64_t time);  // months since the year 0; a month begins on its first day at 08:00
int64_t StartOfMonth(int month);
int64_t StartOfWeek(int64_t time);   // Monday 08:00
std::string DateText(int64_t time);  // as profiles carry it: 1/5/2024 3:07:09 PM

// "2026-03-13 08:00:00", or milliseconds.
std::optional<int64_t> ReadTime(const std::string& text);

}  // namespace server
