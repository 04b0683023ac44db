// The fixed tables of the game: unlock levels, prices and rewards that no remote setting changes.
#pragma once

#include <array>
#include <vector>

#include "game/core/prop_config.h"

// An offer that opens at a level.
struct Orvane_LevelGiftData {
  int lv;
  int discount;
  int color;  // 1 to 3
  ProductId pay;
  std::vector<Orvane_PropConfig> awards;
};

// A box gives one pick from each inner list.
using BoxWeights = std::vector<std::vector<Orvane_PropConfigWeight>>;

namespace RewardTables {

inline constexpr std::array PropUnlockLevels = {3, 9, 5, 7};  // of ObjectUtil::kProps; each has its lesson there
static_assert(PropUnlockLevels.size() == ObjectUtil::kProps.size());
inline constexpr std::array PrePropKinds = {fr_PreProp1, fr_PreProp2};
inline constexpr std::array PrePropUnlockLevels = {10, 14};
inline constexpr std::array RevivePrices = {1000, 2000, 3000};  // by revives taken; the last holds for all later ones
inline constexpr std::array VictoryBonusCoins = {100, 200, 500, 200, 100};

inline constexpr std::array SignInRewards = {
    Orvane_PropConfig{fr_InfinityLife, 900}, Orvane_PropConfig{fr_Prop2, 1}, Orvane_PropConfig{fr_Prop1, 1},
    Orvane_PropConfig{fr_Coin, 200},         Orvane_PropConfig{fr_Prop3, 1}, Orvane_PropConfig{fr_Coin, 400},
};
inline constexpr std::array SignInDay7Rewards = {Orvane_PropConfig{fr_Prop1, 2}, Orvane_PropConfig{fr_Prop4, 2}};

inline constexpr std::array WheelRewards = {
    Orvane_PropConfig{fr_Coin, 2000},
    Orvane_PropConfig{fr_Prop1, 1},
    Orvane_PropConfig{fr_Coin, 100},
    Orvane_PropConfig{fr_InfinityLife, 1800},
    Orvane_PropConfig{fr_Coin, 1000},
    Orvane_PropConfig{fr_InfinityPreProp2, 900},
    Orvane_PropConfig{fr_InfinityPreProp1, 900},
    Orvane_PropConfig{fr_InfinityLife, 900},
};
inline constexpr std::array WheelWeights = {1, 50, 100, 230, 40, 50, 230, 300};

const BoxWeights& OpenBoxWeights0();  // the star chest
const BoxWeights& OpenBoxWeights1();  // the level chest
const std::vector<Orvane_LevelGiftData>& LevelGifts();

}  // namespace RewardTables
