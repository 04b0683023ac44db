// Crowns for levels won in a row, as a badge and a bar of three. It shows what the player saw last and then moves on to
// what he has now.
#pragma once

#include "engine/motion/tween.h"
#include "game/widgets/common_badges.h"

class CrownBar {
 public:
  void Init(UIElement badge_place, UIElement fill, UIElement count);
  void Show();
  void CatchUp();
  void Stop() { motion_.Kill(); }

 private:
  void ShowCount(int crowns);

  Orvane_UICommonCrownLvWidget* badge_ = nullptr;  // lives as long as its place
  UIElement fill_, count_;
  engine::Tween motion_;
};
