/*
 * Decides which pack goes on the next card. GetNextBannerGift takes the first in list order that
 * is neither shown nor resting and marks it as shown until ReleaseBannerGift. A purchase sets the
 * time from which the pack may come again; only that time is saved, while the mark lasts for the
 * run. InitBannerGifts has to come first, as the list is empty before it.
 */
#include "game/shop/banner_gift/banner_gift_mgr.h"

#include "game/backend/wrapper/json_record.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/time_util.h"
#include "game/shop/gift_packages.h"

namespace {

struct BannerGiftData {
  int Pay = 0;
  int64_t NextPopTime = 0;
  void Members(auto& member) { member("Pay", Pay), member("NextPopTime", NextPopTime); }
};
struct Orvane_BannerGiftDatas {
  std::vector<BannerGiftData> Datas;
  void Members(auto& member) { member("Datas", Datas); }
};

constexpr int64_t kPause = 12 * 3600;

int64_t Now() { return static_cast<int64_t>(TimeUtil::GetLocalSeconds()); }

// lifeSeconds is only the fallback: 1800 stays 1800 when the pack's own value is 0, and any
// positive value of the pack replaces it.
BannerGiftEntry MakeBannerGiftEntry(ProductId product, bool purple, int lifeSeconds) {
  Orvane_ProductConfig pack = Orvane_GiftPackageTable::GetGiftPackage(product);
  if (pack.InfinityLifeSeconds > 0) lifeSeconds = pack.InfinityLifeSeconds;
  return {product, pack.Coins, purple, pack.DiscountPercent, pack.Items, {{fr_InfinityLife, lifeSeconds}}};
}

}  // namespace

std::vector<Orvane_PropConfig> BannerGiftEntry::Goods() const {
  std::vector<Orvane_PropConfig> goods = {{fr_Coin, Coins}};
  goods.insert(goods.end(), Items.begin(), Items.end());
  goods.insert(goods.end(), TimedItems.begin(), TimedItems.end());
  return goods;
}

void Orvane_BannerGiftMgr::InitBannerGifts() {
  gifts_ = {MakeBannerGiftEntry(fp_NewbieGift, true, 1800), MakeBannerGiftEntry(fp_GiftPackage2, false, 3600),
            MakeBannerGiftEntry(fp_GiftPackage3, true, 7200)};
  LoadBannerGifts();
}

// The pointer leads into gifts_, so it holds until InitBannerGifts builds the list anew.
const BannerGiftEntry* Orvane_BannerGiftMgr::GetNextBannerGift() {
  for (BannerGiftEntry& gift : gifts_) {
    if (gift.Shown || gift.NextPop > Now()) continue;
    if (gift.Product == fp_NewbieGift && PrefsStore::GetBool(cv_Z4K9HasBuyNewbieGift)) continue;
    gift.Shown = true;
    return &gift;
  }
  return nullptr;
}

const BannerGiftEntry* Orvane_BannerGiftMgr::Find(ProductId product) const {
  for (const BannerGiftEntry& gift : gifts_) {
    if (gift.Product == product) return &gift;
  }
  return nullptr;
}

void Orvane_BannerGiftMgr::ReleaseBannerGift(ProductId product) {
  for (BannerGiftEntry& gift : gifts_) {
    if (gift.Product == product) gift.Shown = false;
  }
}

void Orvane_BannerGiftMgr::OnBannerGiftBought(ProductId product) {
  for (BannerGiftEntry& gift : gifts_) {
    // Bought at second 1000, a pack may come again at 44200. Shown is left as it is.
    if (gift.Product == product) gift.NextPop = Now() + kPause;
  }
  SaveBannerGifts();
}

void Orvane_BannerGiftMgr::LoadBannerGifts() {
  std::string text = PrefsStore::GetString(cv_Z4K9BannerGiftData);
  if (text.empty()) return;
  Orvane_BannerGiftDatas datas;
  // After an unreadable text the packs keep NextPop 0, so none of them rests.
  if (!json_record::FromJson(text, &datas)) return GameLog::LogErrorFormat("解析BannerData出错:{0}", text);
  for (const BannerGiftData& data : datas.Datas) {
    for (BannerGiftEntry& gift : gifts_) {
      // No purchase can set a time more than twelve hours ahead, so such a value means that the
      // clock was turned back. With now at 1000, a saved 50000 lies beyond 44200 and becomes 0,
      // which ends the pause.
      if (gift.Product == data.Pay) gift.NextPop = data.NextPopTime > Now() + kPause ? 0 : data.NextPopTime;
    }
  }
}

void Orvane_BannerGiftMgr::SaveBannerGifts() const {
  Orvane_BannerGiftDatas datas;
  for (const BannerGiftEntry& gift : gifts_) datas.Datas.push_back({gift.Product, gift.NextPop});
  PrefsStore::SetString(cv_Z4K9BannerGiftData, json_record::ToJson(datas));
}
