// Frames of the game, undrawn and as fast as the machine can.
#pragma once

#include "engine/app/app.h"
#include "game/core/tick.h"

inline void PlayFrames(int count) {
  for (; count > 0; --count) {
    engine::app::Frame(1 / 60.0, false);
    TickDispatcher::GetInstance().Dispatch();
  }
}

inline void PlaySeconds(double seconds) { PlayFrames(static_cast<int>(seconds * 60 + 0.5)); }
