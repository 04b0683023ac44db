// Words about the game around the levels: stored values, clock, network, events, sounds, the log.
#pragma once

namespace drive {

void AddGameWords();

}  // namespace drive
