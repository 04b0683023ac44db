// The slot machine's place on home. Won tokens fly into it, and a tag says how much more the next win brings.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/slot_entry_binding.h"

class SlotEntry final : public SlotEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {bw_OnSlotActStateChanage, bw_OnRefreshSlotHint}; }
  ReturnFlight Earned() override;

 private:
  UIElement Tag() { return bg_slot_anim_pos_rect_UI_MAIN_SLOT_ENTRY_slot_diaopai(); }
  void ShowTag();
  engine::Task ChangeTag(int before);
};
