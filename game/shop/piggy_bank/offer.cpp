/*
 * Ties the piggy bank's views and home entry to their names, and supplies two steps for home's
 * pops: one starts a bank, the other queues its view for the publisher's piggy items.
 */
#include "game/core/offer.h"

#include "game/mainscreen/home/pops.h"
#include "game/platform/ads_wrapper.h"
#include "game/shop/piggy_bank/piggy_bank_entry.h"
#include "game/shop/piggy_bank/piggy_bank_mgr.h"
#include "game/shop/piggy_bank/piggy_bank_view.h"
#include "outside/publisher/publisher.h"

void OfferPiggyBank() {
  OfferView<Orvane_UIPiggyBankView, Orvane_UIPiggyBankViewCtrl>(dz_PiggyBank, "Orvane_UIPiggyBankView");
  OfferView<Orvane_UIPiggyBankConfirmView, Orvane_UIPiggyBankConfirmViewCtrl>(dz_PiggyBankConfirm,
                                                                              "Orvane_UIPiggyBankConfirmView");
  OfferView<Orvex_UIPiggyBankShowFailView>(dz_PiggyBankShowFail, "Orvex_UIPiggyBankShowFailView");
  OfferWidget<PiggyBankEntry>("PiggyBankEntry");
}

// Queues nothing. It can run again and again, since StartPiggyBank returns at once while a bank is
// running.
void StartPiggyBankIfIdle(Pops&) { Orvane_PiggyBankMgr::GetInstance().StartPiggyBank(); }

void AddOpsPops(Pops& pops) {
  if (!Orvane_PiggyBankMgr::GetInstance().GetPiggyBankState()) return;
  for (const publisher::Item* item : publisher::PopItems()) {
    // The same mark that the manager's FindBank looks for; other items of the publisher are passed
    // over here.
    if (item->Info("UI") != "piggy") continue;
    pops.push_back(Pop(dz_PiggyBank, {dz_PiggyBankShowFail}));
    AdsWrapper::ShowOpsItem(item->node);
  }
}
