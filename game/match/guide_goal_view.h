// dz_GuideGoal: "these are your goals", below the first of them, until the next pick.
#pragma once

#include "engine/motion/tween.h"
#include "ui/level_guides_binding.h"

class Orvane_UIGuideGoalView final : public Orvane_UIGuideGoalViewBinding {
 public:
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override { Follow(); }
  void OnClose() override;

  void OnPickEntityOver();

 private:
  static void ShowClock(bool on);
  bool Follow();  // false without a goal to point at
  engine::Tween fading_;
};

class Orvane_UIGuideGoalViewCtrl final : public UIViewCtrl<Orvane_UIGuideGoalView> {
 public:
  Orvane_UIGuideGoalViewCtrl() { Hear(bw_OnPickEntityOver, &Orvane_UIGuideGoalView::OnPickEntityOver); }
};
