// How a finished clip sounds, in numbers, and what of it would disturb a player.
#pragma once

#include <string>
#include <vector>

#include "assetkit/sounds/signal.h"

namespace sounds {

// LUFS after ITU-R BS.1770. A loop counts as a whole without its pauses, an effect by its loudest 0.4 s.
float Loudness(const Stereo& sound, bool loop);

struct Measures {
  float seconds;
  float loudness;  // LUFS
  float peak;      // dB, between the samples too
  float offset;    // dB of the mean (DC)
  float edge;      // step at the ends
  float mono;      // dB lost when both channels go to one speaker
  float phone;     // LU lost on a phone's speaker, which plays nothing below 450 Hz
  float harsh;     // dB of what lies between 2 and 5 kHz, against the whole
  float beep;      // share of the strongest partial
};

Measures Measure(const Stereo& sound, bool loop);

// What lies outside its limits, in words; empty for a good clip.
std::vector<std::string> Misses(const Measures& measures, float wanted_loudness);

}  // namespace sounds
