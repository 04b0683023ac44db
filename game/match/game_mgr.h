// The level that is played.
#pragma once

#include "game/core/singleton.h"
#include "game/ids/levels.h"

class Orvane_GameMgr final : public Singleton<Orvane_GameMgr> {
 public:
  bool GuideRunning = false;
  GameMode Mode{};  // of the last level; none before the first
  int Level = 0;

  void EnterGame(bool editor) {}
  void LeaveGame() {}
  void RefitBoard() {}
};
