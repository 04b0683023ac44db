// The space mission on home.
#pragma once

#include "game/events/races/race_entry.h"
#include "ui/space_mission_entry_binding.h"

class SpaceMissionEntry final : public SpaceMissionEntryBinding, public RaceEntry {
 public:
  SpaceMissionEntry();
  UIViewId View() const override;  // first the gift, for who had gone on before he was in the race

 protected:
  void Attached() override;
};
