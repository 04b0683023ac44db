// What the 200 levels are to be like: the first ten by hand, as each teaches something, the others by a curve.
//
// Ten levels are a round: a feast to breathe, three of different character, a hard one, and the same again, with an
// extreme one at its end. The characters come one after another, so that there is always something new to meet.
#pragma once

#include <vector>

#include "assetkit/levels/casting.h"
#include "assetkit/levels/level.h"
#include "assetkit/levels/player.h"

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
  Looks looks = Looks::kMixed;
  int things = 0;                      // on the floor
  int goals = 0;                       // kinds to collect
  double wanted = 0.3;                 // share of the things that are goals
  Player against = Player::kCareless;  // whose
  double won = 0;                      // share of won plays, without a clock, says how many kinds there are
  double time = 0;                     // of what the thoughtful player needs; less than 1 is a race
  int ease = 3;                        // help comes after so many failures
};
Wish WishFor(int level);

}  // namespace levels
