// Words about the game around the levels: stored values, clock, network, events, sounds, the log.
#pragma once

#include <string>

namespace drive {

void AddGameWords();

// What the device's clock shows, in its zone: "2026-03-10 09:00:00", or the day alone. False when it is no moment.
bool SetLocalClock(const std::string& moment);
bool SetZone(const std::string& zone);  // "+02:00"

}  // namespace drive
