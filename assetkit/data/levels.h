// What levels must keep to, so that they can be won: toys that exist, in threes, each once, and something to collect.
#pragma once

#include <string>

namespace data {

// Throws with every mistake of every level. The catalogue is that of the toys.
void CheckLevels(const std::string& folder, const std::string& catalogue);

}  // namespace data
