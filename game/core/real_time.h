// What time it is, as well as the game can know. All others ask TimeUtil, and compare stored moments with it.
//
// While the machine runs, time goes on by itself: who sets the date or the time zone of the device changes nothing
// until the next boot. Then the backend says what time it is, and without it the date does, which may still be as wrong
// as it was. A date that went back, or ahead by more than a day and a half, needs somebody else's word: time goes on
// from where it was until the backend answers or the date fits. A date that lies ahead is also believed when another
// boot finds that it went on for a night.
//
// A game whose backend is this very machine has nobody else to ask: each of its starts goes by the date.
#pragma once

#include "game/core/date_time.h"

namespace RealTime {

inline const DateTime kMade = DateTime::Of(2026, 1, 1);  // the game: an empty battery shows an earlier date

DateTime UtcNow();
int ZoneSeconds();
bool IsKnown();            // false while nobody but the date told how long the machine was off
bool TakeLostRest();       // once after a boot at which time stood still: what comes back by itself is whole again
void Learn(DateTime utc);  // from the backend; its answer may have taken a while, so minutes do not count
void BelieveDate();

}  // namespace RealTime
