/*
 * Keeps the table of packs the shop sells and hands them to PlatformMgr, along with a small table
 * of team gifts. For each pack it registers two functions: one names the goods and the books for a
 * sale, the other runs after the purchase. Both look at the pay scene, since a pack bought from a
 * banner card can hold other goods than in the shop. The functions keep references to rows, so the
 * table must stay unchanged once it is built.
 */
#include "game/shop/gift_packages.h"

#include "game/core/log.h"
#include "game/platform/store.h"
#include "game/shop/banner_gift/banner_gift_mgr.h"
#include "outside/publisher/publisher.h"

std::vector<Orvane_PropConfig> Orvane_ProductConfig::Goods() const {
  std::vector<Orvane_PropConfig> goods;
  // Zero amounts are left out, so Gift1, which has no hours, gives coins and six boosters: seven
  // entries.
  if (Coins > 0) goods.push_back({fr_Coin, Coins});
  if (InfinityLifeSeconds > 0) goods.push_back({fr_InfinityLife, InfinityLifeSeconds});
  goods.insert(goods.end(), Items.begin(), Items.end());
  return goods;
}

namespace Orvane_GiftPackageTable {
namespace {

Orvane_ProductConfig MakeCoinPack(const char* name, ProductId product, int coins) {
  return {.Name = name, .Product = product, .Coins = coins};
}

// `each` of all six boosters.
Orvane_ProductConfig MakeGiftPack(const char* name, ProductId product, int coins, int hours, int each,
                                  Orvane_SpriteName icon) {
  // Hours become seconds: the 6 of Gift4 give 21600.
  Orvane_ProductConfig pack = {
      .Name = name, .Icon = icon, .Product = product, .Coins = coins, .InfinityLifeSeconds = hours * 3600};
  for (ResKind kind : {fr_Prop1, fr_Prop3, fr_Prop4, fr_Prop2, fr_PreProp1, fr_PreProp2}) {
    pack.Items.push_back({kind, each});
  }
  return pack;
}

}  // namespace

const std::vector<Orvane_ProductConfig>& Rows() {
  static const std::vector<Orvane_ProductConfig> rows = {
      MakeGiftPack("NewbieGift", fp_NewbieGift, 5000, 0, 1, q_UI_ICON_SHOP_GIFT_BEGGINNER),
      MakeGiftPack("Gift1", fp_GiftPackage1, 3000, 0, 1, q_UI_ICON_SHOP_GIFT_1),
      MakeGiftPack("Gift2", fp_GiftPackage2, 5000, 0, 1, q_UI_ICON_SHOP_GIFT_2),
      MakeGiftPack("Gift3", fp_GiftPackage3, 10000, 0, 2, q_UI_ICON_SHOP_GIFT_3),
      MakeGiftPack("Gift4", fp_GiftPackage4, 25000, 6, 6, q_UI_ICON_SHOP_GIFT_4),
      MakeGiftPack("Gift5", fp_GiftPackage5, 50000, 12, 12, q_UI_ICON_SHOP_GIFT_5),
      MakeGiftPack("Gift6", fp_GiftPackage6, 65000, 24, 24, q_UI_ICON_SHOP_GIFT_6),
      MakeCoinPack("Coin1", fp_BuyCoin1, 1000),
      MakeCoinPack("Coin2", fp_BuyCoin2, 5000),
      MakeCoinPack("Coin3", fp_BuyCoin3, 10000),
      MakeCoinPack("Coin4", fp_BuyCoin4, 25000),
      MakeCoinPack("Coin5", fp_BuyCoin5, 50000),
      MakeCoinPack("Coin6", fp_BuyCoin6, 100000),
  };
  return rows;
}

Orvane_ProductConfig GetGiftPackage(ProductId product) {
  for (const Orvane_ProductConfig& row : Rows()) {
    if (row.Product == product) return row;
  }
  // The default record has fp_None as its product, by which a caller can tell that nothing was
  // found.
  return {};
}

// The same packs are offered on cards when a level is about to be lost, with more in them; the books tell the two
// places apart.
void SellGiftPackages() {
  // Relies on the order of the PayScene values: the card scenes must lie between these two, with
  // no other scene among them.
  static constexpr auto on_card = [](PayScene scene) {
    return scene >= fo_BottomBanner && scene <= fo_BottomBannerTimeUp;
  };
  for (const Orvane_ProductConfig& row : Rows()) {
    PlatformMgr::Sell(row.Product,
                      {[&row](PayScene scene) -> PlatformMgr::Sale {
                         if (!on_card(scene)) return {row.Goods(), bi_iap, fq_Shop};
                         const BannerGiftEntry* card = Orvane_BannerGiftMgr::GetInstance().Find(row.Product);
                         // A pack without a card falls back on the shop's goods, but is still
                         // booked as a card sale.
                         return {card ? card->Goods() : row.Goods(), bi_bottomBannerGiftRewards, fq_BottomBannerGift};
                       },
                       [&row] {
                         GameLog::LogFormat("购买成功 {0}", row.Name);
                         // This function gets no scene, so it asks PlatformMgr for the current
                         // one.
                         if (!on_card(PlatformMgr::CurPayScene)) return;
                         Orvane_BannerGiftMgr::GetInstance().OnBannerGiftBought(row.Product);
                       }});
  }
}

void ShowStore(StoreNode node) {
  publisher::Tell("onStoreShow", {{"node", std::string(NameOf(node))}});
  CurrentStoreNode = node;
}

}  // namespace Orvane_GiftPackageTable

namespace Orvane_WelfareTable {
namespace {

// The amounts of fr_InfinityLife are seconds, as in Goods: an hour, half an hour and a quarter.
constexpr WelfareIdRecord kRecords[] = {
    {wf_Season, "Passport", {fr_Coin, 20}},
    {wf_TeamGift1, "TeamGiftLevel1", {fr_InfinityLife, 3600}},
    {wf_TeamGift2, "TeamGiftLevel2", {fr_InfinityLife, 1800}},
    {wf_TeamGift3, "TeamGiftLevel3", {fr_InfinityLife, 900}},
};

}  // namespace

std::optional<WelfareKind> GetWelfareId(std::string_view key) {
  for (const WelfareIdRecord& record : kRecords) {
    if (record.Key == key) return record.Kind;
  }
  GameLog::LogErrorFormat("没有对应的ID:{0}", key);
  return std::nullopt;
}

const WelfareIdRecord& GetWelfareRecord(WelfareKind kind) {
  // Static, because a reference to it is returned; GetWelfareKey then gives an empty key and
  // GetWelfareValue a default reward.
  static constexpr WelfareIdRecord kNone{};
  for (const WelfareIdRecord& record : kRecords) {
    if (record.Kind == kind) return record;
  }
  GameLog::LogErrorFormat("没有福利配置{0}", static_cast<int>(kind));
  return kNone;
}

}  // namespace Orvane_WelfareTable
