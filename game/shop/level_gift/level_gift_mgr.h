// Six packs that levels open. Each is sold once.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class LevelGiftMgr final : public Singleton<LevelGiftMgr>, public GameEvent {
 public:
  void Start() override;
};
