// The pack that is sold from Friday to Monday. None is offered yet.
#pragma once

#include "game/core/singleton.h"
#include "game/state/timed_activity.h"

class Orvane_WeekendGiftMgr final : public Singleton<Orvane_WeekendGiftMgr>, public ITimedActivity {
 public:
  bool IsWeekendGiftActive() const { return IsActivityOpen(cv_Z4K9WeekendGiftState); }
  void CheckExpire() override {}
};
