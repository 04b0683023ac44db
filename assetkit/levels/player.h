// Two players, always the same, against whom levels are tuned. Both see only what lies open, and use no booster and no
// second chance.
//
// The thoughtful one takes a kind of which he sees enough to make three, the one he holds most of first, goals before
// others; when there is none, a goal; when none lies open, whatever he already holds. One tap in ten goes anywhere. He
// looks before he taps, so the clock can beat him.
//
// The careless one taps quickly: what he holds most of, else a goal, else anything. He never looks whether three can be
// made, so the bar beats him.
#pragma once

#include <vector>

#include "engine/data/random.h"

namespace levels {

enum class Player { kThoughtful, kCareless };

constexpr double TapEvery(Player player) { return player == Player::kThoughtful ? 1.2 : 0.8; }  // seconds
constexpr int kSlots = 7;

// Numbers of each kind.
struct Sight {
  std::vector<int> open;   // that lie open
  std::vector<int> held;   // in the bar
  std::vector<int> goals;  // still to be collected
};

int ChooseKind(Player player, const Sight& sight, engine::Random& random);  // -1 when nothing lies open

}  // namespace levels
