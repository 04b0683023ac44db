// Random numbers that a seed repeats, on every machine. Rules draw from TheRandom, mere looks (particles, sparkles)
// from LooksRandom, so that a changed effect never changes a game.
#pragma once

#include <cstdint>
#include <string>

namespace engine {

class Random {
 public:
  explicit Random(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  uint32_t Next();
  int Int(int low, int end);           // [low, end); low when the range is empty
  float Float(float low, float high);  // both ends included
  float Unit() { return Float(0, 1); }

 private:
  uint64_t state_ = 0;
};

Random& TheRandom();
Random& LooksRandom();
// Both start with fixed seeds; this makes every start of the game another one.
void SeedByChance();

// 32 digits in groups of 8, 4, 4, 4 and 12, in lower case; from LooksRandom.
std::string NewGuid();

}  // namespace engine
