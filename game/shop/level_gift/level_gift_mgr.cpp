/*
 * Registers the packs of the reward table for sale at the start; a purchase marks the pack's level
 * as claimed.
 */
#include "game/shop/level_gift/level_gift_mgr.h"

#include "game/core/reward_tables.h"
#include "game/platform/store.h"
#include "game/state/feature_records.h"

void LevelGiftMgr::Start() {
  for (const Orvane_LevelGiftData& gift : RewardTables::LevelGifts()) {
    // Both functions keep a reference to the table's entry, so the entries must outlive them.
    PlatformMgr::Sell(gift.pay, {[&gift](PayScene) -> PlatformMgr::Sale {
                                   return {gift.awards, bi_none, fq_LevelGift};
                                 },
                                 [&gift] { ResourceMgr::SetLevelGiftClaimed(gift.lv); }});
  }
}
