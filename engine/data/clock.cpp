/*
 * Keeps game time, real time and the date, which move on when the frame loop calls Advance.
 * SystemTicks and MachineSeconds ask the system; the results are stored, so the getters agree
 * within a frame. Once SetUtcTicks has been called, Advance adds the frame's seconds to the date
 * instead of reading the system clock.
 */
#include "engine/data/clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>
#include <fstream>

namespace engine {

int64_t Clock::SystemTicks() {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, kTicksPerSecond>>;
  return std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count() +
         kUnixEpochTicks;
}

double Clock::MachineSeconds() {
  timespec now{};
  clock_gettime(CLOCK_BOOTTIME, &now);
  return static_cast<double>(now.tv_sec) + static_cast<double>(now.tv_nsec) * 1e-9;
}

int Clock::ZoneSecondsAt(int64_t utc_ticks) const {
  if (zone_set_) return zone_seconds_;
  std::time_t moment = (utc_ticks - kUnixEpochTicks) / kTicksPerSecond;
  std::tm local{};
  localtime_r(&moment, &local);
  return static_cast<int>(local.tm_gmtoff);
}

// In a script this follows utc_ticks_ without wrong_by_, so a wrong device date leaves it unmoved.
int64_t Clock::RunningTicks() const { return scripted_ ? utc_ticks_ : std::llround(running_ * kTicksPerSecond); }

const std::string& Clock::Boot() const {
  static const std::string boot = [] {
    std::string name;
    std::ifstream("/proc/sys/kernel/random/boot_id") >> name;
    return name;
  }();
  return scripted_ ? script_boot_ : boot;
}

void Clock::Advance(double seconds) {
  seconds = std::max(0.0, seconds);
  // With 0.5 s at scale 2, real_ grows by 0.5 but game_ by only 0.2.
  real_delta_ = std::min(seconds, 0.1);
  delta_ = real_delta_ * scale_;
  real_ += seconds;
  game_ += delta_;
  utc_ticks_ = scripted_ ? utc_ticks_ + std::llround(seconds * kTicksPerSecond) : SystemTicks();
  running_ = MachineSeconds();
  ++frame_;
}

void Clock::SetUtcTicks(int64_t ticks) {
  scripted_ = true;
  utc_ticks_ = ticks;
}

void Clock::SetZoneSeconds(int seconds) {
  zone_set_ = true;
  zone_seconds_ = seconds;
}

Clock& TheClock() {
  static Clock clock;
  return clock;
}

}  // namespace engine
