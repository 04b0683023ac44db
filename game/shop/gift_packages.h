// The packs that the shop sells, and the gifts that players share with their team.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "game/core/prop_config.h"
#include "game/ids/products.h"
#include "game/ids/sprites.h"

struct Orvane_ProductConfig {
  std::string Name;  // the key of its title
  Orvane_SpriteName Icon = q_None;
  ProductId Product = fp_None;
  int Coins = 0;
  int InfinityLifeSeconds = 0;
  int DiscountPercent = 0;               // 0: without a flag
  std::vector<Orvane_PropConfig> Items;  // what else is in it

  std::vector<Orvane_PropConfig> Goods() const;  // all of it: coins, endless lives, items
};

namespace Orvane_GiftPackageTable {

const std::vector<Orvane_ProductConfig>& Rows();         // in the shop's order
Orvane_ProductConfig GetGiftPackage(ProductId product);  // an empty record for what is no pack
void SellGiftPackages();                                 // once at every start

inline std::optional<StoreNode> CurrentStoreNode;  // the place that was reported last
void ShowStore(StoreNode node);                    // tells that the player sees an offer there

}  // namespace Orvane_GiftPackageTable

namespace Orvane_WelfareTable {

struct WelfareIdRecord {
  WelfareKind Kind;
  std::string_view Key;  // as messages of the team write it
  Orvane_PropConfig Reward;
};

// Keys come from other players: one that nobody knows is logged and gives none.
std::optional<WelfareKind> GetWelfareId(std::string_view key);
const WelfareIdRecord& GetWelfareRecord(WelfareKind kind);
inline std::string_view GetWelfareKey(WelfareKind kind) { return GetWelfareRecord(kind).Key; }
inline Orvane_PropConfig GetWelfareValue(WelfareKind kind) { return GetWelfareRecord(kind).Reward; }

}  // namespace Orvane_WelfareTable
