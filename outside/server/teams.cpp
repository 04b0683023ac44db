/*
 * Keeps teams and their memberships in the store and turns rows into Team and Member values. A
 * membership begins with Enter and stays as a row after Leave, which only stamps its gone time;
 * gone = 0 is what marks somebody as still in. That is why Members can answer for a past moment,
 * while TeamOf and MemberCount look at open rows alone.
 */
#include "outside/server/teams.h"

#include <cstdlib>

#include "outside/server/board.h"

namespace server {
namespace {

// Reads by position, so a query that ends here has to select its nine columns in exactly this
// order.
Team ToTeam(const Row& row) {
  return {row.Long(0), row.Text(1), row.Text(2), row.Text(3), row.Int(4),
          row.Int(5),  row.Long(6), row.Long(7), row.Long(8)};
}

std::optional<Team> ToTeam(const std::optional<Row>& row) { return row ? std::optional(ToTeam(*row)) : std::nullopt; }

}  // namespace

std::optional<Team> GetTeam(World& world, int64_t id) {
  return ToTeam(world.store.One(
      "SELECT id, logo, name, description, status, min_level, leader, founded, lived FROM teams WHERE id = ?1", id));
}

std::optional<Team> FindTeam(World& world, const std::string& id) {
  char* end = nullptr;
  int64_t number = std::strtoll(id.c_str(), &end, 10);
  // The whole text has to be a number: "12" finds team 12, while "12a" and "" find nothing.
  return end != id.c_str() && !*end ? GetTeam(world, number) : std::nullopt;
}

std::optional<Team> TeamOf(World& world, int64_t player) {
  return ToTeam(
      world.store.One("SELECT t.id, logo, name, description, status, min_level, leader, founded, lived FROM members m "
                      "JOIN teams t ON t.id = m.team WHERE m.player = ?1 AND m.gone = 0",
                      player));
}

std::vector<Team> AllTeams(World& world) {
  std::vector<Team> teams;
  for (const Row& row : world.store.Rows(
           "SELECT id, logo, name, description, status, min_level, leader, founded, lived FROM teams ORDER BY id")) {
    teams.push_back(ToTeam(row));
  }
  return teams;
}

std::vector<Member> Members(World& world, int64_t team, int64_t at) {
  std::vector<Member> members;
  // With a time, somebody who joined at 100 and left at 200 is listed for 100 and 199 but not for
  // 200. The first five columns are those ToPlayer expects, which leaves joined as number 5.
  for (const Row& row :
       world.store.Rows("SELECT p.id, hash, person, country, data, joined FROM members m "
                        "JOIN players p ON p.id = m.player WHERE m.team = ?1 AND "
                        "CASE ?2 WHEN 0 THEN gone = 0 ELSE joined <= ?2 AND (gone = 0 OR gone > ?2) END "
                        "ORDER BY m.id",
                        team, at)) {
    members.push_back({ToPlayer(row), row.Long(5)});
  }
  return members;
}

int MemberCount(World& world, int64_t team) {
  return static_cast<int>(world.store.Number("SELECT COUNT(*) FROM members WHERE team = ?1 AND gone = 0", team));
}

// The id in team is ignored and the new one returned. The leader gets no members row here; that
// takes a call of Enter.
int64_t AddTeam(World& world, const Team& team) {
  world.store.Run(
      "INSERT INTO teams (logo, name, description, status, min_level, leader, founded, lived) "
      "VALUES (?1, ?2, ?3, ?4, ?5, ?6, ?7, ?8)",
      team.logo, team.name, team.description, team.status, team.min_level, team.leader, team.founded, team.lived);
  return world.store.NewId();
}

void Enter(World& world, int64_t team, int64_t player, int64_t time) {
  world.store.Run("INSERT INTO members (team, player, joined) VALUES (?1, ?2, ?3)", team, player, time);
}

void Leave(World& world, const Team& team, int64_t player) {
  // He counts as there until now, so a battle that ended before still lists him.
  world.store.Run("UPDATE members SET gone = ?1, admin = 0 WHERE player = ?2 AND gone = 0", world.now, player);
  world.store.Run("DELETE FROM messages WHERE team = ?1 AND sender = ?2 AND category = ?3", team.id, player,
                  int{kHelp});
  // Real players come before made-up ones, admins before others, then who has been there longest.
  std::optional<Row> next = world.store.One(
      "SELECT p.id, p.person FROM members m JOIN players p ON p.id = m.player WHERE m.team = ?1 AND m.gone = 0 "
      "ORDER BY p.person > 0, m.admin DESC, m.id LIMIT 1",
      team.id);
  // The leaver's row is closed by now, so he can't be picked as next himself.
  if (!next) {
    world.store.Run("DELETE FROM teams WHERE id = ?1", team.id);
    return;
  }
  if (team.leader == player) world.store.Run("UPDATE teams SET leader = ?1 WHERE id = ?2", next->Long(0), team.id);
  // Real players sort first, so a made-up one in front means that no real one is left.
  if (next->Int(1) > 0) world.store.Run("UPDATE teams SET lived = 0 WHERE id = ?1", team.id);
}

void CountHelp(World& world, int64_t team, int64_t player, int64_t time) {
  // All times of one week share a StartOfWeek, so the first help makes a row with 1 and later ones
  // raise it.
  world.store.Run("INSERT INTO helps VALUES (?1, ?2, ?3, 1) ON CONFLICT DO UPDATE SET lives = lives + 1",
                  StartOfWeek(time), team, player);
}

}  // namespace server
