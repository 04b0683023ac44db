// What made-up players are called and what they say. Names hold letters, digits and blanks, 11 at most; lines hold what
// the game lets a player type. {0} is the name of whoever is spoken to.
#pragma once

#include <span>

namespace server {

struct Country {
  const char* code;  // the language that a login names
  int share;         // of the players, in twelfths
  std::span<const char* const> names;
};
std::span<const Country> Countries();

struct TeamTexts {
  const char* name;
  const char* description;
};
std::span<const TeamTexts> TeamNames();

enum class Talk { kAny, kBattle, kTreasure, kWelcome, kHello, kQuestion, kThanks, kArrival };
std::span<const char* const> Lines(Talk talk);

}  // namespace server
