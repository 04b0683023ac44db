// The season's small views: the pass for sale, what it is about, and the news that one begins or has ended.
#pragma once

#include "game/events/season_pass/season_pass_mgr.h"
#include "game/shop/offer_popup.h"
#include "game/widgets/time_left.h"
#include "ui/buy_pass_binding.h"
#include "ui/explained_binding.h"
#include "ui/season_news_binding.h"

class Orvane_UIBuyPassView final : public OfferPopup<Orvane_UIBuyPassViewBinding, dz_BuyPass> {
 public:
  // Where the offer was opened from. The controller's OnOpen sets it, and ShowOffer passes it on
  // to SellBy, so it must be set before the offer is shown.
  PayScene source = fo_BuyPass;

 protected:
  bool Sells(ProductId product) const override { return product == fp_SeasonPass; }
  // False as soon as the pass is owned or the season's time is up.
  bool OnOffer() const override { return Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer(); }
  void ShowOffer() override;
  void ShowTimeLeft() override;
};

class Orvane_UIBuyPassViewCtrl final : public OfferPopupCtrl<Orvane_UIBuyPassView> {
 public:
  // Without an argument the source is the offer itself.
  void OnOpen(const Args& args) override { View->source = args.Enum(0, fo_BuyPass); }
};

class Orvane_UIPassIntroView final : public Orvane_UIPassIntroViewBinding {
 public:
  void OnInit() override;
  engine::Task PlayOpenAnim() override;
};

// What both news views share: a button that closes them and the running time. A binding used here
// needs both elements. They are reached through this-> because the base depends on the template's
// parameters.
template <class Binding, UIViewId id>
class SeasonNews : public PopupView<Binding, id> {
 public:
  void OnInit() override {
    PopupView<Binding, id>::OnInit();
    CloseOnTap(this->main_rect_continue_btn(), id);
    FollowTimeLeft(this->main_rect_cup_bg_time_left_time_left_txt(),
                   [] { return Orvane_SeasonPassMgr::GetInstance().GetSeasonTimeLeft(); });
  }
};
class Orvane_UISeasonStartView final : public SeasonNews<Orvane_UISeasonStartViewBinding, dz_SeasonStart> {};
class Orvane_UISeasonEndView final : public SeasonNews<Orvane_UISeasonEndViewBinding, dz_SeasonEnd> {};
