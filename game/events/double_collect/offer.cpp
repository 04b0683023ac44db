/*
 * Registers the pack's pop-up and home entry, and queues the pop-up when the pack opens.
 */
#include "game/core/offer.h"

#include "game/events/double_collect/double_collect_view.h"
#include "game/mainscreen/home/pops.h"

void OfferDoubleCollect() {
  OfferView<Orvane_UIDoubleCollectGiftView, OfferPopupCtrl<Orvane_UIDoubleCollectGiftView>>(
      dz_DoubleCollectGift, "Orvane_UIDoubleCollectGiftView");
  OfferWidget<DoubleCollectGiftEntry>("DoubleCollectGiftEntry");
}

void AddDoubleCollectPop(Pops& pops) {
  auto& pack = Orvane_DoubleCollectMgr::GetInstance();
  // Ending comes first, or an expired pack would pass for a running one in the next line and block
  // a new opening.
  pack.CheckDoubleCollectEnd();
  if (pack.GetDoubleCollectState()) return;
  pack.CheckDoubleCollectOpen();
  if (pack.GetDoubleCollectState()) pops.push_back(Pop(dz_DoubleCollectGift, {dz_Awards}));
}
