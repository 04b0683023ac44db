/*
 * Answers what boosters cost in coins and products in money, and how products are named in
 * reports. Coin prices are fixed in the code. Money prices start from a built-in table that
 * SetProductPrice may overwrite while the game runs; GetProductPrice reads the same table, so a
 * change shows at once but is gone after a restart.
 */
#include "game/core/product_tables.h"

#include <unordered_map>

namespace CommonUtil {
namespace {

// Built at the first call and handed out by reference, so that the setter changes the very map
// that the getter reads.
std::unordered_map<int, float>& ProductPrices() {
  static std::unordered_map<int, float> prices = {
      {fp_BuyCoin1, 1.99f},         {fp_BuyCoin2, 8.99f},          {fp_BuyCoin3, 13.99f},
      {fp_BuyCoin4, 27.99f},        {fp_BuyCoin5, 54.99f},         {fp_BuyCoin6, 99.99f},
      {fp_NewbieGift, 4.99f},       {fp_GiftPackage1, 6.99f},      {fp_GiftPackage2, 9.99f},
      {fp_GiftPackage3, 19.99f},    {fp_GiftPackage4, 39.99f},     {fp_GiftPackage5, 79.99f},
      {fp_GiftPackage6, 99.99f},    {fp_EndlessTreasure1, 2.99f},  {fp_EndlessTreasure2, 4.99f},
      {fp_EndlessTreasure3, 7.99f}, {fp_EndlessTreasure4, 14.99f}, {fp_EndlessTreasure5, 29.99f},
      {fp_PayLife, 1.99f},          {fp_PayLife2, 2.99f},          {fp_LevelGift1, 5.99f},
      {fp_LevelGift2, 9.99f},       {fp_LevelGift3, 19.99f},       {fp_LevelGift4, 39.99f},
      {fp_LevelGift5, 79.99f},      {fp_LevelGift6, 99.99f},       {fp_SeasonPass, 9.99f},
      {fp_WeekendGiftFree, 0.99f},  {fp_WeekendGift, 2.99f},       {fp_ChooseGift1, 4.99f},
      {fp_ChooseGift2, 9.99f},      {fp_ChooseGift3, 18.99f},      {fp_ChooseGift4, 19.99f},
      {fp_DoubleCollect, 4.99f},    {fp_TeamGift1, 39.99f},        {fp_TeamGift2, 19.99f},
      {fp_TeamGift3, 9.99f},        {fp_PiggyBank, 2.99f}};
  return prices;
}

}  // namespace

// The same for every kind. A coin price pays for the whole pack: 1900 buys three of fr_PreProp1.
int GetPropPackSize(ResKind) { return 3; }

int GetPropPackPrice(ResKind kind) {
  static constexpr struct {
    ResKind kind;
    int price;
  } kPrices[] = {{fr_PreProp1, 1900}, {fr_PreProp2, 2900}, {fr_Prop1, 2900},
                 {fr_Prop2, 1200},    {fr_Prop3, 1900},    {fr_Prop4, 2400}};
  for (const auto& row : kPrices) {
    if (row.kind == kind) return row.price;
  }
  return 0;
}

float GetProductPrice(ProductId id) {
  // Uses find and not [], which would add an entry of 0 for an unknown product; SetProductPrice
  // would then take it for a listed one.
  auto found = ProductPrices().find(id);
  return found == ProductPrices().end() ? 0 : found->second;
}

void SetProductPrice(ProductId id, float price) {
  constexpr float kTooMuch = 10000;
  auto found = ProductPrices().find(id);
  // Only products already in the table can change. 0.99 is accepted; 0, negative prices and 10000
  // are not, nor is NaN, since it fails both comparisons. The old price then stays.
  if (found != ProductPrices().end() && price > 0 && price < kTooMuch) found->second = price;
}

std::string_view GetProductType(ProductId) { return "inApp"; }

std::string_view GetProductGroup(ProductId id) {
  // The ranges include both ends and rest on the numeric order of the ids: a product whose value
  // lies between first and last falls into that group. fp_BuyCoin3 gives "BuyCoin".
  static constexpr struct {
    ProductId first, last;
    std::string_view name;
  } kGroups[] = {
      {fp_BuyCoin1, fp_BuyCoin6, "BuyCoin"},
      {fp_GiftPackage1, fp_GiftPackage6, "GiftPackage"},
      {fp_EndlessTreasure1, fp_EndlessTreasure5, "EndlessTreasure"},
      {fp_PayLife, fp_PayLife2, "PayLife"},
      {fp_LevelGift1, fp_LevelGift6, "LevelGift"},
  };
  for (const auto& group : kGroups) {
    if (id >= group.first && id <= group.last) return group.name;
  }
  // A product outside the ranges is reported under its own name.
  return NameOf(id);
}

}  // namespace CommonUtil
