// "assetkit levels build/assets/toys .": writes the game's levels, and what they are like into docs/levels.md.
//
// The same toys give the same levels. Only counts decide how hard a level is on paper, so these are found first, each
// level for itself and on all cores; then the toys are cast, level after level.
#pragma once

#include <string>
#include <vector>

#include "assetkit/levels/heap.h"
#include "assetkit/levels/toy_box.h"

namespace levels {

struct MadeLevel {
  Level level;
  std::string note;                   // what it teaches, or its theme
  Odds thoughtful, careless, helped;  // helped: the careless one after the failures that bring help
};
std::vector<MadeLevel> MakeLevels(const ToyBox& toys, int count);

void GenerateLevels(const std::string& toys, const std::string& project);

}  // namespace levels
