// What every operation works on, and the players in it. Time stands still while one request is answered.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "outside/server/clock.h"
#include "outside/server/fields.h"
#include "outside/server/keys.h"
#include "outside/server/people.h"
#include "outside/server/store.h"

namespace server {

// From the settings: "backend" is shared with the game, "server" is ours.
struct Rules {
  std::string project = "Quorynth";
  uint8_t scrambling_key = 90;
  uint64_t seed = 1;
  int levels = 300;                 // that the game has
  std::vector<std::string> badges;  // that made-up teams carry
  std::string latest_version;       // of the game; players of another one are told of it. Empty: nobody is
};

struct World {
  Rules rules;
  Keys keys;
  Store store;
  People people;
  Clock clock;
  int64_t now = 0;

  // A number that outlives the program.
  int64_t Remembered(const std::string& name) { return store.Number("SELECT value FROM meta WHERE name = ?1", name); }
  void Remember(const std::string& name, int64_t value) {
    store.Run("INSERT OR REPLACE INTO meta VALUES (?1, ?2)", name, value);
  }
  void RememberClock() {
    Remember("clock shift", clock.Shift());
    Remember("clock stopped", clock.Stopped());
  }
};

struct Player {
  int64_t id = 0;
  std::string hash;  // the name that others know him by
  int person = 0;    // above 0 for a made-up one
  std::string country;
  std::string data;  // the saved profile

  bool MadeUp() const { return person > 0; }
};

std::optional<Player> FindUser(World& world, const std::string& user_id);  // the only proof of identity there is
std::optional<Player> FindHash(World& world, const std::string& hash);
Player GetPlayer(World& world, int64_t id);
Player ToPlayer(const Row& row);  // whose first columns are id, hash, person, country and data
Player AddPlayer(World& world, const std::string& country);
Player AddPerson(World& world, int person);

// The profile as everybody may see it. An account id of another service logs its owner in, so it never goes out.
Fields PublicProfile(World& world, const Player& player);
std::string Nickname(World& world, const Player& player);
int LevelOf(World& world, const Player& player);

// Sums of years of play still have to fit what the game reads.
int Fitting(int64_t number);

}  // namespace server
