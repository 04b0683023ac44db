// What levels must keep to, so that they can be won: toys that exist, in threes, each once, and something to collect.
// lists/level_config.json must say which is the last one.
#pragma once

#include <string>

namespace data {

// Throws with every mistake of every level. The catalogue is that of the toys.
void CheckLevels(const std::string& assets, const std::string& catalogue);

}  // namespace data
