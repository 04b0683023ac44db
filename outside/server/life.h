// The life of the made-up players: they settle the world at its first start, come into new teams, chat, ask for lives
// and give them. It is played up to the present before a request is answered, minute by minute, whatever the clock did
// in between, and only in teams with a real player.
#pragma once

#include "outside/server/teams.h"
#include "outside/server/world.h"

namespace server {

void Settle(World& world);
void HandOutBadges(World& world);  // to teams that have none yet: the game may have got them later
void LiveOn(World& world);

// A real player is about to come into a team that nobody watched so far: it gets a past day to look back on.
void WakeUp(World& world, const Team& team);

// Somebody new, who is good enough for the team.
Player Stranger(World& world, int min_level);

}  // namespace server
