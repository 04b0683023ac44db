// What happens to the stored values when the game starts: the first run's gifts, the counters of this launch.
#pragma once

#include "game/ids/resources.h"

namespace PrefsStore {

void InitEarly();     // before anything else: language, memory, log
void InitOnLaunch();  // after the device is known
void TrackLaunch(bool cold);

}  // namespace PrefsStore
