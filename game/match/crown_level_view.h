// dz_CrownLv explains the crowns. Its buttons lead back to the view that opened it.
#pragma once

#include "engine/motion/tween.h"
#include "game/core/popup_view.h"
#include "game/widgets/common_badges.h"
#include "ui/crown_level_binding.h"

class Orvane_UICrownLvView final : public PopInView<Orvane_UICrownLvViewBinding> {
 public:
  void OnInit() override;
  void OnShow() override;

  UIViewId BackTo = dz_None;
  Args BackArgs;

 private:
  void GoBack();
  std::vector<Orvane_UICommonCrownLvWidget*> crowns_;
};

class Orvane_UICrownLvViewCtrl final : public UIViewCtrl<Orvane_UICrownLvView> {
 public:
  void OnOpen(const Args& args) override {
    View->BackTo = args.Enum(0, dz_None);
    View->BackArgs = args.empty() ? Args() : Args(args.begin() + 1, args.end());
  }
};
