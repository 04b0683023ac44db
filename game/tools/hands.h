// What a player would tap: the buttons of the view that lies in front, found by their names.
#pragma once

#include <glm/vec2.hpp>
#include <optional>
#include <span>

#include "game/ids/views.h"

namespace hands {

constexpr double kHold = 1.1;  // seconds, for what wants a long press

UIViewId FrontView();
bool PopupInFront();  // something lies over the main screen or the level
// The middle of the first that is shown, in pixels, or of a later one; none when the view has none of them.
std::optional<glm::vec2> FindButton(std::span<const char* const> names, int later = 0);
std::optional<glm::vec2> FindAnything();  // of the view's elements, one that hears a tap

}  // namespace hands
