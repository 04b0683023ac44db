#include "engine/data/clock.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace engine {
namespace {

int64_t SystemTicks() {
  using Ticks = std::chrono::duration<int64_t, std::ratio<1, Clock::kTicksPerSecond>>;
  return std::chrono::duration_cast<Ticks>(std::chrono::system_clock::now().time_since_epoch()).count() +
         Clock::kUnixEpochTicks;
}

}  // namespace

int64_t Clock::UtcTicks() const { return scripted_ ? scripted_ticks_ : SystemTicks(); }

int Clock::ZoneSeconds() const {
  if (zone_set_) return zone_seconds_;
  std::time_t now = std::time(nullptr);
  std::tm local{};
  localtime_r(&now, &local);
  return static_cast<int>(local.tm_gmtoff);
}

void Clock::Advance(double seconds) {
  real_delta_ = std::clamp(seconds, 0.0, 0.1);
  delta_ = real_delta_ * scale_;
  real_ += real_delta_;
  game_ += delta_;
  if (scripted_) scripted_ticks_ += std::llround(real_delta_ * kTicksPerSecond);
  ++frame_;
}

void Clock::SetUtcTicks(int64_t ticks) {
  scripted_ = true;
  scripted_ticks_ = ticks;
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
