// Linking the game to an account elsewhere, and the notice when that fails.
#pragma once

#include "game/core/popup_view.h"
#include "ui/social_binding.h"

class Orvane_UIFbView final : public PopupView<Orvane_UIFbViewBinding, dz_Fb> {
 public:
  void OnInit() override;
  void Refresh() override;
  void SetLoginFlags(bool facebook, bool apple);  // whether the player may log in there; else he may log out

 private:
  void OnLoginButton(bool apple);
  bool facebook_login_ = false, apple_login_ = false;
};

class Orvane_UIFbViewCtrl final : public UIViewCtrl<Orvane_UIFbView> {
 public:
  void OnOpen(const Args& args) override { View->SetLoginFlags(args.Bool(0), args.Bool(1)); }
};

class Orvane_UIFbFailedView final : public PopupView<Orvane_UIFbFailedViewBinding, dz_FbFailed> {
 public:
  void OnInit() override {
    PopupView::OnInit();
    CloseOnTap(main_rect_ok_btn(), dz_FbFailed);
  }
};
