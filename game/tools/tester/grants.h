// What testers may give themselves: all that a player owns, and the counters of the events.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "game/ids/resources.h"

IDS(DebugSpecialProp, ds_Star = 0, ds_Key, ds_Ticket, ds_Cup, ds_Shild, ds_Lollipop, ds_SkyRace, ds_SpaceMission,
    ds_CRScore, ds_WinStreak);

// One line of the list: a kind of what a player owns, a counter, or neither.
struct DebugPropEntry {
  std::string label;
  ResKind kind = fr_None;
  std::optional<DebugSpecialProp> counter;
};

namespace tester {

const std::vector<DebugPropEntry>& GrantEntries();

// False when the counter is at its end, or when the main screen has nothing to show of it.
bool RaiseCounter(DebugSpecialProp counter, int amount);

}  // namespace tester
