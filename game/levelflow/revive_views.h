// dz_TimeUp and dz_SlotFull, the last chances of a level: time to go on, or an empty bar.
#pragma once

#include "game/core/popup_view.h"
#include "game/levelflow/revive_offer.h"

// Joins a generated binding to a ReviveOffer and passes the view's life cycle on to it. A derived
// view must call offer.Init in its OnInit, because the other calls use widgets that are made
// there.
template <class Binding>
class ReviveView : public PopInView<Binding> {
 public:
  void Refresh() override {
    Binding::Refresh();
    offer.Refresh();
  }
  void OnShow() override { offer.OnShow(); }
  void OnUpdate() override { offer.OnUpdate(); }
  void OnClose() override { offer.OnClose(); }

  // Public, as ReviveViewCtrl hands events straight to it.
  ReviveOffer offer;

 protected:
  explicit ReviveView(const ReviveKind& kind) : offer(kind) {}
};

class Orvane_UITimeUpView final : public ReviveView<Orvane_UITimeUpViewBinding> {
 public:
  Orvane_UITimeUpView();
  void OnInit() override;
};

class Orvane_UISlotFullView final : public ReviveView<Orvane_UISlotFullViewBinding> {
 public:
  Orvane_UISlotFullView();
  void OnInit() override;
};

// Turns the global events of videos, purchases and card strips into calls on the offer of the
// view.
template <class View>
class ReviveViewCtrl final : public UIViewCtrl<View> {
 public:
  ReviveViewCtrl() {
    // A missing argument becomes bpj_None, and the offer compares the place with its own video
    // before it revives.
    this->Hear(bw_OnVideoAdOver, [](View& view, const Args& args) { view.offer.OnVideoOver(args.Enum(0, bpj_None)); });
    this->Hear(bw_OnPaySuccess, [](View& view, const Args& args) { view.offer.OnPaySuccess(args.Enum(0, fp_None)); });
    this->Hear(bw_OnHorizonScrollEmpty, [](View& view, const Args& args) {
      // The record holds a pointer to the widget, so what comes back is a pointer to that pointer;
      // it is null when the argument is something else.
      if (auto* cards = args.Record<Orvane_UIHorizonScrollWidget*>(0)) view.offer.OnCardsEmpty(*cards);
    });
  }
};
