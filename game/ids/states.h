// The states of the game; each has the scene of its name.
#pragma once

#include "game/ids/list.h"

IDS(GameStateId, gv_Init = 0, gv_Start, gv_Main, gv_Game);
