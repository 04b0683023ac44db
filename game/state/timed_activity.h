// Events and privileges that end by themselves: the activity ticker looks at them once a second.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

class ITimedActivity {
 public:
  virtual ~ITimedActivity() = default;
  virtual void CheckExpire() = 0;
};

// How long it is until a stored end. One that is further away than what it ends ever lasts was stored under a wrong
// date, and has come. What runs needs a day more: a clock is set back a little, or its owner flies west.
constexpr Ticks kFlight = std::chrono::days(1);
inline Ticks LeftUntil(PrefKey end, DateTime now, Ticks longest) {
  const Ticks left = PrefsStore::GetTime(end) - now;
  return left > longest ? Ticks(0) : left;
}

// Most events run while a stored state is above 0; past their stored end (UTC) they stay open until somebody settles
// them. So does one whose start lies more than a day ahead: it began under a wrong date.
inline bool IsActivityOpen(PrefKey state) { return PrefsStore::GetInt(state) > 0; }
inline bool IsActivityEnded(PrefKey state, PrefKey end, PrefKey start = cv_None) {
  DateTime now = TimeUtil::GetUtcNow();
  return IsActivityOpen(state) && (now >= PrefsStore::GetTime(end) ||
                                   (start != cv_None && now + std::chrono::days(1) < PrefsStore::GetTime(start)));
}
