#include "assetkit/levels/curve.h"

#include <algorithm>
#include <cmath>
#include <iterator>

namespace levels {

// clang-format off
// Few kinds, all of them of different colours.
const std::vector<Lesson>& Lessons() {
  static const std::vector<Lesson> lessons = {
      {"to tap three alike",
       300,
       {{"AdorableItems_watermelon", 3}, {"Food_apple", 3}},
       {{"Toys_duck", 3}}},
      {"that things lie in a heap, and not all are wanted",
       240,
       {{"Food_carrot", 6}, {"Toys_duck", 3}},
       {{"AdorableItems_watermelon", 3}, {"Vehicles_car", 6}, {"Food_donut", 6}}},
      {"the magnet, which fetches what is wanted",
       240,
       {{"Food_donut", 9}, {"Food_strawberry", 6}},
       {{"Animals_frog", 6}, {"Food_banana", 6}, {"Kitchen_mug", 6}, {"Sea_whale", 6}, {"Food_grapes", 3}}},
      {"to collect three things at once",
       240,
       {{"Toys_dice", 6}, {"Animals_bee", 6}, {"Food_apple", 6}},
       {{"Sea_octopus", 6}, {"Vehicles_car", 6}, {"Sea_whale", 6}, {"Animals_pig", 6}, {"Food_carrot", 6}}},
      {"the fan, which stirs a deep heap",
       240,
       {{"Animals_pig", 9}, {"Food_grapes", 9}},
       {{"Animals_frog", 9}, {"Food_banana", 9}, {"Vehicles_car", 9}, {"Kitchen_mug", 9}, {"Animals_penguin", 9},
        {"Food_carrot", 9}}},
      {"to enjoy it: ducks, and nothing but ducks",
       240,
       {{"Toys_duck", 18}},
       {{"Food_strawberry", 6}, {"Food_apple", 6}, {"Sea_whale", 6}, {"Food_donut", 6}, {"Vehicles_ufo", 6},
        {"Food_carrot", 6}, {"Toys_gem", 6}}},
      {"the frost, which stops a short clock",
       120,
       {{"Food_icecream", 9}, {"Animals_penguin", 9}},
       {{"Food_cherries", 6}, {"Vehicles_bus", 6}, {"Garden_cactus", 6}, {"Animals_turtle", 6}, {"Sea_octopus", 6},
        {"Garden_tulip", 6}, {"Animals_cat", 6}, {"Animals_bear", 6}}},
      {"to collect four things at once",
       240,
       {{"Food_strawberry", 6}, {"Food_banana", 6}, {"Food_grapes", 6}, {"Food_apple", 6}},
       {{"Toys_robot", 3}, {"Animals_dino", 3}, {"Animals_pig", 3}, {"Sport_basketball", 3}, {"Animals_rabbit", 3},
        {"Music_guitar", 3}, {"Toys_dice", 3}, {"Vehicles_helicopter", 3}}},
      {"to take back, as many kinds fill the bar",
       240,
       {{"Food_burger", 6}, {"Food_cupcake", 6}, {"Food_cherries", 6}},
       {{"Kitchen_toaster", 3}, {"Animals_penguin", 3}, {"Animals_snail", 3}, {"Garden_butterfly", 3},
        {"Animals_bear", 3}, {"Animals_frog", 3}, {"Toys_star", 3}, {"Toys_ball", 3}, {"Vehicles_plane", 3},
        {"Garden_pumpkin", 3}, {"Sea_whale", 3}, {"Animals_pig", 3}}},
      {"the lightning, which strikes before the first tap",
       210,
       {{"Toys_gift", 9}, {"Sport_trophy", 9}, {"Music_drum", 9}},
       {{"Food_cupcake", 3}, {"Home_candle", 3}, {"Garden_cactus", 3}, {"Animals_cat", 3}, {"Toys_gem", 3},
        {"Food_lollipop", 3}, {"Animals_bear", 3}, {"Food_popcorn", 3}, {"Toys_blocks", 3}, {"Sea_crab", 3}}},
  };
  return lessons;
}
// clang-format on

namespace {

enum Character {
  kWorld,     // all toys come from one place: a kitchen, the sea
  kMix,       // many goals at once
  kRace,      // few things, and a short clock
  kColour,    // goals are hard to tell from the others
  kMountain,  // one toy, buried in a huge heap
  kHunt,      // a few things out of a hundred
  kSweep,     // nearly everything is wanted
};

// What comes between feasts and hard levels: x2, x3, x4, x7, x8, x9, from 11 on. The last five rounds come again and
// again.
constexpr Character kRounds[][6] = {
    {kWorld, kMix, kRace, kMix, kWorld, kRace},
    {kWorld, kColour, kRace, kMix, kWorld, kColour},  // new: colour
    {kRace, kWorld, kMix, kColour, kRace, kWorld},
    {kMix, kWorld, kRace, kMountain, kColour, kWorld},  // new: mountain
    {kRace, kMix, kMountain, kWorld, kRace, kColour},
    {kWorld, kRace, kHunt, kMix, kMountain, kColour},  // new: hunt
    {kMountain, kWorld, kRace, kColour, kHunt, kMix},
    {kWorld, kMix, kSweep, kMountain, kRace, kColour},  // new: sweep
    {kRace, kColour, kWorld, kHunt, kSweep, kMix},
    {kMountain, kRace, kMix, kWorld, kColour, kHunt},
    {kSweep, kWorld, kHunt, kRace, kMix, kMountain},
    {kColour, kMountain, kRace, kSweep, kWorld, kMix},
};
constexpr int kAll = std::size(kRounds), kAgain = 5;

// A clock for slow fingers, too: a tap every 2.5 seconds is enough. Who wants three stars needs about one a second.
constexpr double kCalm = 2.2;

Character CharacterOf(int level) {
  int round = level / 10 - 1, place = level % 10;
  if (round >= kAll) round = kAll - kAgain + (round - kAll) % kAgain;
  return kRounds[round][place < 5 ? place - 2 : place - 4];
}

}  // namespace

Wish WishFor(int level) {
  // How far the player is on his way, quickly at first: 0 at level 10, half at 50, 1 at the end.
  double way = std::log1p((level - 10) / 15.0) / std::log1p((kLevels - 10) / 15.0);
  auto grow = [&](double from, double to) { return from + (to - from) * way; };
  auto count = [&](double from, double to) { return static_cast<int>(std::lround(grow(from, to))); };

  if (level % 5 == 0) {
    bool extreme = level % 10 == 0 && level >= 30;
    Wish hard{.difficulty = kHard, .looks = Looks::kWorld, .things = count(105, 132), .goals = 3};
    hard.against = Player::kThoughtful;
    hard.won = level == 15 ? 0.96 : level == 20 ? 0.93 : grow(0.84, 0.7);  // two steps lead up: 22 kinds, 26, then 32
    hard.time = extreme ? 1.08 : 1.12;
    hard.ease = 2;
    if (extreme) {
      hard.difficulty = kExtreme;
      hard.looks = Looks::kColour;
      hard.things = count(126, 150);
      hard.goals = 4;
      hard.won = grow(0.58, 0.45);
    }
    return hard;
  }
  Wish wish{.things = count(78, 117), .goals = 2 + level % 2, .won = grow(0.85, 0.25), .time = grow(1.3, 1.1)};
  if (level % 5 == 1) {
    wish.looks = Looks::kDifferent;
    wish.things = 60;  // however far the player is: a small heap is a rest even for who never looks at his bar
    wish.goals = level % 10 == 1 ? 1 : 2;
    wish.wanted = 0.4;
    wish.won = grow(0.95, 0.8);
    wish.time = kCalm;
    wish.ease = 1;
    return wish;
  }
  switch (CharacterOf(level)) {
    case kWorld:
      wish.looks = Looks::kWorld;
      break;
    case kMix:
      wish.goals = level < 20 ? 3 : 4;
      if (level < 60) break;
      wish.against = Player::kThoughtful;  // a crowd that he notices, too
      wish.won = 0.97;                     // but no hard level: about 21 kinds
      return wish;
    case kRace:
      wish.looks = Looks::kDifferent;
      wish.things = count(60, 84);
      wish.won = grow(0.9, 0.7);
      wish.time = 1.18;
      break;
    case kColour:
      wish.looks = Looks::kColour;
      break;
    case kMountain:
      wish.looks = Looks::kWorld;
      wish.things = count(126, 144);
      wish.goals = 1;
      wish.won = grow(0.9, 0.6);
      break;
    case kHunt:
      wish.things = count(90, 114);
      wish.goals = 2;
      wish.wanted = 0.1;
      break;
    case kSweep:
      wish.looks = Looks::kWorld;
      wish.things = count(60, 84);  // nearly each wants a tap: as many taps as elsewhere
      wish.goals = 4;
      wish.wanted = 0.8;
      wish.time = kCalm;  // goals on top don't help against the clock
      break;
  }
  wish.won -= 0.07 * (wish.goals - 2);  // who takes one of each has less room
  return wish;
}

}  // namespace levels
