/*
 * Ties the level gift view, its controller and three widgets to their names, and queues the view
 * as a pop on home when the current level has a gift that has not popped yet.
 */
#include "game/core/offer.h"

#include "game/core/prefs_store.h"
#include "game/mainscreen/home/pops.h"
#include "game/shop/level_gift/level_gift_entry.h"
#include "game/shop/level_gift/level_gift_view.h"

void OfferLevelGift() {
  OfferView<Orvane_UILevelGiftView, Orvane_UILevelGiftViewCtrl>(dz_LevelGift, "Orvane_UILevelGiftView");
  OfferWidget<Orvane_UILevelGiftNode>("Orvane_UILevelGiftNode");
  OfferWidget<Orvane_UILevelGiftAward>("Orvane_UILevelGiftAward");
  OfferWidget<LevelGiftEntry>("LevelGiftEntry");
}

// Once for each of them, at the very level.
void AddLevelGiftPop(Pops& pops) {
  if (!ResourceMgr::HasUnclaimedLevelGift()) return;
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  for (const Orvane_LevelGiftData& gift : RewardTables::LevelGifts()) {
    // Equality, not "at least": a gift for level 20 is queued at level 20 and no longer at 21.
    if (gift.lv != level || ResourceMgr::IsLevelGiftPopped(level)) continue;
    // The level is captured by value because the callback outlives this call. Queueing alone
    // leaves the popped mark unset.
    pops.push_back(Pop(dz_LevelGift, {dz_Awards}, {true}, [level] { ResourceMgr::SetLevelGiftPopped(level); }));
  }
}
