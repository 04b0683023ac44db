// dz_Shop: the shop over whatever ran short of coins. Its open argument says what that was: a PayScene.
#pragma once

#include "game/core/ui_mgr.h"
#include "game/shop/shop_list.h"
#include "game/widgets/show_coin.h"

// Slides in the nodes recorded by the last LayoutNodes, and ticks the list in OnUpdate for the
// free coins' countdown. The widgets exist from OnInit on.
class Orvane_UIShopView final : public Orvane_UIShopViewBinding {
 public:
  void OnInit() override;
  void SetSize() override;
  void SetSource(PayScene source);
  void Refresh() override;
  void OnShow() override;
  engine::Task PlayOpenAnim() override { return list_->SlideInNodes(); }
  void OnUpdate() override { list_->Tick(); }
  void OnClose() override;
  void OnPaySuccess(const Args& args);
  void ShowOffers() { list_->LayoutNodes(); }

 private:
  Orvane_UITopWidget* top_ = nullptr;
  Orvane_UIShopWidget* list_ = nullptr;
  Orvane_UICommonShowCoin* coins_ = nullptr;
};

// Passes payments and season changes on to the view, which lays the list out again for both. The
// first open argument becomes the source of purchases, with fo_UnKnown as the default.
class Orvane_UIShopViewCtrl final : public UIViewCtrl<Orvane_UIShopView> {
 public:
  Orvane_UIShopViewCtrl() {
    Hear(bw_OnPaySuccess, &Orvane_UIShopView::OnPaySuccess);
    Hear(bw_OnRefreshSeason, &Orvane_UIShopView::ShowOffers);
  }
  void OnOpen(const Args& args) override { View->SetSource(args.Enum(0, fo_UnKnown)); }
};
