// dz_LevelGift: the packs that reached levels opened, and below a line the next one. Its open argument: whether it
// begins at the current level's.
#pragma once

#include "game/core/reward_tables.h"
#include "game/core/widget_list.h"
#include "game/shop/offer_popup.h"
#include "ui/level_gift_binding.h"

class Orvane_UILevelGiftAward final : public Orvane_UILevelGiftAwardBinding {
 public:
  void SetProp(const Orvane_PropConfig& award);
};

class Orvane_UILevelGiftNode final : public Orvane_UILevelGiftNodeBinding {
 public:
  void SetGift(const Orvane_LevelGiftData& gift, bool locked);
  int Level() const { return level_; }

 protected:
  void Attached() override;

 private:
  int level_ = 0;
  WidgetList<Orvane_UILevelGiftAward> awards_, timed_;
};

class Orvane_UILevelGiftView final : public OfferPopup<Orvane_UILevelGiftViewBinding, dz_LevelGift> {
 public:
  bool ScrollToCurrent = false;

  void OnInit() override;
  void OnShow() override;

 protected:
  // The range test relies on the ids from fp_LevelGift1 to fp_LevelGift6 being one unbroken run:
  // an id placed between them would count as a level gift too. OfferPopup::OnPaySuccess asks this
  // first and ignores the purchase when the answer is false.
  bool Sells(ProductId product) const override { return product >= fp_LevelGift1 && product <= fp_LevelGift6; }
  // As this is constantly true, the once-a-second look in OfferPopup never closes the view, and
  // after a purchase OnPaySuccess draws it again through ShowOffer, so the remaining packs can
  // still be bought.
  bool OnOffer() const override { return true; }
  void ShowOffer() override;
  void ShowBought() override;

 private:
  void SetClicks(Orvane_UILevelGiftNode& node, const Orvane_LevelGiftData& gift, bool locked);
  void ScrollToCurrentGift();

  WidgetList<Orvane_UILevelGiftNode> nodes_;
  engine::Rect* line_ = nullptr;
};

class Orvane_UILevelGiftViewCtrl final : public OfferPopupCtrl<Orvane_UILevelGiftView> {
 public:
  void OnOpen(const Args& args) override { View->ScrollToCurrent = args.Bool(0); }
};
