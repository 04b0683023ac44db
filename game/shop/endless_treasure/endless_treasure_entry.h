// The weekly chain of packs on home.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "game/shop/endless_treasure/endless_treasure_mgr.h"
#include "ui/endless_treasure_entry_binding.h"

// Leads to the view of the current week as long as the chain is open and has packs left, and to
// dz_None after the last one, even if the week still runs. Tick rewrites the time left.
class EndlessTreasureEntry final : public EndlessTreasureEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override {
    return Treasure().HasPacksLeft() ? Orvane_EndlessTreasurePackTable::GetEndlessTreasureViewId() : dz_None;
  }
  void Refresh() override {}
  void Tick() override { Treasure().ShowEndlessTreasureTimeLeft(bg_entry_desc_bg_endless_treasure_desc_txt().text()); }
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshEndlessTreasure}; }

 private:
  static Orvane_EndlessTreasureMgr& Treasure() { return Orvane_EndlessTreasureMgr::GetInstance(); }
};
