// dz_GetCoin: coins that were granted before fly from a point of the screen into a top bar.
#pragma once

#include "game/core/ui_mgr.h"
#include "game/widgets/show_coin.h"
#include "ui/awards_binding.h"

class Orvane_UIGetCoinView final : public Orvane_UIGetCoinViewBinding {
 public:
  void OnInit() override;
  void OnShow() override;

  void SetFlight(glm::vec2 from, int coins, Orvane_UITopWidget* bar);

 private:
  Orvane_UICommonShowCoin* flight_ = nullptr;
  glm::vec2 from_{0};  // pixels
  int coins_ = 0;
};

class Orvane_UIGetCoinViewCtrl final : public UIViewCtrl<Orvane_UIGetCoinView> {
 public:
  void OnOpen(const Args& args) override;
};
