// What every sound is made of: samples, decibels, chance and one filter.
#pragma once

#include <algorithm>
#include <cmath>
#include <vector>

#include "engine/data/random.h"

namespace sounds {

constexpr float kRate = 48000;       // samples a second
constexpr float kTurn = 6.2831853f;  // a full turn
using Samples = std::vector<float>;
using engine::Random;

struct Stereo {
  Samples left, right;
  size_t Size() const { return left.size(); }
};

inline float Gain(float decibels) { return std::pow(10.f, decibels / 20); }
inline size_t Count(float seconds) { return static_cast<size_t>(seconds * kRate); }

inline float Noise(Random& random) { return random.Float(-1, 1); }
// Mostly near 0, never beyond 2: how far a hand misses. Deviation 0.58.
inline float Miss(Random& random) { return random.Unit() + random.Unit() + random.Unit() + random.Unit() - 2; }

// State-variable filter: one step gives low, band and high pass at once.
class Filter {
 public:
  float low = 0, band = 0, high = 0;

  void Step(float x, float hz, float q) {
    if (hz != tuned_) {
      tuned_ = hz;
      g_ = std::tan(kTurn / 2 * std::min(hz, 20000.f) / kRate);
    }
    float k = 1 / q;
    band = (a_ + g_ * (x - b_)) / (1 + g_ * (g_ + k));
    low = b_ + g_ * band;
    high = x - k * band - low;
    a_ = 2 * band - a_;
    b_ = 2 * low - b_;
  }

 private:
  float a_ = 0, b_ = 0, tuned_ = -1, g_ = 0;
};

}  // namespace sounds
