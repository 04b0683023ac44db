// The switches for sound, music and vibration, as the pause view, the settings page and the settings pop-up show them.
#pragma once

#include <functional>

#include "game/core/binding.h"

class SoundSwitches {
 public:
  struct Switch {
    UIElement button, on, off;
  };
  using Listen = std::function<Orvane_ZEventListener*(engine::Object*)>;

  void Init(const Switch& sound, const Switch& music, const Switch& vibration, const Listen& listen = ListenTo);
  void Refresh() const;

 private:
  static Orvane_ZEventListener* ListenTo(engine::Object* object) { return Orvane_ZEventListener::Get(object); }
  Switch sound_, music_, vibration_;
};
