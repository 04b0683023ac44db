// Random numbers that a seed repeats, on every machine. Rules draw from TheRandom, mere looks (particles, sparkles) from
// LooksRandom, so that a changed effect never changes a game.
#pragma once

#include <cstdint>

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  uint32_t Next();
  int Int(int low, int end);          // [low, end); low when the range is empty
  float Float(float low, float high);  // both ends included
  float Unit() { return Float(0, 1); }

 private:
  uint64_t state_ = 0;
};

Random& TheRandom();
Random& LooksRandom();

}  // namespace engine
