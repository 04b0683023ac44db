// dz_PropAd: before a level begins, one of the six boosters for a video. The refusal comes a moment later.
#pragma once

#include <optional>

#include "engine/motion/tween.h"
#include "game/core/popup_view.h"
#include "game/match/pause_hold.h"
#include "ui/buy_prop_binding.h"

class Orvane_UIPropAdView final : public PopInView<Orvane_UIPropAdViewBinding> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnClose() override;

 private:
  engine::Tween refusal_;
  std::optional<PauseHold> pause_;
};

class Orvane_UIPropAdViewCtrl final : public UIViewCtrl<Orvane_UIPropAdView> {
 public:
  Orvane_UIPropAdViewCtrl() {
    Hear(bw_OnVideoAdOver, [](Orvane_UIPropAdView&) { UIMgr::GetInstance().CloseView(dz_PropAd); });
  }
};
