// The way to the level view of what is played next.
#pragma once

#include "engine/app/task.h"
#include "game/core/args.h"
#include "game/ids/levels.h"
#include "game/ids/views.h"

namespace CommonUtil {

// What the level view is asked for: a round while they are played, or the next level; nothing after the last one.
Args NextLevel();
Difficulty ShownDifficulty(GameMode mode, int number);  // of a level or round: operators may hide it

void OpenNextLevelView();  // after the last one a toast says so
engine::Task CloseAndOpenNextLevel(UIViewId id);

// Whoever has no life is sold some, and comes back to the view, with its arguments. False when there is one.
bool SellLives(UIViewId back_to, Args args = {});

}  // namespace CommonUtil
