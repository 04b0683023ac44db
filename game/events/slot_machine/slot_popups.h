// What opens round the slot machine: a new week, its rules, and its two ends.
#pragma once

#include "game/core/popup_view.h"
#include "ui/explained_binding.h"
#include "ui/slot_popups_binding.h"

// --- dz_SlotActivityStart --------------------------------------------------------------------------------------------

class Orvane_UISlotActivityStartView final
    : public PopupView<Orvane_UISlotActivityStartViewBinding, dz_SlotActivityStart> {
 public:
  void OnInit() override;
};

// --- dz_SlotActivityInfo: its argument names the view that comes back afterwards -------------------------------------

class Orvane_UISlotActivityInfoView final : public Orvane_UISlotActivityInfoViewBinding {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
  void Close();
  UIViewId Back = dz_None;
};

class Orvane_UISlotActivityInfoViewCtrl final : public UIViewCtrl<Orvane_UISlotActivityInfoView> {
 public:
  void OnOpen(const Args& args) override { View->Back = args.Enum(0, dz_None); }
  bool OnBackKey(UIViewId id) override;
};

// --- dz_SlotActivityQuit: time is up and tokens are left; its argument gives them up ---------------------------------

class Orvane_UISlotActivityQuitView final
    : public PopupView<Orvane_UISlotActivityQuitViewBinding, dz_SlotActivityQuit> {
 public:
  void OnInit() override;
  void OnShow() override;
  void Quit();
  std::function<void()> QuitCallback;
};

class Orvane_UISlotActivityQuitViewCtrl final : public UIViewCtrl<Orvane_UISlotActivityQuitView> {
 public:
  void OnOpen(const Args& args) override;
  bool OnBackKey(UIViewId id) override;
};

// --- dz_SlotActivityExchange: tokens, and the boosters that they have become -----------------------------------------

class Orvane_UISlotActivityExchangeView final : public PopInView<Orvane_UISlotActivityExchangeViewBinding> {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
  void SetExchange(int tokens, int boosters);

 private:
  void ShowTokens(int count);
  int tokens_ = 0;
};

class Orvane_UISlotActivityExchangeViewCtrl final : public UIViewCtrl<Orvane_UISlotActivityExchangeView> {
 public:
  void OnOpen(const Args& args) override { View->SetExchange(args.Int(0), args.Int(1)); }
};
