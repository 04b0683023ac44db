// A small warm room: a few early reflections, then eight delay lines that feed each other, without metallic ringing.
#pragma once

#include <array>

#include "assetkit/sounds/signal.h"

namespace sounds {

class Room {
 public:
  explicit Room(float size);  // 1 is a living room that rings for 0.75 s

  // Takes one sample for each ear and gives what comes back from the walls.
  std::array<float, 2> Step(const std::array<float, 2>& in);

 private:
  static constexpr size_t kLines = 8, kEarly = 6, kEarlyLength = 4096;

  struct Line {
    Samples samples;
    size_t at = 0;
    float feed = 0, damped = 0;
  };
  struct Ear {
    Samples heard = Samples(kEarlyLength);
    std::array<size_t, kEarly> taps = {};
    float soft = 0;
  };
  std::array<Line, kLines> lines_;
  std::array<Ear, 2> ears_;
  size_t now_ = 0;
};

}  // namespace sounds
