// The pack that doubles found keys: a pop-up, and its place on home.
#pragma once

#include "game/core/widget_list.h"
#include "game/events/collect_activity/collect_widgets.h"
#include "game/events/double_collect/double_collect_mgr.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/shop/offer_popup.h"
#include "ui/double_collect_gift_binding.h"
#include "ui/double_collect_gift_entry_binding.h"

// It stays on sale after a purchase.
class Orvane_UIDoubleCollectGiftView final
    : public OfferPopup<Orvane_UIDoubleCollectGiftViewBinding, dz_DoubleCollectGift> {
 public:
  void OnInit() override;

 protected:
  bool Sells(ProductId product) const override { return product == fp_DoubleCollect; }
  // Looks at neither the state flag nor the time left; DoubleCollectGiftEntry::View checks both.
  bool OnOffer() const override { return true; }
  void ShowOffer() override;
  void ShowTimeLeft() override;

 private:
  // Filled in OnInit with the items after the first, which is shown by the view's own texts.
  WidgetList<Orvane_UICollectActivityAward> awards_;
};

class DoubleCollectGiftEntry final : public DoubleCollectGiftEntryBinding, public HomeEntry {
 public:
  UIViewId View() const override;
  // Nothing to do: the only text that the entry writes is the time left, and Tick does that.
  void Refresh() override {}
  void Tick() override;
  // Dispatched by the manager when it sets the state flag and when it clears it.
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshDoubleCollectGift}; }
};
