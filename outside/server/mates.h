// Made-up players who act when a test tells them to: a team mate of the real player who came into a team last, or a
// rival in the race that was begun last.
#pragma once

#include <string>
#include <vector>

#include "outside/server/world.h"

namespace server {

// "mate joins", "rival 2 SkyRaceCnt 15" and so on; docs/server.md lists them. Throws a runtime_error for what cannot
// be.
void LetActMate(World& world, const std::vector<std::string>& words);
void LetScoreRival(World& world, const std::vector<std::string>& words);

}  // namespace server
