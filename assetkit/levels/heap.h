// A level played on paper: a heap without physics, in which what lies above covers what lies below.
//
// tests/bench/levels_bench plays the same levels in the real game; the figures in heap.cpp make both agree.
#pragma once

#include "assetkit/levels/level.h"
#include "assetkit/levels/player.h"
#include "engine/data/random.h"

namespace levels {

enum class End { kWon, kBarFull, kTimeUp };

struct Play {
  End end = End::kTimeUp;
  double seconds = 0;  // of the level's clock
  int taps = 0;
  double open = 0;  // things that lay open, on average
};

// assist: per cent of the goals that lie on top.
Play PlayOnPaper(Player player, const Level& level, int assist, engine::Random& random);

struct Odds {
  double won = 0, bar_full = 0, time_up = 0;  // shares of the plays
  double seconds = 0;                         // in which nine of ten won plays were over
};
Odds GuessOdds(Player player, const Level& level, int assist, int plays, uint64_t seed);

}  // namespace levels
