// Packs of the shop on cards below a level that is about to be lost, with some hours of free lives on top. One that was
// bought there rests for twelve hours.
#pragma once

#include <vector>

#include "game/core/prop_config.h"
#include "game/core/singleton.h"

struct BannerGiftEntry {
  ProductId Product = fp_None;
  int Coins = 0;
  bool Purple = false;
  int DiscountPercent = 0;
  std::vector<Orvane_PropConfig> Items, TimedItems;
  int64_t NextPop = 0;  // seconds since 0001-01-01, local
  bool Shown = false;   // on a card, or bought in this run

  std::vector<Orvane_PropConfig> Goods() const;
};

class Orvane_BannerGiftMgr final : public Singleton<Orvane_BannerGiftMgr> {
 public:
  void InitBannerGifts();  // once at every start

  const BannerGiftEntry* GetNextBannerGift();  // none: nothing to offer. Else it is shown until it is released
  const BannerGiftEntry* Find(ProductId product) const;
  void ReleaseBannerGift(ProductId product);
  void OnBannerGiftBought(ProductId product);

 private:
  void LoadBannerGifts();
  void SaveBannerGifts() const;
  std::vector<BannerGiftEntry> gifts_;
};
