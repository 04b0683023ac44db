// Who appears in a level: goals that belong together, and others that are easy or hard to tell from them.
//
// New toys come little by little, family by family, as goals first. A toy is a goal again only after others had their
// turn.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "assetkit/levels/toy_box.h"
#include "engine/data/random.h"

namespace levels {

enum class Looks {
  kMixed,
  kDifferent,  // nothing looks like a goal
  kWorld,      // goals belong together, and others come from where they come
  kColour,     // all of one colour, as far as there are as many
};

class Casting {
 public:
  explicit Casting(const ToyBox& box, uint64_t seed);

  struct Cast {
    std::string theme;  // what all goals share; empty for a mixture
    std::vector<const Toy*> goals, others;
  };
  Cast Choose(int level, int goals, int others, Looks looks);  // levels in their order

  void Meet(int level, const std::string& goal);  // a goal of a level made by hand
  int CountKnown(int level) const;                // toys that may appear in this level

 private:
  std::vector<const Toy*> ChooseGoals(int level, int count, Looks looks, std::string* theme);

  std::vector<const Toy*> toys_;  // in the order in which they are met
  std::map<const Toy*, int> last_goal_;
  std::map<std::string, int> last_theme_;
  engine::Random random_;
};

}  // namespace levels
