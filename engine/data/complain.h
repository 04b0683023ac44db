// The engine's own voice: what a player or developer must hear even with the game's log switched off. A missing
// picture, a damaged store, no sound device. Goes to standard error, each text once.
#pragma once

#include <string>

namespace engine {

void Complain(const std::string& text);

}  // namespace engine
