// dz_ChooseGift: three packs side by side, or all of them for less.
#pragma once

#include <array>

#include "game/core/widget_list.h"
#include "game/shop/choose_gift/choose_gift_mgr.h"
#include "game/shop/offer_popup.h"
#include "ui/choose_gift_binding.h"

// One award inside a pack, drawn by SetProp; the popup below holds three lists of them and answers
// its base class's questions about the offer from the manager.
class Orvane_UIChooseGiftAward final : public Orvane_UIChooseGiftAwardBinding {
 public:
  void SetProp(const Orvane_PropConfig& award);
};

class Orvane_UIChooseGiftView final : public OfferPopup<Orvane_UIChooseGiftViewBinding, dz_ChooseGift> {
 public:
  void OnInit() override;

 protected:
  // Relies on the four products being consecutive values.
  bool Sells(ProductId product) const override { return product >= fp_ChooseGift1 && product <= fp_ChooseGift4; }
  bool OnOffer() const override { return Orvane_ChooseGiftMgr::GetInstance().IsChooseGiftOpen(); }
  void ShowOffer() override;
  void ShowTimeLeft() override;
  void ShowBought() override;

 private:
  // No list for fp_ChooseGift4, which has only a button and a price.
  std::array<WidgetList<Orvane_UIChooseGiftAward>, 3> packs_;
};
