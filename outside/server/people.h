// The made-up players. Everything about them follows from the seed, their number and the time, so nothing of it is
// stored, a clock may jump by years, and the same server shows the same world again.
//
// They play like people: some levels in one go, at least one in each half of a day, never faster than the best real
// pace of one level a minute.
#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "outside/server/fields.h"

namespace server {

struct Win {
  int64_t time;
  int in_a_row;  // with this one, counted from the start of the span that was asked for
  int kind;      // of the level: 0 normal, 1 hard, 2 extremely hard
};

struct Habit;

class People {
 public:
  // `levels` is how many the game has; who has won them all plays rounds.
  People(uint64_t seed, int64_t born, int levels) : seed_(seed), born_(born), levels_(levels) {}

  std::string Name(int person) const;
  std::string Country(int person) const;
  int Level(int person, int64_t now) const;
  int64_t GoldUntil(int person, int64_t now) const;  // his portrait is golden until then; 0 when it is not
  Fields Profile(int person, int64_t now) const;

  // Levels won after `from` and until `to`.
  int Wins(int person, int64_t from, int64_t to) const;
  void EachWin(int person, int64_t from, int64_t to, const std::function<void(const Win&)>& visit) const;

  // The one source of chance of the made-up world: the same numbers give the same answer, from 0 up to `end`.
  int Chance(int end, int64_t a, int64_t b = 0, int64_t c = 0) const;

 private:
  struct Sitting {
    int64_t first;  // time of the first win
    int count;
    int64_t pace;
  };
  const Habit& HabitOf(int person) const;
  int CountOf(int person, const Habit& habit, int64_t half_day) const;
  Sitting SittingOf(int person, const Habit& habit, int64_t half_day) const;

  uint64_t seed_;
  int64_t born_;
  int levels_;
};

}  // namespace server
