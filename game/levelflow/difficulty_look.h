// Pop-ups of a level wear the colours of its difficulty.
#pragma once

#include "game/core/binding.h"
#include "game/ids/levels.h"

void ShowDifficulty(Difficulty difficulty, const UIElement& panel, const UIElement& plate, const UIElement& title);
