// Teams and who is in them.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "outside/server/world.h"

namespace server {

constexpr int kTeamSize = 30;
constexpr int kOpen = 1, kClosed = 2;  // the status of a team

struct Team {
  int64_t id = 0;
  std::string logo, name, description;
  int status = kOpen, min_level = 0;
  int64_t leader = 0, founded = 0;
  int64_t lived = 0;  // 0 while no real player is in it: then nobody watches, and nothing happens
};

struct Member {
  Player player;
  int64_t joined = 0;
};

std::optional<Team> GetTeam(World& world, int64_t id);
std::optional<Team> FindTeam(World& world, const std::string& id);
std::optional<Team> TeamOf(World& world, int64_t player);
std::vector<Member> Members(World& world, int64_t team, int64_t at = 0);  // now, or who was there at a time
int MemberCount(World& world, int64_t team);
std::vector<Team> AllTeams(World& world);

int64_t AddTeam(World& world, const Team& team);
void Enter(World& world, int64_t team, int64_t player, int64_t time);
// He is out. The team gets a new leader where he was it, and ends with its last member.
void Leave(World& world, const Team& team, int64_t player);

void CountHelp(World& world, int64_t team, int64_t player, int64_t time);

}  // namespace server
