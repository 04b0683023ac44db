// The cup race on home.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/cup_race_entry_binding.h"

// Ties the cup race to home: Tick does the drawing, so Refresh has nothing to do, and Drop says
// where the earned cups land.
class CupRaceEntry final : public CupRaceEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Click() override;
  void Refresh() override {}
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshCup}; }
  engine::Rect* Drop() override { return &bg_cup_race_img_cup_race_drop_pos_rect().rect(); }
  ReturnFlight Earned() override;
};
