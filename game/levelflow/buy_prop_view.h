// dz_BuyProp: a pack of a booster for coins. Whoever lacks them finds the shop over it.
#pragma once

#include <optional>

#include "game/core/popup_view.h"
#include "game/ids/resources.h"
#include "game/match/pause_hold.h"
#include "ui/buy_prop_binding.h"

class Orvane_UIBuyPropView final : public PopupView<Orvane_UIBuyPropViewBinding, dz_BuyProp> {
 public:
  void OnInit() override;
  void Refresh() override;
  void OnShow() override;
  void OnClose() override { pause_.reset(); }

  void SetProp(ResKind kind, int count, int price);

 private:
  void OnBuyClick();

  ResKind kind_ = fr_None;
  int count_ = 0, price_ = 0;
  std::optional<PauseHold> pause_;
};

class Orvane_UIBuyPropViewCtrl final : public UIViewCtrl<Orvane_UIBuyPropView> {
 public:
  void OnOpen(const Args& args) override { View->SetProp(args.Enum(0, fr_None), args.Int(1), args.Int(2)); }
};
