// Three ways to ask for a rating. Which one, and when, the publisher decides.
#pragma once

#include <array>
#include <string>

#include "game/core/popup_view.h"
#include "ui/rate_binding.h"

class Orvane_UIRateView final : public PopupView<Orvane_UIRateViewBinding, dz_Rate> {
 public:
  void OnInit() override;
  void OnShow() override { SetStars(0); }

 private:
  void SetStars(int stars);
  void OnSubmit();
  struct Star {
    UIElement rect, on, off;
  };
  std::array<Star, 5> stars_;
  int chosen_ = 0;
};

class Orvane_UIRateSimpleView final : public PopupView<Orvane_UIRateSimpleViewBinding, dz_RateSimple> {
 public:
  void OnInit() override;
};

// The store's own question: nothing of ours is seen.
class Orvane_UIRateInGameView final : public Orvane_UIRateInGameViewBinding {
 public:
  std::string Item;  // of the publisher; may be empty
  void OnShow() override;
};

class Orvane_UIRateInGameViewCtrl final : public UIViewCtrl<Orvane_UIRateInGameView> {
 public:
  void OnOpen(const Args& args) override { View->Item = args.Text(0); }
};
