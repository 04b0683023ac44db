// "No ads". Only the season's pass brings that, so the offer leads there. It is made to who has seen an ad.
#pragma once

#include "game/mainscreen/home/home_entry.h"
#include "game/shop/offer_popup.h"
#include "game/widgets/horizon_scroll.h"
#include "ui/remove_ads_binding.h"

// Whoever buys the pass while this waits for its turn does not see it.
class Orvane_UIRemoveAdsView final : public OfferPopup<Orvane_UIRemoveAdsViewBinding, dz_RemoveAds> {
 public:
  void OnInit() override;

 protected:
  bool Sells(ProductId product) const override { return product == fp_SeasonPass; }
  bool OnOffer() const override;
  void ShowOffer() override {}
};

// Below a won level.
class Orvane_UIRemoveAdsScrollNode final : public Orvane_UIRemoveAdsScrollNodeBinding, public IHorizonScrollItem {
 public:
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override {}
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override;
  void OnScrollPaySuccess(ProductId product) override;

 private:
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
};

class NoAdsEntry final : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override;
  void Refresh() override {}
  std::vector<ZEventType> Events() const override { return {bw_OnPaySuccess}; }
};
