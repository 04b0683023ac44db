#include "game/core/real_time.h"

#include <functional>
#include <string>

#include "engine/data/clock.h"
#include "engine/data/store.h"

namespace RealTime {
namespace {

constexpr Ticks kNight = std::chrono::hours(6), kRest = std::chrono::hours(36), kSlowAnswer = std::chrono::minutes(5);

enum Trust : int64_t {
  kLostRest = -1,  // the date cannot be right, and nothing has made up yet for the time that the machine was off
  kLost,           // the same, made up for
  kByDate,         // as far as it can be
  kFirst,          // the date of the very first look: nothing waits for anything better
  kTold,           // by the backend
};

// One look at the clock, in ticks. The last one is kept.
struct Look {
  int64_t boot = 0;       // which one; 0 before the first look
  int64_t running = 0;    // since then
  int64_t date = 0;       // what the device showed
  int64_t now = 0;        // what time it really was
  int64_t trust = kLost;  // in that
  int64_t zone = 0;       // seconds
};

template <class Visit>
void EachValue(Look& look, const Visit& visit) {
  visit("RealTime.boot", look.boot);
  visit("RealTime.ran", look.running);
  visit("RealTime.date", look.date);
  visit("RealTime.now", look.now);
  visit("RealTime.trust", look.trust);
  visit("RealTime.zone", look.zone);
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

bool MayFollow(int64_t earlier, int64_t date) { return date >= earlier && date - earlier <= kRest.count(); }

// How long was the machine off? Before the very first look, since the year 1.
void WakeUp(const Look& last, Look* look) {
  const int64_t rest = look->date - last.date;
  const bool doubted = last.trust <= kLost, ticked = MayFollow(last.date, look->date);
  const bool went_on = doubted && rest >= kNight.count() && look->date > last.now;
  const bool set_right = ticked && last.trust == kFirst;
  if (MayFollow(last.now, look->date) || went_on || set_right) {
    look->now = look->date;
    look->trust = look->date <= kMade.ticks ? kLost : last.boot ? kByDate : kFirst;
  } else if (ticked) {  // as wrong as it was
    look->now += rest;
    look->trust = doubted ? kLost : kByDate;
  } else {
    look->trust = kLostRest;
  }
}

Look LookNow() {
  const engine::Clock& clock = engine::TheClock();
  const Look last = Last();
  Look look{ThisBoot(), clock.RunningTicks(), clock.UtcTicks(), last.now, last.trust};
  const bool booted = look.boot != last.boot;
  if (booted) {
    WakeUp(last, &look);
  } else {
    look.now += look.running - last.running;
    const bool lost = look.trust == kLost && look.date > kMade.ticks;
    if (lost && (MayFollow(look.now, look.date) || look.now <= kMade.ticks)) {
      look.now = look.date, look.trust = kByDate;
    }
  }
  const bool same_zone = booted || clock.ZoneSecondsAt(last.now) == last.zone;
  look.zone = same_zone ? clock.ZoneSecondsAt(look.now) : last.zone;
  if (booted || look.trust != last.trust || look.running - last.running >= engine::Clock::kTicksPerSecond) Keep(look);
  return look;
}

}  // namespace

DateTime UtcNow() { return {LookNow().now, DateTime::Kind::kUtc}; }

int ZoneSeconds() { return static_cast<int>(LookNow().zone); }

bool IsKnown() { return LookNow().trust >= kFirst; }

bool TakeLostRest() {
  Look look = LookNow();
  if (look.trust != kLostRest) return false;
  look.trust = kLost;
  Keep(look);
  return true;
}

void Learn(DateTime utc) {
  Look look = LookNow();
  if (std::chrono::abs(Ticks(utc.ticks - look.now)) > kSlowAnswer) look.now = utc.ticks;
  look.trust = kTold;
  Keep(look);
}

void BelieveDate() {
  Look look = LookNow();
  if (look.trust == kTold || look.date <= kMade.ticks) return;
  look.now = look.date;
  look.trust = std::min<int64_t>(look.trust, kByDate);  // nobody has vouched for it: what waits for that, waits on
  Keep(look);
}

}  // namespace RealTime
