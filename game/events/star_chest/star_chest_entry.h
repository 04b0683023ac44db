// The chest for stars on home. It is not offered there; won stars fly to its place all the same, into the level button.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/star_chest_entry_binding.h"

class StarChestEntry final : public StarChestEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Click() override;
  void Refresh() override {}
  void Tick() override;
  engine::Rect* Drop() override { return &star_chest_btn_bg_star_anim_drop_pos_rect().rect(); }
  ReturnFlight Earned() override;

 private:
  engine::Task Landed(int won);
};

// How much of what a chest costs there is. It stirs when that is enough.
void ShowChestProgress(const UIElement& chest, const UIElement& fill, const UIElement& text, int won, int cost);
