// What the shop's list is made of: packs, coins, the free coins, and the way to the season pass.
#pragma once

#include "engine/data/every.h"
#include "game/core/widget_list.h"
#include "game/shop/gift_packages.h"
#include "ui/shop_cards_binding.h"

class IShopProductNode {
 public:
  virtual void SetProduct(const Orvane_ProductConfig& product) = 0;
  virtual void Localize() {}
  virtual engine::Rect* GetRect() = 0;
  virtual engine::Object* GetBuyButton() = 0;

 protected:
  ~IShopProductNode() = default;
};

class Orvane_UIShopCoinNodeWidget final : public Orvane_UIShopCoinNodeWidgetBinding, public IShopProductNode {
 public:
  void SetProduct(const Orvane_ProductConfig& product) override;
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  engine::Object* GetBuyButton() override { return conis_bg_buy_btn(); }
};

class Orvane_UIShopGiftAwardWidget final : public Orvane_UIShopGiftAwardWidgetBinding {
 public:
  void SetAward(const Orvane_PropConfig& award);
};

class Orvane_UIShopGiftNodeWidget final : public Orvane_UIShopGiftNodeWidgetBinding, public IShopProductNode {
 public:
  void SetProduct(const Orvane_ProductConfig& product) override;
  void Localize() override;
  engine::Rect* GetRect() override { return GetObject().GetRect(); }
  engine::Object* GetBuyButton() override { return bg_buy_btn(); }

 protected:
  void Attached() override;

 private:
  Orvane_ProductConfig product_;
  WidgetList<Orvane_UIShopGiftAwardWidget> boosters_, others_;
};

// A hundred coins every eight hours.
class Orvane_UIShopFreeCoinNodeWidget final : public Orvane_UIShopFreeCoinNodeWidgetBinding {
 public:
  static constexpr int Coins = 100;
  static double SecondsToWait();
  bool Claim();  // false, and nothing given, when it is too early or the device has no network
  void Tick();   // every frame while it can be seen

 private:
  void RefreshCooldown();
  engine::Every look_{1};
};

class Orvane_UIShopBuyPassNodeWidget final : public Orvane_UIShopBuyPassNodeWidgetBinding {};
