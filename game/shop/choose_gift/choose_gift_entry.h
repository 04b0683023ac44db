// The choice of packs on home.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "game/shop/choose_gift/choose_gift_mgr.h"
#include "ui/choose_gift_entry_binding.h"

// Leads to dz_ChooseGift while the manager's offer is open, and to dz_None otherwise. Opened reads
// the offer anew, Tick rewrites the time left, and the event it names is the one the manager
// dispatches after each load.
class ChooseGiftEntry final : public ChooseGiftEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return Gift().IsChooseGiftOpen() ? dz_ChooseGift : dz_None; }
  void Opened() override { Gift().LoadChooseGiftOffer(); }
  void Refresh() override {}
  void Tick() override { Gift().ShowChooseGiftTimeLeft(bg_entry_desc_bg_choose_gift_desc_txt().text()); }
  std::vector<ZEventType> Events() const override { return {bw_OnRereshChooseGift}; }

 private:
  static Orvane_ChooseGiftMgr& Gift() { return Orvane_ChooseGiftMgr::GetInstance(); }
};
