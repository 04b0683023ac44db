// The space mission on home.
#pragma once

#include "game/events/races/race_entry.h"
#include "ui/space_mission_entry_binding.h"

class SpaceMissionEntry final : public SpaceMissionEntryBinding, public RaceEntry {
 public:
  SpaceMissionEntry();

 protected:
  void Attached() override;
};
