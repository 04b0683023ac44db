// Things ring because something pushed them. A body is a set of damped resonances; a finger or mallet pushes it for
// about a millisecond; what rings on is the sound. A harder hit is a shorter push, and a shorter push is brighter.
#pragma once

#include <vector>

#include "assetkit/sounds/signal.h"

namespace sounds {

struct Mode {
  float hz, gain, t60;  // t60: seconds until it is 60 dB quieter
};

constexpr float kNever = 1e6f;

// Adds every mode, driven by `force`, to `out`. After `release` seconds a finger mutes them within `muted`.
void Ring(Samples& out, const Samples& force, const std::vector<Mode>& modes, float release = kNever,
          float muted = .1f);

// A push of `ms` milliseconds, with the scratch of the surfaces. A mode at `hz` answers it with amplitude 1, however
// soft or hard it is.
Samples Push(float ms, float scratch, float hz, Random& random);

// What belongs to the touch and not to the pitch: the box, frame or table below answers, and skin, felt or nail scrapes
// for some milliseconds. The gains of the box are decibels. Without this noise every instrument turns into a beep.
void Touch(Samples& out, std::vector<Mode> box, float ms, float scrape, float loudness, Random& random);

}  // namespace sounds
