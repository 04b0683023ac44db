// What the backend keeps of a player: the fields of a save, and those that the rivals in an event's group see.
#pragma once

#include "game/backend/wrapper/haldor_define.h"

namespace ResourceMgr {

HaldorDefine::DataFields BuildSaveData();
HaldorDefine::DataFields BuildGraduateGroupData();
HaldorDefine::DataFields BuildCupGroupData();
HaldorDefine::DataFields BuildSkyRaceGroupData();
HaldorDefine::DataFields BuildSpaceMissionGroupData();

}  // namespace ResourceMgr
