// dz_PopInterstitial: says that an ad is coming, plays it, and pays for it. Its open arguments: the publisher's item
// that offers it, and the function that plays the ad.
#pragma once

#include <functional>

#include "game/core/popup_view.h"
#include "ui/pop_interstitial_binding.h"

class Orvex_UIPopInterstitialView final : public PopupView<Orvex_UIPopInterstitialViewBinding, dz_PopInterstitial> {
 public:
  void OnInit() override;
  void Setup(const std::string& item, std::function<void()> play);
  void OnShow() override;
  engine::Task PlayOpenAnim() override;

 private:
  void ShowSeconds(int left);
  void ShowAward(bool ready);
  void Claim();

  std::function<void()> play_;
  int coins_ = 0;
};

class Orvex_UIPopInterstitialViewCtrl final : public UIViewCtrl<Orvex_UIPopInterstitialView> {
 public:
  void OnOpen(const Args& args) override {
    const auto* play = args.Record<std::function<void()>>(1);
    View->Setup(args.Text(0), play ? *play : std::function<void()>());
  }
};
