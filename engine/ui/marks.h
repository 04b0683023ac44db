// Inside of the interface folder: marks by which a walk over the tree knows its components without asking each for its
// type.
#pragma once

#include <cstdint>

namespace engine::marks {

enum : uint8_t { kGraphic = 1, kGraphicEffect, kCanvas, kRaycaster, kGroup, kMask, kLayout, kTarget };

}  // namespace engine::marks
