// Groups of players who race each other. Made-up ones fill the places that no real player takes.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "outside/server/world.h"

namespace server {

struct Race {
  int64_t id = 0;
  bool senior = false;
  int category = 0, level = 0;
  int64_t start = 0, end = 0;
};

struct Racer {
  Player player;
  int64_t joined = 0;
  Fields data;  // as uploaded; for a made-up one, what he has won so far
};

std::optional<Race> FindRace(World& world, const std::string& id, int category, bool senior);
// The one that the player is in, as long as it is not decided for him.
std::optional<Race> CurrentRace(World& world, const Race& wanted, int64_t player);
Race EnterRace(World& world, const Race& wanted, const Player& player, const Fields& data);
std::vector<Racer> RacersOf(World& world, const Race& race);
// Adds to what the player has uploaded so far; false when he is not in the race, or it becomes too long.
bool SaveRacer(World& world, int64_t race, int64_t player, const Fields& data);

}  // namespace server
