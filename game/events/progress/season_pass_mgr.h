// The season pass: a track of rewards that stars from won levels unlock.
#pragma once

#include "game/core/singleton.h"
#include "game/state/timed_activity.h"

class Orvane_SeasonPassMgr final : public Singleton<Orvane_SeasonPassMgr>, public ITimedActivity {
 public:
  bool IsSeasonOpen() const { return IsActivityOpen(cv_Z4K9SeasonState); }
  bool HasSeasonTimeLeft() const { return TimeUtil::GetLocalNow() < PrefsStore::GetTime(cv_Z4K9SeasonEndTime); }
  void CheckExpire() override {}  // the main screen ends a season
};
