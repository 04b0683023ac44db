#include "game/events/lava/lava_mgr.h"

void Orvane_LavaMgr::LevelWon(const WonLevel&) {
  if (IsLavaOpen()) AdvanceLavaStage();
}

void Orvane_LavaMgr::LevelLost() {
  if (IsLavaOpen()) FailLava();
}
