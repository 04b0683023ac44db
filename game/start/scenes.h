// The scenes of the game, in order: the first picture; the start with everything that lives to the end; the main
// screen; a level.
#pragma once

void DefineScenes();
