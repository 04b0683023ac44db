// The way to the level view of what is played next.
#pragma once

#include "engine/app/task.h"
#include "game/ids/views.h"

namespace CommonUtil {

void OpenNextLevelView();  // after the last one a toast says so
engine::Task CloseAndOpenNextLevel(UIViewId id);

}  // namespace CommonUtil
