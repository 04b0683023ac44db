// What most files of the game include of ours, read once for all of them (CMakeLists.txt): a change here compiles the
// whole game anew. Files include what they use all the same.
#pragma once

#include <deque>

#include "engine/common_headers.h"
#include "engine/motion/tween.h"
#include "engine/scene/object.h"
#include "engine/ui/controls.h"
#include "game/core/binding.h"
#include "game/core/event_system.h"
#include "game/core/prefs_store.h"
#include "game/core/prop_config.h"
#include "game/core/res_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/time_util.h"
#include "game/core/ui_mgr.h"
#include "game/core/widget_list.h"
