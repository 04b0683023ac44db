// dz_ChangeName: writing one's name, the first time or the one time that it may be changed.
#pragma once

#include "game/core/popup_view.h"
#include "ui/name_binding.h"

class Orvane_UIChangeNameView final : public PopupView<Orvane_UIChangeNameViewBinding, dz_ChangeName> {
 public:
  bool FirstInput = false;  // costs no change

  void OnInit() override;
  void Refresh() override;
  void OnShow() override { main_rect_inner_bg_name_input().input().SetText(""); }

 private:
  void Submit();
};

class Orvane_UIChangeNameViewCtrl final : public UIViewCtrl<Orvane_UIChangeNameView> {
 public:
  void OnOpen(const Args& args) override { View->FirstInput = args.Bool(0); }
};
