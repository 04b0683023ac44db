#include "game/core/offer.h"

#include "game/mainscreen/home/pops.h"
#include "game/shop/weekend_gift/weekend_gift_entry.h"
#include "game/shop/weekend_gift/weekend_gift_view.h"
#include "game/state/economy.h"

void OfferWeekendGift() {
  OfferView<Orvane_UIWeekendGiftView, OfferPopupCtrl<Orvane_UIWeekendGiftView>>(dz_WeekendGift,
                                                                                "Orvane_UIWeekendGiftView");
  OfferWidget<Orvane_UIWeekendGiftScrollNode>("Orvane_UIWeekendGiftScrollNode");
  OfferWidget<Orvane_UIWeekendGiftAward>("Orvane_UIWeekendGiftAward");
  OfferWidget<WeekendGiftEntry>("WeekendGiftEntry");
}

// Once in each run.
void AddWeekendGiftPop(Pops& pops) {
  if (ResourceMgr::weekendGiftPops > 0 || !Orvane_WeekendGiftMgr::GetInstance().GetWeekendGiftPack()) return;
  pops.push_back(Pop(dz_WeekendGift, {}, {}, [] { ++ResourceMgr::weekendGiftPops; }));
}
