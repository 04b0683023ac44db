// The weekly chain of packs, most of them free. No week has opened yet.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class Orvane_EndlessTreasureMgr final : public Singleton<Orvane_EndlessTreasureMgr>, public GameEvent {
 public:
  bool IsEndlessTreasureOpen() const { return IsActivityOpen(cv_Z4K9EndLessTreasureState); }
  void CheckExpire() override {}
};
