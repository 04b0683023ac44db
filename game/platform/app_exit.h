// Leaving the game, and what is told about it.
#pragma once

#include <string>

namespace PlatformMgr {

void TrackAppExit(const std::string& mode);  // "pause": to the background; "exit": for good
void CloseApp();

}  // namespace PlatformMgr
