/*
 * Turns a kind and an amount into display text, and raw reward data into entries the game can use.
 * ParseReward makes an entry from two strings, MergeRewards folds entries of one kind together,
 * and the text methods write the result. The kind alone decides whether the count means things or
 * seconds, so entries of different kinds must not be added up.
 */
#include "game/core/prop_config.h"

#include <algorithm>

#include "engine/data/words.h"
#include "game/core/format.h"

std::string Orvane_PropConfig::GetCountText() const {
  if (!ObjectUtil::HasItemKind(type)) return std::to_string(count);
  // Units are cut, not rounded, and the two largest are written: 90061 seconds give 1 day, 1 hour
  // and 1 minute, shown as 1d1h. Under a minute shows as 0m.
  int days = count / 86400, hours = count / 3600 % 24, minutes = count / 60 % 60;
  std::string text;
  if (days > 0) {
    text = FormatText(hours > 0 ? "{0}d{1}h" : "{0}d", {days, hours});
  } else if (hours > 0) {
    text = FormatText(minutes > 0 ? "{0}h{1}m" : "{0}h", {hours, minutes});
  } else {
    text = FormatText("{0}m", {minutes});
  }
  return type == fr_InfinityLife ? text : "∞" + text;
}

std::string Orvane_PropConfig::GetAmountText() const {
  return (ObjectUtil::HasItemKind(type) ? "" : "x") + GetCountText();
}

void CommonUtil::MergeRewards(std::vector<Orvane_PropConfig>& rewards) {
  std::vector<Orvane_PropConfig> merged;
  for (const Orvane_PropConfig& reward : rewards) {
    auto same =
        std::find_if(merged.begin(), merged.end(), [&](const auto& other) { return other.type == reward.type; });
    if (same == merged.end()) {
      merged.push_back(reward);
    } else {
      same->count += reward.count;
    }
  }
  rewards = std::move(merged);
}

bool CommonUtil::ParseReward(std::string_view name, std::string_view count, Orvane_PropConfig* reward) {
  static constexpr struct {
    std::string_view name;
    ResKind counted, timed;
  } kNames[] = {
      {"coin", fr_Coin, fr_Coin},
      {"life", fr_Life, fr_InfinityLife},
      {"magnet", fr_Prop1, fr_InfinityProp1},
      {"undo", fr_Prop2, fr_InfinityProp2},
      {"fan", fr_Prop3, fr_InfinityProp3},
      {"freeze", fr_Prop4, fr_InfinityProp4},
      {"lightning", fr_PreProp1, fr_InfinityPreProp1},
      {"clock", fr_PreProp2, fr_InfinityPreProp2},
      {"dualkey", fr_InfinityDoubleCollect, fr_InfinityDoubleCollect},
  };
  constexpr int kFirstNumber = 4;  // a name may also be written as its number, coin 4 to dualkey 12
  *reward = {};
  // Unreadable text counts as 0 and fails like a zero or negative amount. The reward is emptied
  // before this, so a failed call leaves no old value in it.
  int amount = engine::ReadNumber<int>(count).value_or(0);
  if (amount <= 0) return false;
  std::optional<int> number = engine::ReadNumber<int>(name);
  for (const auto& row : kNames) {
    // If the name reads as a number, the row's position decides: 5 is one past coin, so it means
    // life.
    bool meant = number ? *number == kFirstNumber + (&row - kNames) : name == row.name;
    // With a row found, 300 splits the kinds: life 5 gives 5 of fr_Life, life 900 gives 900
    // seconds of fr_InfinityLife. Coin has one kind in both columns, so 500 coins stay coins.
    if (!meant) continue;
    *reward = {amount >= 300 ? row.timed : row.counted, amount};
    return true;
  }
  return false;
}
