// dz_Update: there is a new version. A forced one leaves no way but to the store.
#pragma once

#include "game/core/popup_view.h"
#include "ui/rate_binding.h"

class Orvane_UIUpdateView final : public PopupView<Orvane_UIUpdateViewBinding, dz_Update> {
 public:
  void OnInit() override;
  void OnShow() override;
  void SetForce(bool force);

 private:
  void ReportResult(bool update) const;
  bool force_ = false;
};

class Orvane_UIUpdateViewCtrl final : public UIViewCtrl<Orvane_UIUpdateView> {
 public:
  void OnOpen(const Args& args) override { View->SetForce(args.Bool(0)); }
};
