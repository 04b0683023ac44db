// The switches for sound, music and vibration, as the pause view, the settings page and the settings pop-up show them.
#pragma once

#include "game/core/binding.h"

class SoundSwitches {
 public:
  struct Switch {
    UIElement button, on, off;
  };

  void Init(const Switch& sound, const Switch& music, const Switch& vibration);
  void Refresh() const;

 private:
  Switch sound_, music_, vibration_;
};
