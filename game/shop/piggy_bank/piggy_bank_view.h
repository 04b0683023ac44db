// The piggy bank: what it saved and costs, the question before a full one is given up, and the pig that leaves.
#pragma once

#include <functional>

#include "game/shop/offer_popup.h"
#include "ui/piggy_bank_binding.h"

class Orvane_UIPiggyBankView final : public OfferPopup<Orvane_UIPiggyBankViewBinding, dz_PiggyBank> {
 public:
  void OnInit() override;
  void Refresh() override;
  void TryClose();

 protected:
  bool Sells(ProductId product) const override { return product == fp_PiggyBank; }
  bool OnOffer() const override;
  void ShowOffer() override;
  void ShowTimeLeft() override;
  void ShowBought() override;
};

class Orvane_UIPiggyBankViewCtrl final : public OfferPopupCtrl<Orvane_UIPiggyBankView> {
 public:
  bool OnBackKey(UIViewId) override {
    View->TryClose();
    return true;
  }
};

// Its one argument is a function that hears whether the player gives the bank up.
class Orvane_UIPiggyBankConfirmView final
    : public PopupView<Orvane_UIPiggyBankConfirmViewBinding, dz_PiggyBankConfirm> {
 public:
  using Answer = std::function<void(bool given_up)>;
  void OnInit() override;
  void SetAnswer(Answer answer) { answer_ = std::move(answer); }

 private:
  void Finish(bool given_up);
  Answer answer_;
};

class Orvane_UIPiggyBankConfirmViewCtrl final : public UIViewCtrl<Orvane_UIPiggyBankConfirmView> {
 public:
  void OnOpen(const Args& args) override {
    const auto* answer = args.Record<Orvane_UIPiggyBankConfirmView::Answer>(0);
    View->SetAnswer(answer ? *answer : Orvane_UIPiggyBankConfirmView::Answer());
  }
};

class Orvex_UIPiggyBankShowFailView final : public Orvex_UIPiggyBankShowFailViewBinding {
 public:
  void OnShow() override;
};
