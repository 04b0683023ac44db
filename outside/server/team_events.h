// The two events in which a team plays together: the battle from Friday to Monday, the treasure from Monday to Friday,
// both changing at 08:00 UTC. An event is known by its start.
#pragma once

#include <cstdint>
#include <optional>

#include "outside/server/world.h"

namespace server {

enum class EventKind { kBattle, kTreasure };

struct TeamEvent {
  EventKind kind;
  int64_t start, end;
};

std::optional<TeamEvent> RunningEvent(EventKind kind, int64_t now);

// Points count for the team in which the player is now, while the event runs.
void AddPoints(World& world, int64_t player, EventKind kind, int64_t points);

}  // namespace server
