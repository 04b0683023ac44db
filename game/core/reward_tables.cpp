/*
 * Holds the box odds and the level offers. The tables are local statics: one is built at its first
 * call, and the reference returned stays valid from then on. Box entries read kind, count, weight,
 * as PickWeightedRewards takes them.
 */
#include "game/core/reward_tables.h"

namespace RewardTables {
namespace {

// One amount goes to four prop kinds: the offer for level 200 holds 5000 coins, 2 of each of them
// and an hour of fr_InfinityLife.
Orvane_LevelGiftData Gift(int level, int color, ProductId pay, int coins, int each, int life_seconds) {
  return {level,
          60,
          color,
          pay,
          {{fr_Coin, coins},
           {fr_Prop1, each},
           {fr_Prop3, each},
           {fr_Prop4, each},
           {fr_Prop2, each},
           {fr_InfinityLife, life_seconds}}};
}

}  // namespace

// Weights count within their own list. The third sums to 17, so it gives nothing in 10 of 17
// cases.
const BoxWeights& OpenBoxWeights0() {
  static const BoxWeights weights = {
      {{fr_Coin, 100, 6}, {fr_Coin, 200, 3}, {fr_Coin, 300, 1}},
      {{fr_Prop1, 1, 1}, {fr_Prop2, 1, 4}, {fr_Prop3, 1, 2}, {fr_Prop4, 1, 2}, {fr_None, 0, 1}},
      {{fr_PreProp1, 1, 2}, {fr_PreProp2, 1, 2}, {fr_Life, 5, 3}, {fr_None, 0, 10}},
  };
  return weights;
}

// The second list has no fr_None, so a prop is certain here.
const BoxWeights& OpenBoxWeights1() {
  static const BoxWeights weights = {
      {{fr_Coin, 100, 5}, {fr_Coin, 200, 3}, {fr_Coin, 300, 2}},
      {{fr_Prop1, 1, 3}, {fr_Prop2, 1, 4}, {fr_Prop3, 1, 4}, {fr_Prop4, 1, 2}},
      {{fr_PreProp1, 1, 2}, {fr_PreProp2, 1, 1}, {fr_None, 0, 2}},
  };
  return weights;
}

const std::vector<Orvane_LevelGiftData>& LevelGifts() {
  static const std::vector<Orvane_LevelGiftData> gifts = {
      Gift(200, 1, fp_LevelGift1, 5000, 2, 3600),      Gift(400, 2, fp_LevelGift2, 10000, 3, 7200),
      Gift(600, 3, fp_LevelGift3, 20000, 4, 14400),    Gift(800, 1, fp_LevelGift4, 50000, 8, 28800),
      Gift(1000, 2, fp_LevelGift5, 100000, 16, 86400), Gift(1500, 3, fp_LevelGift6, 125000, 32, 172800),
  };
  return gifts;
}

}  // namespace RewardTables
