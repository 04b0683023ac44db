// The real game in the measuring process: no window, no server, an empty home, time that runs as the measure wants.
#pragma once

#include "game/state/level_config.h"

namespace speed {

void StartGame(bool sound = true);
[[noreturn]] void EndGame();  // and the process
void PlayFrame(bool draw = false);
void PlaySeconds(double seconds);
void ReachMainScreen();
void StartLevel(uint64_t seed);  // 150 things of 17 kinds; returns when they begin to fall
bool PickAny();                  // taps what lies open, as a finger does

}  // namespace speed
