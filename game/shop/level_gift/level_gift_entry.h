// The packs of reached levels on home.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "game/shop/discount.h"
#include "game/state/feature_records.h"
#include "ui/level_gift_entry_binding.h"

// Leads from home to the level gifts while one is unclaimed, and to no view otherwise; payment
// success is its event, as a purchase can claim the last one.
class LevelGiftEntry final : public LevelGiftEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return ResourceMgr::HasUnclaimedLevelGift() ? dz_LevelGift : dz_None; }
  void Refresh() override {
    ShowDiscount(bg_level_gift_img_level_gft_off_go(), bg_level_gift_img_level_gft_off_go_level_gift_off_txt(), 60,
                 "ProductDiscountOffDesc");
  }
  std::vector<ZEventType> Events() const override { return {bw_OnPaySuccess}; }
};
