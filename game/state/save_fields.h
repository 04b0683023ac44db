// What the backend keeps of a player: the fields of a save, and those that the rivals in an event's group see.
#pragma once

#include "game/backend/wrapper/haldor_define.h"

namespace ResourceMgr {

HaldorDefine::DataFields BuildSaveData();
HaldorDefine::DataFields BuildGroupData(HaldorDefine::DataFields own);  // with the event's own fields at the end

}  // namespace ResourceMgr
