#include "assetkit/levels/curve.h"

#include <algorithm>
#include <cmath>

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
       {{"Toys_robot", 6}, {"Animals_dino", 6}, {"Animals_pig", 6}, {"Sport_basketball", 6}, {"Animals_rabbit", 6},
        {"Music_guitar", 6}, {"Toys_dice", 6}, {"Vehicles_helicopter", 6}}},
      {"to take back, as many kinds fill the bar",
       240,
       {{"Food_burger", 6}, {"Food_cupcake", 6}, {"Food_cherries", 6}},
       {{"Kitchen_toaster", 6}, {"Animals_penguin", 6}, {"Animals_snail", 6}, {"Garden_butterfly", 3},
        {"Animals_bear", 3}, {"Animals_frog", 6}, {"Toys_star", 6}, {"Toys_ball", 3}, {"Vehicles_plane", 6},
        {"Garden_pumpkin", 3}, {"Sea_whale", 6}, {"Animals_pig", 6}}},
      {"the lightning, which strikes before the first tap",
       210,
       {{"Toys_gift", 9}, {"Sport_trophy", 9}, {"Music_drum", 9}},
       {{"Food_cupcake", 6}, {"Home_candle", 6}, {"Garden_cactus", 6}, {"Animals_cat", 6}, {"Toys_gem", 6},
        {"Food_lollipop", 6}, {"Animals_bear", 6}, {"Food_popcorn", 6}, {"Toys_blocks", 6}, {"Sea_crab", 6}}},
  };
  return lessons;
}
// clang-format on

Wish WishFor(int level) {
  // How far the player is on his way, quickly at first: 0 at level 10, half at 50, 1 at the end.
  double way = std::log1p((level - 10) / 15.0) / std::log1p((kLevels - 10) / 15.0);
  int place = level % 5;  // 1: to breathe; 2, 3, 4: it rises; 0: hard or extreme
  Wish wish;
  wish.most = static_cast<int>(std::lround(22 + 30 * way));
  if (place != 0) {
    bool breathes = place == 1;
    wish.won = breathes ? 0.95 : 0.94 - 0.07 * way - 0.015 * (place - 2);
    wish.things = static_cast<int>(84 + 40 * way) + 3 * place - (breathes ? 15 : 0);
    wish.goals = breathes ? 1 + level / 5 % 2 : level < 20 ? 2 + place % 2 : 3 + (level + place) % 2;
    wish.alike = breathes ? -1 : -1 + 1.2 * way;
    wish.time = 2.2 - 0.4 * way;
    if (level == 14) wish.time = 1.6;  // more time can be had before this level for the first time
    return wish;
  }
  wish.difficulty = level % 10 == 0 && level >= 30 ? kExtreme : kHard;
  bool extreme = wish.difficulty == kExtreme;
  double fresh = std::max(0, 40 - level) / 25.0;  // the first of them scare nobody off
  wish.won = (extreme ? 0.4 : 0.6) + 0.1 * fresh;
  wish.things = static_cast<int>((extreme ? 138 : 123) + 24 * way);
  wish.most = 60;
  wish.goals = extreme ? 4 : 3;
  wish.alike = extreme ? 1 : 0.6;
  wish.time = extreme ? 1.5 : 1.6;
  return wish;
}

}  // namespace levels
