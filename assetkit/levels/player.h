// The player that levels are tuned against. He is always the same: he taps every 0.8 s, sees only what lies open, and
// uses no booster and no second chance. One tap in ten goes anywhere.
//
// Otherwise he takes a kind of which he sees enough to make three, the one he holds most of first, goals before others;
// when there is none, a goal; when none lies open, whatever he already holds.
#pragma once

#include <vector>

#include "engine/data/random.h"

namespace levels {

constexpr double kTapEvery = 0.8;  // seconds
constexpr int kSlots = 7;

// Numbers of each kind.
struct Sight {
  std::vector<int> open;   // that lie open
  std::vector<int> held;   // in the bar
  std::vector<int> goals;  // still to be collected
};

int ChooseKind(const Sight& sight, engine::Random& random);  // -1 when nothing lies open

}  // namespace levels
