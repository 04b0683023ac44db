// The kinds of remote parameters; asset and remote setting bear the name.
#pragma once

#include "game/ids/list.h"

IDS(GlobalConfigId, gl_gift = 0, gl_user_level_policy, gl_misc_config, gl_version, gl_graduate_activity_endtime,
    gl_orders, gl_grid_area_policy, gl_team_treasure, gl_device_level_policy);
