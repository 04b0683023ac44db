// Chests for stars and for levels. One is paid with what it was won for when it is opened, and not before.
#pragma once

#include <vector>

#include "game/core/prop_config.h"

enum class BoxKind { kStar, kLevel };

namespace Chests {

inline constexpr int kStars = 20;  // for one

std::vector<Orvane_PropConfig> Open(BoxKind kind);
std::vector<Orvane_PropConfig> OpenExtra(BoxKind kind);  // another one, for a video

}  // namespace Chests
