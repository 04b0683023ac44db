// What a reward is made of, and the kinds of what a player owns.
#pragma once

#include <array>
#include <string>
#include <vector>

#include "game/ids/products.h"
#include "game/ids/resources.h"

// An amount of one kind; for a timed kind it is seconds.
struct Orvane_PropConfig {
  ResKind type = fr_None;
  int count = 0;

  // As award icons show it: "200", "15m", "1d1h"; an infinity sign stands before the time of an unlimited booster.
  std::string GetCountText() const;
  std::string GetAmountText() const;  // the same, but things are counted: "x3"
  bool operator==(const Orvane_PropConfig&) const = default;
};

// One outcome of a weighted pick; fr_None is "nothing".
struct Orvane_PropConfigWeight {
  ResKind type = fr_None;
  int count = 0;
  int weight = 0;
};

namespace ObjectUtil {

constexpr bool IsPreProp(ResKind kind) { return kind == fr_PreProp1 || kind == fr_PreProp2; }
inline constexpr std::array kProps = {fr_Prop1, fr_Prop2, fr_Prop3, fr_Prop4};  // in the order of a level's buttons
constexpr bool IsProp(ResKind kind) { return kind >= kProps.front() && kind <= kProps.back(); }
// Owned as seconds of unlimited use, not as a number.
constexpr bool HasItemKind(ResKind kind) { return kind >= fr_InfinityLife && kind <= fr_InfinityDoubleCollect; }

constexpr bool IsCoinProduct(ProductId id) { return id >= fp_BuyCoin1 && id <= fp_BuyCoin6; }
constexpr bool IsGiftPackageProduct(ProductId id) { return id >= fp_GiftPackage1 && id <= fp_GiftPackage6; }

}  // namespace ObjectUtil

namespace CommonUtil {

// Adds up entries of one kind, at the place of the first.
void MergeRewards(std::vector<Orvane_PropConfig>& rewards);

// A reward as remote settings write it: a name and a number. From 300 on the number is seconds of unlimited use. False,
// and an empty reward, for anything else.
bool ParseReward(std::string_view name, std::string_view count, Orvane_PropConfig* reward);

}  // namespace CommonUtil
