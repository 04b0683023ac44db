// Cards below a level that is about to be lost: packs of the shop, and the season pass.
#pragma once

#include "game/core/widget_list.h"
#include "game/shop/banner_gift/banner_gift_mgr.h"
#include "game/widgets/horizon_scroll.h"
#include "ui/offer_cards_binding.h"

class Orvane_UIGiftPackageScrollAward final : public Orvane_UIGiftPackageScrollAwardBinding {
 public:
  void SetProp(const Orvane_PropConfig& award);
};

class Orvane_UIGiftPackageScrollInfinity final : public Orvane_UIGiftPackageScrollInfinityBinding {
 public:
  void SetProp(const Orvane_PropConfig& award);
};

// Once its pack is bought it offers the next one, or leaves.
class Orvane_UIGiftPackageScrollNode final : public Orvane_UIGiftPackageScrollNodeBinding, public IHorizonScrollItem {
 public:
  void SetPackage(const BannerGiftEntry& gift, PayScene scene);
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override;
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override;
  void OnScrollClose() override;
  void OnScrollPaySuccess(ProductId product) override;

 protected:
  void Attached() override;

 private:
  void ShowTimedItems(const std::vector<Orvane_PropConfig>& items);
  void ShowItems(const std::vector<Orvane_PropConfig>& items, bool beside);

  ProductId product_ = fp_None;
  PayScene scene_ = fo_UnKnown;
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
  WidgetList<Orvane_UIGiftPackageScrollAward> awards_;
  WidgetList<Orvane_UIGiftPackageScrollInfinity> timed_;
};

class Orvane_UIBuyPassScrollNode final : public Orvane_UIBuyPassScrollNodeBinding, public IHorizonScrollItem {
 public:
  void SetScene(PayScene scene);  // which of the two revives it is: the pass helps with either
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  void Localize() override;
  void Bind(Orvane_UIHorizonScrollWidget& scroll) override;
  void OnScrollPaySuccess(ProductId product) override;

 private:
  PayScene scene_ = fo_UnKnown;
  Orvane_UIHorizonScrollWidget* scroll_ = nullptr;
};
