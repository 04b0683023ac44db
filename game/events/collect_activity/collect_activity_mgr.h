// The event that hides a thing to collect among the toys of a level.
#pragma once

#include <string>

#include "game/core/singleton.h"
#include "game/events/event.h"

struct Orvane_CollectActivityData {
  std::string NameKey, DescKey;
  std::string ItemKey;  // the toy
};

class Orvane_CollectActivityMgr final : public Singleton<Orvane_CollectActivityMgr>, public GameEvent {
 public:
  void LevelWon(const WonLevel& level) override;

  Orvane_CollectActivityData GetCurrentCollectActivity() const {
    return {"CollectActivity1", "CollectActivityDesc1", "AdorableItems_key"};
  }
  bool HasCollectStageLeft() const { return false; }  // levels hold the thing only while there is a stage to win
};
