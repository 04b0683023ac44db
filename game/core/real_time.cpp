#include "game/core/real_time.h"

#include <functional>
#include <string>

#include "engine/data/clock.h"
#include "engine/data/store.h"

namespace RealTime {
namespace {

constexpr Ticks kNight = std::chrono::hours(6), kRest = std::chrono::hours(36), kLongestRest = std::chrono::days(180),
                kSlowAnswer = std::chrono::minutes(5);

enum Trust : int64_t {
  kLost,    // the date cannot be right
  kByDate,  // as far as it can be
  kFirst,   // the date of the very first look: nothing waits for anything better
  kTold,    // by the backend
};

// One look at the clock, in ticks. The last one is kept.
struct Look {
  int64_t boot = 0;       // which one; 0 before the first look
  int64_t running = 0;    // since then
  int64_t date = 0;       // what the device showed
  int64_t now = 0;        // what time it really was
  int64_t trust = kLost;  // in that
  int64_t zone = 0;       // seconds
  int64_t lost_rest = 0;  // nobody knew at the boot how long the machine was off, and nothing has made up for it
};

template <class Visit>
void EachValue(Look& look, const Visit& visit) {
  visit("RealTime.boot", look.boot);
  visit("RealTime.ran", look.running);
  visit("RealTime.date", look.date);
  visit("RealTime.now", look.now);
  visit("RealTime.trust", look.trust);
  visit("RealTime.zone", look.zone);
  visit("RealTime.lostRest", look.lost_rest);
}

Look Last() {
  Look last;
  EachValue(last, [](const char* name, int64_t& value) { value = engine::store::Int(name); });
  return last;
}

void Keep(Look look) {
  EachValue(look, [](const char* name, int64_t& value) { engine::store::SetInt(name, value); });
}

int64_t ThisBoot() { return static_cast<int64_t>(std::hash<std::string>()(engine::TheClock().Boot()) | 1); }

bool MayFollow(int64_t earlier, int64_t date, Ticks rest) { return date >= earlier && date - earlier <= rest.count(); }

Look LookNow() {
  const engine::Clock& clock = engine::TheClock();
  const Look last = Last();
  const int64_t boot = ThisBoot();
  const bool first = !last.boot, booted = boot != last.boot;
  Look look{boot, clock.RunningTicks(), clock.UtcTicks(), last.now};
  if (!booted) {
    look.now += look.running - last.running;
    look.trust = last.trust;
    look.lost_rest = last.lost_rest;
  }
  // A date that was doubted is believed when it went on. One that was wrong beside a time that was told still is.
  const bool went_on = booted && last.trust == kLost && MayFollow(last.date + kNight.count(), look.date, kLongestRest);
  const bool rested = booted && last.trust != kLost && MayFollow(last.date, look.date, kRest);
  const bool set_since = rested && last.trust == kFirst;  // nobody else has ever told the time
  if (look.trust == kLost && (first || MayFollow(look.now, look.date, kRest) || went_on || set_since)) {
    look.now = look.date;
    look.trust = first ? kFirst : kByDate;
  } else if (rested) {  // as wrong as it was
    look.now += look.date - last.date;
    look.trust = kByDate;
  }
  if (booted) look.lost_rest = look.trust == kLost;
  const bool same_zone = booted || clock.ZoneSecondsAt(last.now) == last.zone;
  look.zone = same_zone ? clock.ZoneSecondsAt(look.now) : last.zone;
  if (booted || look.trust != last.trust || look.running - last.running >= engine::Clock::kTicksPerSecond) Keep(look);
  return look;
}

}  // namespace

DateTime UtcNow() { return {LookNow().now, DateTime::Kind::kUtc}; }

int ZoneSeconds() { return static_cast<int>(LookNow().zone); }

bool IsKnown() { return LookNow().trust >= kFirst; }

bool IsTold() { return LookNow().trust == kTold; }

bool TakeLostRest() {
  Look look = LookNow();
  if (!look.lost_rest) return false;
  look.lost_rest = 0;
  Keep(look);
  return look.trust == kLost;
}

void Learn(DateTime utc) {
  Look look = LookNow();
  if (std::chrono::abs(Ticks(utc.ticks - look.now)) > kSlowAnswer) look.now = utc.ticks;
  look.trust = kTold;
  Keep(look);
}

}  // namespace RealTime
