/*
 * Registers both looks of the weekly chain, and the widgets they are built from, under their ids
 * and class names, and queues the chain's pop. Both have to be known, since
 * GetEndlessTreasureViewId decides by the week which one opens.
 */
#include "game/core/offer.h"

#include "game/mainscreen/home/pops.h"
#include "game/shop/endless_treasure/endless_treasure2_view.h"
#include "game/shop/endless_treasure/endless_treasure_entry.h"
#include "game/shop/endless_treasure/endless_treasure_view.h"
#include "game/state/economy.h"

void OfferEndlessTreasure() {
  OfferView<Orvane_UIEndlessTreasureView, TreasureViewCtrl<Orvane_UIEndlessTreasureView>>(
      dz_EndlessTreasure, "Orvane_UIEndlessTreasureView");
  OfferWidget<Orvane_UIEndlessTreasureNode>("Orvane_UIEndlessTreasureNode");
  OfferWidget<Orvane_UIEndlessTreasureAwardNode>("Orvane_UIEndlessTreasureAwardNode");
  OfferView<Orvane_UIEndlessTreasure2View, TreasureViewCtrl<Orvane_UIEndlessTreasure2View>>(
      dz_EndlessTreasure2, "Orvane_UIEndlessTreasure2View");
  OfferWidget<Orvane_UIEndlessTreasure2Node>("Orvane_UIEndlessTreasure2Node");
  OfferWidget<Orvane_UIEndlessTreasure2NodeAward>("Orvane_UIEndlessTreasure2NodeAward");
  OfferWidget<EndlessTreasureEntry>("EndlessTreasureEntry");
}

// When a week begins, and then once in each run while packs are left.
void AddEndlessTreasurePop(Pops& pops) {
  auto& treasure = Orvane_EndlessTreasureMgr::GetInstance();
  bool seen = PrefsStore::GetBool(cv_Z4K9HasPopEndless);
  // Without the stored flag the pop is queued even if this run has checked before; with it, just
  // the first check of a run passes. The run's flag is set even when no packs are left.
  bool again = seen && ResourceMgr::endlessTreasureChecked;
  ResourceMgr::endlessTreasureChecked = true;
  if (!treasure.HasPacksLeft() || again) return;
  pops.push_back(Pop(Orvane_EndlessTreasurePackTable::GetEndlessTreasureViewId(), {}, {},
                     [] { PrefsStore::SetBool(cv_Z4K9HasPopEndless, true); }));
}
