// Inside of the interface folder: hands the fingers of a frame to the elements.
#pragma once

#include "engine/ui/pointer.h"

namespace engine::pointer {

void Dispatch(const std::vector<input::Touch>& touches);
void Wheel(glm::vec2 pixel, float notches);  // moves the list that lies there

}  // namespace engine::pointer
