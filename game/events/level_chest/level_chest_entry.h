// The chest of every ten levels on home. It is not offered there.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/level_chest_entry_binding.h"

class LevelChestEntry final : public LevelChestEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Click() override;
  void Refresh() override {}
  void Tick() override;
};
