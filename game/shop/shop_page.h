// The main screen's first page: the shop.
#pragma once

#include "game/mainscreen/main_page.h"
#include "game/shop/shop_list.h"
#include "game/widgets/top_widget.h"

// Both widgets are null until Setup has run, so Setup must come before the calls that use them;
// GetTopWidget returns null until then.
class Orvane_UIMainShopPageWidget final : public MainPage<Orvane_UIMainShopPageWidgetBinding> {
 public:
  void Setup() override;
  Orvane_UITopWidget* GetTopWidget() override { return top_; }
  void Localize() override;
  void OpenPage() override;
  void ClosePage() override;
  void TickPage() override;
  void Relayout() override;
  void RefreshPage() override;

 private:
  Orvane_UITopWidget* top_ = nullptr;
  Orvane_UIShopWidget* list_ = nullptr;
};
