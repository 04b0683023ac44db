// The weekend's pack on home.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/weekend_gift_entry_binding.h"

class WeekendGiftEntry final : public WeekendGiftEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override;
  void Tick() override;
  // The manager sends this when a weekend starts or ends and when a pack is bought.
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshWeekEndGift}; }
};
