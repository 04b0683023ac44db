// The plate of a won level: a hand swings over five fields with coins, and a lamp shows which one it is over.
#pragma once

#include "engine/motion/tween.h"
#include "ui/victory_binding.h"

class BonusPlate {
 public:
  void Init(Orvane_UIVictoryViewBinding& view);
  void Start();
  void Stop() { swing_.Kill(); }
  void Pause() { swing_.Pause(); }
  void Resume() { swing_.Resume(); }
  int Coins() const;  // under the hand

 private:
  struct Lamp {
    UIElement on, off;
  };
  void Turn(float angle);

  Lamp lamps_[5];
  UIElement hand_, coins_;
  engine::Tween swing_;
  int field_ = 0;
};
