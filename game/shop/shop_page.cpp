/*
 * Hosts the shop's list as a page of the main screen. Setup builds the coin display and the list,
 * OpenPage starts listening for payments and season changes, and ClosePage ends that. Coins won
 * here are not animated by the page itself: it sends bw_OnMainShopCoin with its canvas's layer and
 * order.
 */
#include "game/shop/shop_page.h"

#include "game/core/event_system.h"

void Orvane_UIMainShopPageWidget::Setup() {
  top_ = MakeWidget<Orvane_UITopWidget>(m_UI_SHOP_TOP_WIDGET, top_widget_pos_rect());
  top_->ShowCoinsOnly();

  list_ = MakeWidget<Orvane_UIShopWidget>(m_UI_SHOP_WIDGET, shop_widget_pos_rect());
  list_->SetSource(fo_Main);
  list_->Init([this](glm::vec2 from, int count) {
    auto& own = *GetObject().Get<engine::Canvas>();
    ZEventSystem::Dispatch(bw_OnMainShopCoin, {own.SortingLayer(), own.SortingOrder(), from, count});
  });
}

void Orvane_UIMainShopPageWidget::Localize() {
  top_->RefreshTexts();
  list_->Localize();
}

void Orvane_UIMainShopPageWidget::OpenPage() {
  // Drops earlier registrations first, so opening an open page again does not handle each payment
  // twice.
  ClosePage();
  ZEventSystem::Register(bw_OnPaySuccess, this, [this](const Args& args) {
    list_->LayoutNodes();
    // The layout follows every payment, but the goods are shown just when this page's canvas is
    // on.
    if (GetObject().Get<engine::Canvas>()->Enabled()) ShowBoughtPack(args.Enum(0, fp_None));
  });
  ZEventSystem::Register(bw_OnRefreshSeason, this, [this](const Args&) { list_->LayoutNodes(); });
  RefreshPage();
}

void Orvane_UIMainShopPageWidget::ClosePage() {
  ZEventSystem::UnregisterAll(this);
  top_->Unbind();
}

// Nobody sees the time run on a page beside the one in view.
void Orvane_UIMainShopPageWidget::TickPage() {
  if (GetObject().Get<engine::Canvas>()->Enabled()) list_->Tick();
}

void Orvane_UIMainShopPageWidget::Relayout() {
  MainPage::Relayout();
  shop_bg_rect().rect().SetSize(page_size_);
  top_rect_top_bg_img().rect().SetWidth(top_rect().rect().Width());
  // The list needs its new size before LayoutNodes, which takes the content's width from it.
  list_->GetRect()->SetSize(shop_widget_pos_rect().rect().Size());
  list_->LayoutNodes();
}

void Orvane_UIMainShopPageWidget::RefreshPage() {
  list_->LayoutNodes();
  top_->Bind();
}
