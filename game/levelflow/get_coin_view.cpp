/*
 * Plays a single flight of coins and closes itself when the flight calls back; OnInit must have
 * made flight_ before SetFlight uses it.
 */
#include "game/levelflow/get_coin_view.h"

#include "game/core/res_mgr.h"

void Orvane_UIGetCoinViewCtrl::OnOpen(const Args& args) {
  auto* const* bar = args.Record<Orvane_UITopWidget*>(3);
  // When no bar was handed over, the flight gets null.
  View->SetFlight(args.Vector(0), args.Int(1), bar ? *bar : nullptr);
}

void Orvane_UIGetCoinView::OnInit() {
  Orvane_UIGetCoinViewBinding::OnInit();
  flight_ = MakeWidget<Orvane_UICommonShowCoin>(m_UI_COMMON_SHOW_COIN, coin_rect());
}

void Orvane_UIGetCoinView::SetFlight(glm::vec2 from, int coins, Orvane_UITopWidget* bar) {
  flight_->Init(bar);
  from_ = from;
  coins_ = coins;
}

void Orvane_UIGetCoinView::OnShow() {
  auto close = [] { UIMgr::GetInstance().CloseView(dz_GetCoin); };
  // One order above this view's own canvas, so that the coins are drawn over it.
  flight_->Play(GetCanvas().SortingLayer(), GetCanvas().SortingOrder() + 1, from_, coins_, true, close);
}
