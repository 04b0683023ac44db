// A pop-up that sells something, often for a while: what all of them share. It tells the time left once a second,
// closes when its offer is over, and shows what was bought. Buying is the store's matter: the goods are there before
// the view hears of it.
//
// A view says what it sells (Sells), whether that is still on offer (OnOffer) and how it looks (ShowOffer).
#pragma once

#include "engine/data/every.h"
#include "game/core/binding.h"
#include "game/core/popup_view.h"
#include "game/platform/store.h"

// What the last purchase brought, shown once, whoever sells it too.
inline void ShowBoughtGoods() {
  auto& goods = PlatformMgr::DeliveredGoods;
  if (goods.empty() || UIMgr::GetInstance().IsUIOpen(dz_Awards)) return;
  if (UIMgr::GetInstance().OpenView(dz_Awards, {Value::Of(goods)})) goods.clear();
}

inline void SellBy(const UIElement& button, ProductId product, PayScene scene) {
  OnTap(button, [=] { PlatformMgr::Purchase(product, scene); });
}

template <class Binding, UIViewId id>
class OfferPopup : public PopupView<Binding, id> {
 public:
  void OnShow() override {
    ShowOffer();
    Look();
  }
  void OnUpdate() override {
    if (look_.Due()) Look();
  }
  void OnPaySuccess(const Args& args) {
    if (!Sells(args.Enum(0, fp_None))) return;
    ShowBought();
    OnOffer() ? ShowOffer() : this->Close();
  }

 protected:
  virtual bool Sells(ProductId product) const = 0;
  virtual bool OnOffer() const = 0;
  virtual void ShowOffer() = 0;
  virtual void ShowTimeLeft() {}
  virtual void ShowBought() { ShowBoughtGoods(); }

 private:
  void Look() { OnOffer() ? ShowTimeLeft() : this->Close(); }
  engine::Every look_{1};
};

template <class View>
class OfferPopupCtrl : public UIViewCtrl<View> {
 public:
  OfferPopupCtrl() { this->Hear(bw_OnPaySuccess, &View::OnPaySuccess); }
};
