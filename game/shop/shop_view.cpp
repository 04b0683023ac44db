/*
 * Hosts the same list as a pop-up. OnInit builds the widgets once, SetSource tells the list where
 * the player came from, and OnShow and OnClose bracket each showing: banner hidden and brought
 * back, coin display bound and unbound.
 */
#include "game/shop/shop_view.h"

#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"

void Orvane_UIShopView::OnInit() {
  Orvane_UIShopViewBinding::OnInit();
  CloseOnTap(top_rect_close_btn(), dz_Shop);
  top_ = MakeWidget<Orvane_UITopWidget>(m_UI_SHOP_TOP_WIDGET, top_widget_pos_rect());
  top_->ShowCoinsOnly();
  coins_ = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, &GetObject());
  coins_->Init(top_);

  list_ = MakeWidget<Orvane_UIShopWidget>(m_UI_SHOP_WIDGET, shop_rect());
  // Anchors at the corners with zero offsets make the list fill shop_rect at whatever size that
  // has.
  list_->GetRect()->SetAnchors({0, 0}, {1, 1});
  list_->GetRect()->SetOffsetMin({0, 0});
  list_->GetRect()->SetOffsetMax({0, 0});
  list_->Init([this](glm::vec2 from, int count) {
    // One order above the view's own canvas, so the coins fly in front of the list.
    coins_->Play(GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1, from, count, false, {}, false);
  });
}

void Orvane_UIShopView::SetSize() { GetRect()->SetOffsetMin(OriginOffsetMin); }

void Orvane_UIShopView::SetSource(PayScene source) {
  list_->SetSource(source);
  PlatformMgr::TrackTA("enter_store", [=](PlatformMgr::Props& values) { values["enter"] = NameOf(source); });
}

void Orvane_UIShopView::Refresh() {
  Orvane_UIShopViewBinding::Refresh();
  list_->Localize();
}

void Orvane_UIShopView::OnShow() {
  PlatformMgr::HideBanner();
  top_->Bind();
  list_->ScrollToTop();
  list_->LayoutNodes();
}

void Orvane_UIShopView::OnClose() {
  // Coins still in flight are completed while top_, which coins_ was given in OnInit, is still
  // bound.
  coins_->CompleteAll();
  top_->Unbind();
  PlatformMgr::BringBackBanner();
}

void Orvane_UIShopView::OnPaySuccess(const Args& args) {
  list_->LayoutNodes();
  ShowBoughtPack(args.Enum(0, fp_None));
}
