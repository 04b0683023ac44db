/*
 * Picks the kind that a simulated player taps next: each open kind gets a worth, the highest wins,
 * and equals are drawn by lot.
 */
#include "assetkit/levels/player.h"

#include <cstddef>
#include <numeric>

namespace levels {

int ChooseKind(Player player, const Sight& sight, engine::Random& random) {
  const bool careless = player == Player::kCareless;
  const int kinds = static_cast<int>(sight.open.size());
  int open = std::accumulate(sight.open.begin(), sight.open.end(), 0);
  if (open == 0) return -1;
  // Each thing that lies open has the same chance.
  auto anything = [&] {
    int kind = 0;
    // With open {2, 0, 3}, draws 0 and 1 give kind 0, and draws 2 to 4 give kind 2.
    for (int thing = random.Int(0, open); (thing -= sight.open[static_cast<size_t>(kind)]) >= 0;) ++kind;
    return kind;
  };
  if (!careless && random.Int(0, 10) == 0) return anything();

  int best = -1, best_worth = -1, equals = 0;
  for (int i = 0; i < kinds; ++i) {
    auto kind = static_cast<size_t>(i);
    if (sight.open[kind] == 0) continue;
    bool goal = sight.goals[kind] > 0;
    int held = sight.held[kind] % 3;
    // For the thoughtful player, two held and one open are worth 120, a goal with none held and
    // three open 101, a goal with one held and one open 51.
    int worth = careless ? 2 * held + goal : held + sight.open[kind] >= 3 ? 100 + 10 * held + goal : 50 * goal + held;
    if (worth > best_worth) {
      best_worth = worth;
      equals = 0;
    }
    if (worth == best_worth && random.Int(0, ++equals) == 0) best = i;  // each of the equals has the same chance
  }
  // A best worth of 0 means that no open kind is a goal or is held in part.
  return best_worth > 0 ? best : anything();
}

}  // namespace levels
