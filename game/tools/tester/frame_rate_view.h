// dz_DebugInfo: the frame rate over every screen, while the testers' switch is on.
#pragma once

#include "engine/data/every.h"
#include "game/core/ui_mgr.h"
#include "ui/tester_binding.h"

class Orvane_UIDebugInfoView final : public Orvane_UIDebugInfoViewBinding {
 public:
  void OnShow() override;
  void OnUpdate() override;
  void SetSize() override;
  void RefreshShown();

 private:
  engine::Every look_{0.1};
  bool shown_ = false;
};

class Orvane_UIDebugInfoViewCtrl final : public UIViewCtrl<Orvane_UIDebugInfoView> {
 public:
  Orvane_UIDebugInfoViewCtrl() {
    Hear(bw_OnFpsStateChange, &Orvane_UIDebugInfoView::RefreshShown);
    Hear(bw_OnRefreshBanner, &Orvane_UIDebugInfoView::SetSize);
  }
};
