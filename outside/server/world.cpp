/*
 * Finds and creates players in the store and answers what others may know of them. Real and
 * made-up players share one table: a person above 0 sends questions about name, level and profile
 * to world.people, while a real player's answers come from his saved data.
 */
#include "outside/server/world.h"

#include <algorithm>
#include <limits>

#include "engine/data/digest.h"

namespace server {

Player ToPlayer(const Row& row) { return {row.Long(0), row.Text(1), row.Int(2), row.Text(3), row.Text(4)}; }

std::optional<Player> FindHash(World& world, const std::string& hash) {
  std::optional<Row> row = world.store.One("SELECT id, hash, person, country, data FROM players WHERE hash = ?1", hash);
  return row ? std::optional(ToPlayer(*row)) : std::nullopt;
}

std::optional<Player> FindUser(World& world, const std::string& user_id) {
  std::optional<Player> player = FindHash(world, engine::Md5Hex(user_id));
  // The hash is public and only finds the row; the user id itself must also pass the check against
  // the row's id. Made-up players can't log in.
  if (!player || player->MadeUp() || !world.keys.IsUserId(user_id, player->id)) return std::nullopt;
  return player;
}

Player GetPlayer(World& world, int64_t id) {
  // For ids known to exist: a missing row throws bad_optional_access.
  return ToPlayer(world.store.One("SELECT id, hash, person, country, data FROM players WHERE id = ?1", id).value());
}

Player AddPlayer(World& world, const std::string& country) {
  // The hash comes from the user id, which needs the row's id, so the row is stored with an empty
  // hash first.
  world.store.Run("INSERT INTO players (hash, country) VALUES ('', ?1)", country);
  int64_t id = world.store.NewId();
  std::string hash = engine::Md5Hex(world.keys.UserId(id));
  world.store.Run("UPDATE players SET hash = ?1 WHERE id = ?2", hash, id);
  return {id, hash, 0, country, ""};
}

Player AddPerson(World& world, int person) {
  // The same person and seed give the same hash again.
  std::string hash = engine::Md5Hex("person " + std::to_string(person) + " of " + std::to_string(world.rules.seed));
  std::string country = world.people.Country(person);
  world.store.Run("INSERT INTO players (hash, person, country) VALUES (?1, ?2, ?3)", hash, person, country);
  return {world.store.NewId(), hash, person, country, ""};
}

Fields PublicProfile(World& world, const Player& player) {
  if (player.MadeUp()) return world.people.Profile(player.person, world.now);
  return Fields::Read(player.data).Remove("FbId");
}

std::string Nickname(World& world, const Player& player) {
  return player.MadeUp() ? world.people.Name(player.person) : Fields::Read(player.data).Text("Name");
}

int LevelOf(World& world, const Player& player) {
  return player.MadeUp() ? world.people.Level(player.person, world.now)
                         : Fitting(Fields::Read(player.data).Number("CurLevel"));
}

int Fitting(int64_t number) {
  // 3000000000 becomes 2147483647 instead of wrapping to a negative number.
  constexpr int64_t kMost = std::numeric_limits<int32_t>::max();
  return static_cast<int>(std::clamp<int64_t>(number, -kMost, kMost));
}

}  // namespace server
