// What things cost, for coins and for money.
#pragma once

#include <string_view>

#include "game/ids/products.h"
#include "game/ids/resources.h"

namespace CommonUtil {

int GetPropPackSize(ResKind kind);   // boosters for one payment in coins
int GetPropPackPrice(ResKind kind);  // in coins; 0 for what is not sold so

float GetProductPrice(ProductId id);  // in US dollars; 0 for fp_None
// From afar: what no price can be changes nothing.
void SetProductPrice(ProductId id, float price);
std::string_view GetProductType(ProductId id);   // as the store calls it
std::string_view GetProductGroup(ProductId id);  // as purchases are reported: "BuyCoin", "LevelGift", "SeasonPass" …

}  // namespace CommonUtil
