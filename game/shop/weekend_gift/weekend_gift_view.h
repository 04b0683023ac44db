// The weekend's pack: a pop-up on home, and a card below a level that is about to be lost.
#pragma once

#include "game/core/widget_list.h"
#include "game/shop/offer_popup.h"
#include "game/shop/weekend_gift/weekend_gift_mgr.h"
#include "game/widgets/horizon_scroll.h"
#include "ui/weekend_gift_binding.h"

// One award other than coins; the pop-up and the card both fill their lists with it.
class Orvane_UIWeekendGiftAward final : public Orvane_UIWeekendGiftAwardBinding {
 public:
  void SetProp(const Orvane_PropConfig& award);
};

class Orvane_UIWeekendGiftView final : public OfferPopup<Orvane_UIWeekendGiftViewBinding, dz_WeekendGift> {
 public:
  void OnInit() override;
  void OnShow() override;

 protected:
  // Takes either product, as the pack on sale differs from player to player.
  bool Sells(ProductId product) const override { return product == fp_WeekendGift || product == fp_WeekendGiftFree; }
  // Turns false when the pack is bought or the weekend ends.
  bool OnOffer() const override { return Orvane_WeekendGiftMgr::GetInstance().GetWeekendGiftPack() != nullptr; }
  void ShowOffer() override;
  void ShowTimeLeft() override;

 private:
  WidgetList<Orvane_UIWeekendGiftAward> awards_;
};

// SetPack fills the card and Bind gives it its scroll; after both, a payment for its product takes
// it out of that scroll.
class Orvane_UIWeekendGiftScrollNode final : public Orvane_UIWeekendGiftScrollNodeBinding, public IHorizonScrollItem {
 public:
  void SetPack(const Orvane_WeekendGiftPack& pack, PayScene scene);
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override {}
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override;
  void OnScrollPaySuccess(ProductId product) override;

 private:
  ProductId product_ = fp_None;
  // Not owned; null until Bind.
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
  WidgetList<Orvane_UIWeekendGiftAward> awards_;
};
