// assetkit sounds: turns the recipes of assets/sounds into the clips that the game loads.
//
// NAME.txt becomes NAME.wav: stereo, 48 kHz, 16 bits, with a comment of words: "vary=0.02" (how far the game may change
// its pitch from one time to the next) and "made=..." (from what). A clip whose recipe did not change is left alone.
// A mistake in a recipe, or a clip that misses a limit, is reported with file and reason.
#pragma once

#include <string>

namespace sounds {

// `source` is the folder of all recipes. For a single recipe it writes that clip, and prints how it sounds and how loud
// each of its lines and tracks is alone. Throws std::runtime_error with all mistakes, one a line.
void Build(const std::string& source, const std::string& output);

}  // namespace sounds
