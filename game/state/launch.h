// What every start of the game does with the player's values: the goods of a new player, the figures of the last
// launch, and the reports about them.
//
// The first start is complete when "Z4K9HasInit" stands; until then the next one does it again. What a damaged store
// lost of a new player's goods comes back, the rest stays.
#pragma once

#include "game/ids/resources.h"

namespace PrefsStore {

void InitEarly();             // before anything else reads a value
void InitOnLaunch();          // after the platform is up, before the economy and the managers
void TrackLaunch(bool cold);  // cold: the game was started; else it came back from the background
void CountActiveDay();        // at midnight: who never closes the game plays on another day

// Figures of this launch, whole numbers.
inline float HoursSinceLastLogin = 0;
inline float LastLaunchPlayMinutes = 0;

void GrantInitialResource(ResKind kind, int amount);

}  // namespace PrefsStore
