// The sky race on home: its plane starts its propeller now and then.
#pragma once

#include "engine/motion/tween.h"
#include "game/events/races/race_entry.h"
#include "ui/sky_race_entry_binding.h"

class SkyRaceEntry final : public SkyRaceEntryBinding, public RaceEntry {
 public:
  SkyRaceEntry();
  void Tick() override;

 protected:
  void Attached() override;

 private:
  engine::Tween StartEngine();
  engine::Tween engine_;
};
