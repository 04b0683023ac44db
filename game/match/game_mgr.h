// The level that is played.
#pragma once

#include "game/core/singleton.h"

class Orvane_GameMgr final : public Singleton<Orvane_GameMgr> {
 public:
  bool GuideRunning = false;

  void EnterGame(bool editor) {}
  void LeaveGame() {}
  void RefitBoard() {}
};
