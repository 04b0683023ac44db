// Time that really passed, whatever the player does to the date and the time zone of the device.
//
// While the machine runs it counts by itself. Only after it was started anew the date has to tell how long it was off.
// A date that turns out to have been ahead is not asked again before the machine ran for a day. So a wrong clock gives
// nothing, or something once, and who sets it right loses nothing that he had.
#pragma once

#include "game/core/date_time.h"
#include "game/ids/keys.h"

namespace HonestTime {

double Seconds();  // since the game was first started, also while it was closed

// Whether a new day began since this was last true. A day begins when the clock comes to `from`, a time of day; `now`
// is the local clock or UTC. `checked` is where the caller keeps when it asked last; it writes that itself, afterwards.
bool TakeNewDay(PrefKey checked, DateTime now, Ticks from = {});

// A wait, as for free coins. `end` keeps its end by the local clock, for whoever reads the stored values. What is left
// is 0 or less when it is over, and never more than `longest`.
void StartWait(PrefKey end, Ticks length);
double SecondsToWait(PrefKey end, Ticks longest);

}  // namespace HonestTime
