// Where a rewarded video may be offered: the publisher answers for each place, under a name of its own.
#pragma once

#include <string>

#include "game/ids/ads.h"

namespace PlatformMgr {

std::string GetVideoNodeName(AdPlacement placement);  // empty for None
bool HasVideoEntry(AdPlacement placement);

}  // namespace PlatformMgr
