// The shop's list: season pass, packs, free coins, coin packs. The main screen's page and the pop-up shop each have
// one.
#pragma once

#include <functional>

#include "game/shop/shop_cards.h"
#include "ui/shop_binding.h"

class Orvane_UIShopWidget final : public Orvane_UIShopWidgetBinding {
 public:
  // Shows that coins were won: from where on the screen, how many.
  using FlyCoins = std::function<void(glm::vec2 from, int count)>;

  void Init(FlyCoins fly_coins);
  void SetSource(PayScene source) { source_ = source; }  // goes with every purchase
  void Localize();
  void ScrollToTop();
  void LayoutNodes();  // what is on offer now
  engine::Task SlideInNodes();
  void Tick() { free_coins_->Tick(); }

 private:
  void AddPack(const Orvane_ProductConfig& pack);
  void OnActivateClick();

  std::vector<IShopProductNode*> packs_;  // as the table has them
  Orvane_UIShopFreeCoinNodeWidget* free_coins_ = nullptr;
  Orvane_UIShopBuyPassNodeWidget* buy_pass_ = nullptr;
  std::vector<engine::Rect*> slots_;  // what is shown, from top to bottom
  PayScene source_ = fo_UnKnown;
};

// What a pack of the shop brought, once it is paid: whichever host is in view shows it.
void ShowBoughtPack(ProductId product);
