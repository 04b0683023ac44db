// The lava's place on home: how far he has come, and the time that counts now.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "ui/lava_entry_binding.h"

class LavaEntry final : public LavaEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override;
  void Tick() override;
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshLava}; }
};
