#include "assetkit/levels/player.h"

#include <cstddef>
#include <numeric>

namespace levels {

int ChooseKind(const Sight& sight, engine::Random& random) {
  const int kinds = static_cast<int>(sight.open.size());
  int open = std::accumulate(sight.open.begin(), sight.open.end(), 0);
  if (open == 0) return -1;
  if (random.Int(0, 10) == 0) {
    int kind = 0;
    for (int thing = random.Int(0, open); (thing -= sight.open[static_cast<size_t>(kind)]) >= 0;) ++kind;
    return kind;
  }

  int best = -1, best_worth = -1, equals = 0;
  for (int i = 0; i < kinds; ++i) {
    auto kind = static_cast<size_t>(i);
    if (sight.open[kind] == 0) continue;
    bool goal = sight.goals[kind] > 0;
    int held = sight.held[kind] % 3;
    int worth = held + sight.open[kind] >= 3 ? 100 + 10 * held + goal : 50 * goal + held;
    if (worth > best_worth) {
      best_worth = worth;
      equals = 0;
    }
    if (worth == best_worth && random.Int(0, ++equals) == 0) best = i;  // each of the equals has the same chance
  }
  return best;
}

}  // namespace levels
