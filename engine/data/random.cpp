/*
 * Steps a 64 bit state and mixes it into 32 bit numbers; two generators of this kind are shared by
 * the whole program. Int and Float draw through Next, so what is drawn from one generator shifts
 * its later numbers but not those of the other.
 */
#include "engine/data/random.h"

#include <bit>
#include <random>

namespace engine {

// PCG-XSH-RR 64/32.
void Random::Seed(uint64_t seed) {
  state_ = 0;
  Next();
  state_ += seed;
  Next();
}

uint32_t Random::Next() {
  uint64_t old = state_;
  state_ = old * 6364136223846793005ull + 1442695040888963407ull;
  return std::rotr(static_cast<uint32_t>(((old >> 18) ^ old) >> 27), static_cast<int>(old >> 59));
}

int Random::Int(int low, int end) {
  // An empty range draws nothing, so the sequence stays where it is.
  if (end <= low) return low;
  uint64_t range = static_cast<uint64_t>(static_cast<int64_t>(end) - low);
  // The high half of the product lies in [0, range): for [0, 16) a draw of 0x80000000 gives 8.
  return static_cast<int>(low + static_cast<int64_t>((static_cast<uint64_t>(Next()) * range) >> 32));
}

float Random::Float(float low, float high) { return low + (high - low) * static_cast<float>(Next() / 4294967295.0); }

Random& TheRandom() {
  static Random random;
  return random;
}

Random& LooksRandom() {
  static Random random(2);
  return random;
}

void SeedByChance() {
  std::random_device chance;
  for (Random* random : {&TheRandom(), &LooksRandom()}) random->Seed(uint64_t{chance()} << 32 | chance());
}

std::string NewGuid() {
  std::string text;
  for (int group : {8, 4, 4, 4, 12}) {
    if (!text.empty()) text += '-';
    for (int i = 0; i < group; ++i) text += "0123456789abcdef"[LooksRandom().Int(0, 16)];
  }
  return text;
}

}  // namespace engine
