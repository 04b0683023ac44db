// Gifts that a player may share with his team. Each player gets an id of his own for each of them, with the launch.
#pragma once

#include <array>
#include <string>

#include "outside/server/world.h"

namespace server {

inline constexpr std::array<const char*, 4> kStrategies = {"Passport", "TeamGiftLevel1", "TeamGiftLevel2",
                                                           "TeamGiftLevel3"};

inline std::string StrategyId(const World& world, int64_t player, size_t strategy) {
  return world.keys.Digest(kStrategies[strategy], std::to_string(player));
}

// Which one it is; -1 when the id was not given to this player.
inline int FindStrategy(const World& world, int64_t player, const std::string& id) {
  for (size_t i = 0; i < kStrategies.size(); ++i) {
    if (StrategyId(world, player, i) == id) return static_cast<int>(i);
  }
  return -1;
}

}  // namespace server
