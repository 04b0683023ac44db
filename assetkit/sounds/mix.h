// From single notes to a finished stereo clip.
#pragma once

#include "assetkit/sounds/recipe.h"

namespace sounds {

constexpr int kAllParts = -1;

// Plays the notes (of one part, or all) in their room. The same recipe gives the same samples in every build, on any
// number of threads. A loop has exactly its bars' length, and its last notes ring on into its beginning.
Stereo Mix(const Recipe& recipe, int part = kAllParts);

// Ends an effect where it has become inaudible, and fades it there; first and last sample are 0.
void Trim(Stereo& sound, const Recipe& recipe);

// Brings a clip to the loudness that its recipe asks for, with a soft knee: no sample passes -2 dB. Returns the gain.
float Master(Stereo& sound, const Recipe& recipe);

}  // namespace sounds
