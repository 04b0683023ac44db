// A pop-up that explains something and may be asked for from another view, which comes back when it closes: that view's
// id is its open argument. Else it only closes.
//
//   class Orvane_UICupRaceView final : public ReturningPopup<Orvane_UICupRaceViewBinding, dz_CupRace> { … };
//   OfferView<Orvane_UICupRaceView, ReturningPopupCtrl<Orvane_UICupRaceView>>(dz_CupRace, "Orvane_UICupRaceView");
//
//   OpenNext(dz_CupRank, dz_CupRace, {dz_CupRank});   // from the ranking's info button
#pragma once

#include "game/core/popup_view.h"
#include "game/widgets/joining.h"

template <class Binding, UIViewId id>
class ReturningPopup : public PopupView<Binding, id> {
 public:
  void OnInit() override {
    PopupView<Binding, id>::OnInit();
    if constexpr (requires { this->bg_close_go(); }) this->bg_close_go().button().OnClick = [this] { GoBack(); };
    OnTap(this->main_rect_close_btn(), [this] { GoBack(); });
  }
  void GoBackTo(UIViewId view) { back_to_ = view; }
  void GoBack() { OpenNext(id, back_to_); }

 private:
  UIViewId back_to_ = dz_None;
};

template <class View, size_t argument = 0>
class ReturningPopupCtrl : public UIViewCtrl<View> {
 public:
  void OnOpen(const Args& args) override { this->View->GoBackTo(args.Enum(argument, dz_None)); }
  bool OnBackKey(UIViewId) override {
    this->View->GoBack();
    return true;
  }
};
