// Events and privileges that end by themselves: the activity ticker looks at them once a second.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

class ITimedActivity {
 public:
  virtual ~ITimedActivity() = default;
  virtual void CheckExpire() = 0;
};

// A clock may be set back a little, and its owner flies west: that ends nothing.
constexpr Ticks kFlight = std::chrono::days(1);

// How long something still lasts whose end is stored, and which never lasts longer than `longest`: if it would, the end
// was stored under a wrong date, and it is over. Events that run get kFlight on top.
inline Ticks LeftUntil(PrefKey end, DateTime now, Ticks longest) {
  const Ticks left = PrefsStore::GetTime(end) - now;
  return left > longest ? Ticks(0) : left;
}

// Most events run while a stored state is above 0; past their stored end (UTC) they stay open until somebody settles
// them. So does one whose start lies ahead by more than a flight: it began under a wrong date.
inline bool IsActivityOpen(PrefKey state) { return PrefsStore::GetInt(state) > 0; }
inline bool IsActivityEnded(PrefKey state, PrefKey end, PrefKey start) {
  DateTime now = TimeUtil::GetUtcNow();
  return IsActivityOpen(state) && (now >= PrefsStore::GetTime(end) || now + kFlight < PrefsStore::GetTime(start));
}
