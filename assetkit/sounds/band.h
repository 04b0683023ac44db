// The toy band: every sound source of the game as a small physical model, by name. At equal `vel` all of them are about
// equally loud.
#pragma once

#include <functional>
#include <map>
#include <string>

#include "assetkit/sounds/signal.h"

namespace sounds {

// What a recipe says beyond pitch and time: names with numbers.
class Options : public std::map<std::string, float> {
 public:
  float Get(const std::string& name, float otherwise) const {
    auto found = find(name);
    return found == end() ? otherwise : found->second;
  }
};

struct Note {
  float hz, vel, len;  // pitch, strength from 0 to 1, seconds until it is let go
  Options options;
  Random random;
  float Get(const std::string& name, float otherwise) const { return options.Get(name, otherwise); }
};

struct Instrument {
  std::function<Samples(Note&)> play;
  float trim;          // decibels that make it as loud as the others
  float lasts;         // seconds that a note lasts when the recipe does not say
  bool slurs = false;  // notes that touch are played in one breath: the option "slur" holds the pitch before
};

using Band = std::map<std::string, Instrument>;

const Instrument* FindInstrument(const std::string& name);  // null when there is none

// The sections of the band, each in its own file.
void AddBodies(Band& band);   // bars, bells, cups, coins, drums
void AddStrings(Band& band);  // ukulele, harp, bass, felt piano
void AddBreath(Band& band);   // clay flute, rubbed glass
void AddAir(Band& band);      // corks, bubbles, wind, seeds, sparks

}  // namespace sounds
