// dz_BuyLives: more lives, for coins, for a video, from the team, and a paid card below. Its open arguments name the
// view that opens again afterwards, with its own arguments.
#pragma once

#include "engine/data/every.h"
#include "game/core/popup_view.h"
#include "game/widgets/horizon_scroll.h"
#include "ui/lives_binding.h"

class Orvane_UIBuyLivesView final : public PopupView<Orvane_UIBuyLivesViewBinding, dz_BuyLives> {
 public:
  static constexpr int RefillPrice = 1000;

  void OnInit() override;
  void SetReturnView(UIViewId view, Args args);
  void Refresh() override;
  void OnShow() override;
  void OnUpdate() override;
  void OnClose() override { card_->CloseItems(); }
  void CloseAndReturn();

  void RefreshLives();
  void OnVideoOver(const Args& args);
  void OnPaySuccess(const Args& args);
  void OnCardsEmpty(const Args& args);

 private:
  void BuyLivesWithCoins();
  engine::Task SwitchToFreeLives();
  void ShowCard();
  void MakeRoom();

  Orvane_UIHorizonScrollWidget* card_ = nullptr;
  UIViewId return_view_ = dz_None;
  Args return_args_;
  engine::Every look_{0.1};
};

class Orvane_UIBuyLivesViewCtrl final : public UIViewCtrl<Orvane_UIBuyLivesView> {
 public:
  Orvane_UIBuyLivesViewCtrl() {
    Hear(bw_OnVideoAdOver, &Orvane_UIBuyLivesView::OnVideoOver);
    Hear(bw_OnAddProp, &Orvane_UIBuyLivesView::RefreshLives);
    Hear(bw_OnPaySuccess, &Orvane_UIBuyLivesView::OnPaySuccess);
    Hear(bw_OnHorizonScrollEmpty, &Orvane_UIBuyLivesView::OnCardsEmpty);
  }
  void OnOpen(const Args& args) override {
    View->SetReturnView(args.Enum(0, dz_None), args.size() > 1 ? Args(args.begin() + 1, args.end()) : Args());
  }
  bool OnBackKey(UIViewId) override {  // else a lost level would have no result view any more
    View->CloseAndReturn();
    return true;
  }
};
