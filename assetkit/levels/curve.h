// What the 200 levels are to be like: the first ten by hand, as each teaches something, the others by a curve.
//
// Ten levels are a round: a level to breathe, three that rise, a hard one, and the same again, with an extreme one at
// its end.
#pragma once

#include <vector>

#include "assetkit/levels/level.h"

namespace levels {

constexpr int kLevels = 200;

struct Lesson {
  const char* teaches;
  int seconds;
  std::vector<Some> goals, others;
};
const std::vector<Lesson>& Lessons();  // level 1 on

struct Wish {
  Difficulty difficulty = kNormal;
  double won = 0;    // by the player whom levels are tuned against
  int things = 0;    // on the floor
  int most = 0;      // kinds
  int goals = 0;     // kinds to collect
  double alike = 0;  // -1: nothing looks like a goal; 1: as much as possible does
  double time = 0;   // of what that player needs; people need longer
};
Wish WishFor(int level);

}  // namespace levels
