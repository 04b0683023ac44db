// A sound recipe: the text file of one clip, read into single notes. docs/sounds.md tells the format.
#pragma once

#include <string>
#include <vector>

#include "assetkit/sounds/band.h"

namespace sounds {

struct Event {
  double at = 0;  // seconds
  const Instrument* instrument = nullptr;
  float hz = 0, vel = 0, len = 0;
  int part = 0;  // its line or track
  Options options;
};

struct Recipe {
  std::string name;  // of the clip and of its file
  Options clip;      // what the line "clip" says of the whole
  std::vector<Event> events;
  std::vector<std::string> parts;  // the lines and tracks, for reports

  bool Loops() const { return clip.Get("loop", 0) > 0; }
  float Loudness() const { return clip.Get("loud", -20); }
  double Beats(double beat) const;  // seconds at which a beat falls: swing delays the second half of every beat
  double LoopSeconds() const { return Beats(clip.Get("bars", 32) * 4); }
};

// Throws std::runtime_error "file:line: reason".
Recipe ReadRecipe(const std::string& file, const std::string& text);

}  // namespace sounds
