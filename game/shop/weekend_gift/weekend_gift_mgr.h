// The pack that is sold from Friday to Monday. None is offered yet.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_WeekendGiftMgr final : public Singleton<Orvane_WeekendGiftMgr>, public GameEvent {
 public:
  bool IsWeekendGiftActive() const { return IsActivityOpen(cv_Z4K9WeekendGiftState); }
  void CheckExpire() override {}
};
