/*
 * Makes the slot machine's widgets and views known by name and id, and adds its two entries to a
 * list of pops. Both entries go through AddPop, which puts a question before the opening. One
 * entry deals with a machine whose time is up, the other with starting a new one, and both judge
 * by the machine's state after they have tried to change it.
 */
#include "game/core/offer.h"

#include "game/events/slot_machine/slot_activity_view.h"
#include "game/events/slot_machine/slot_entry.h"
#include "game/events/slot_machine/slot_popups.h"
#include "game/events/slot_machine/slot_prize_view.h"
#include "game/events/slot_machine/slot_stages_view.h"
#include "game/mainscreen/home/pops.h"

// Views are offered with an id and a name, widgets by name alone. A second type, where there is
// one, is the view's controller.
void OfferSlotMachine() {
  OfferWidget<SlotEntry>("SlotEntry");
  OfferView<Orvane_UISlotActivityView, Orvane_UISlotActivityViewCtrl>(dz_SlotActivity, "Orvane_UISlotActivityView");
  OfferWidget<Orvane_UISlotActivitySlot>("Orvane_UISlotActivitySlot");
  OfferWidget<Orvane_UISlotActivitySlotNode>("Orvane_UISlotActivitySlotNode");
  OfferWidget<Orvane_UISlotActivitySlotBubble>("Orvane_UISlotActivitySlotBubble");
  OfferWidget<Orvane_UISlotActivitySlotBubbleNode>("Orvane_UISlotActivitySlotBubbleNode");
  OfferWidget<Orvane_UISlotActivityMultipleSelect>("Orvane_UISlotActivityMultipleSelect");
  OfferWidget<Orvane_UISlotActivityMultipleSelectNode>("Orvane_UISlotActivityMultipleSelectNode");
  OfferWidget<Orvane_UISlotActivityPopCount>("Orvane_UISlotActivityPopCount");
  OfferWidget<Orvane_UISlotActivityFloatAward>("Orvane_UISlotActivityFloatAward");
  OfferWidget<Orvane_UISlotActivityAward>("Orvane_UISlotActivityAward");

  OfferView<Orvane_UISlotActivityStartView>(dz_SlotActivityStart, "Orvane_UISlotActivityStartView");
  OfferView<Orvane_UISlotActivityInfoView, Orvane_UISlotActivityInfoViewCtrl>(dz_SlotActivityInfo,
                                                                              "Orvane_UISlotActivityInfoView");
  OfferView<Orvane_UISlotActivityShowView>(dz_SlotActivityShow, "Orvane_UISlotActivityShowView");
  OfferWidget<Orvane_UISlotActivityShowNode>("Orvane_UISlotActivityShowNode");
  OfferWidget<Orvane_UISlotActivityShowAward>("Orvane_UISlotActivityShowAward");
  OfferView<Orvane_UISlotActivityShowPrizeView, Orvane_UISlotActivityShowPrizeViewCtrl>(
      dz_SlotActivityShowPrize, "Orvane_UISlotActivityShowPrizeView");
  OfferView<Orvane_UISlotActivityQuitView, Orvane_UISlotActivityQuitViewCtrl>(dz_SlotActivityQuit,
                                                                              "Orvane_UISlotActivityQuitView");
  OfferView<Orvane_UISlotActivityExchangeView, Orvane_UISlotActivityExchangeViewCtrl>(
      dz_SlotActivityExchange, "Orvane_UISlotActivityExchangeView");
}

namespace {

// Looked at when its turn comes: what shows before may spend the last tokens.
void AddPop(Pops& pops, UIViewId view, bool (*due)()) {
  // Leaving the machine can lead on to the awards and then to the exchange, so all three ids are
  // given here.
  MainPopEntry pop = Pop(view, {dz_SlotActivity, dz_SlotActivityExchange, dz_Awards});
  // The old opening is moved into the new function before that takes its place. If the answer is
  // no, nothing opens.
  pop.open = [open = std::move(pop.open), due] {
    if (due()) open();
  };
  pops.push_back(std::move(pop));
}

}  // namespace

// Time is up and tokens are left: at each visit, until they are spent or given up.
void AddSlotActivityPop(Pops& pops) {
  AddPop(pops, dz_SlotActivity, [] {
    auto& slot = Orvane_SlotMachineMgr::GetInstance();
    // A machine with time left is not ended here.
    if (slot.GetSlotMachineTimeLeft() > Ticks(0)) return false;
    // Ends without giving up, so the call can leave the machine on. The state read afterwards
    // tells whether it did, and only then is there something to show.
    slot.EndSlotMachine(false);
    return slot.GetSlotMachineState();
  });
}

void AddSlotStartPop(Pops& pops) {
  AddPop(pops, dz_SlotActivityStart, [] {
    auto& slot = Orvane_SlotMachineMgr::GetInstance();
    // A machine that is already on needs no start view, and must not be started over.
    if (slot.GetSlotMachineState()) return false;
    // The attempt may come to nothing, so the state is asked again: the view opens only for a
    // machine that has really started.
    slot.TryStartSlotMachine();
    return slot.GetSlotMachineState();
  });
}
