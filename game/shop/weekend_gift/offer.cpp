/*
 * Makes the weekend's pack known to the rest of the game: its view and widgets under their names,
 * its pop-up on home and its card for a scroll. Both the pop-up and the card are added just while
 * GetWeekendGiftPack gives a pack.
 */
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
  // The count goes up in the callback, not here, so merely queueing the pop-up does not use it up.
  pops.push_back(Pop(dz_WeekendGift, {dz_Awards}, {}, [] { ++ResourceMgr::weekendGiftPops; }));
}

void AddWeekendGiftCard(std::vector<IHorizonScrollItem*>& cards, engine::Object* place, PayScene scene) {
  const Orvane_WeekendGiftPack* pack = Orvane_WeekendGiftMgr::GetInstance().GetWeekendGiftPack();
  if (!pack) return;
  auto* card = MakeWidget<Orvane_UIWeekendGiftScrollNode>(m_UI_WEEKEND_GIFT_SCROLL_NODE, place);
  card->SetPack(*pack, scene);
  cards.push_back(card);
}
