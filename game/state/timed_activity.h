// Events and privileges that end by themselves: the activity ticker looks at them once a second.
#pragma once

#include "game/core/prefs_store.h"
#include "game/core/time_util.h"

class ITimedActivity {
 public:
  virtual ~ITimedActivity() = default;
  virtual void CheckExpire() = 0;
};

// Most events run while a stored state is above 0; past their stored end (UTC) they stay open until somebody settles
// them.
inline bool IsActivityOpen(PrefKey state) { return PrefsStore::GetInt(state) > 0; }
inline bool IsActivityEnded(PrefKey state, PrefKey end) {
  return IsActivityOpen(state) && TimeUtil::GetUtcNow() >= PrefsStore::GetTime(end);
}
