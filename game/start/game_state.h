// The game is in one state at a time, the main screen or a level, and each state has a scene of its own. A switch
// closes every view, ends the tasks of the old state, loads the new scene and opens what belongs to it, with input
// locked and a curtain in front. Requests during a switch are dropped.
#pragma once

#include "game/core/args.h"
#include "game/ids/states.h"

namespace GameStateMgr {

GameStateId CurrentState();
bool IsSwitching();

// gv_Game takes one argument: true opens the level editor instead of the current level.
void SwitchState(GameStateId target, const Args& args = {});

}  // namespace GameStateMgr
