// dz_Wheel, the lucky wheel.
#pragma once

#include <vector>

#include "engine/data/every.h"
#include "game/core/popup_view.h"
#include "game/ids/ads.h"
#include "game/widgets/prop_widgets.h"
#include "ui/wheel_binding.h"

// Closing completes a turn in progress instead of leaving the wheel halfway. The prize does not
// hang on it, as the manager grants it before the wheel turns.
class Orvane_UIWheelView final : public PopInView<Orvane_UIWheelViewBinding> {
 public:
  void OnInit() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override { turn_.Complete(); }
  void OnVideoOver(AdPlacement place);

 private:
  void ShowWins();
  engine::Task TurnToWins();
  engine::Tween TurnTo(size_t segment);
  void ShowAngle(float degrees);
  void ShowButtons(bool on);
  void ShowVideoPause();
  void Blink();
  void OnBuyClick();

  // Runs until the queue is empty and the last awards view is closed; OnBuyClick ignores taps
  // until then.
  engine::TaskHandle showing_;
  engine::Tween turn_;
  std::vector<UIElement> lights_;
  // buy_x_ keeps the place the buy button had in OnInit, since OnShow moves the button to 0 when
  // there is no video.
  float buy_x_ = 0, speed_ = 0;  // degrees a second
  double last_blink_ = 0;
  bool phase_ = false, video_ = false;
  engine::Every look_{1};
};

class Orvane_UIWheelViewCtrl final : public UIViewCtrl<Orvane_UIWheelView> {
 public:
  Orvane_UIWheelViewCtrl() {
    Hear(bw_OnVideoAdOver,
         [](Orvane_UIWheelView& view, const Args& args) { view.OnVideoOver(args.Enum(0, bpj_None)); });
  }
};
