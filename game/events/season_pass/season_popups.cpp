#include "game/events/season_pass/season_popups.h"

#include "game/mainscreen/pop_in_turn.h"

void Orvane_UIBuyPassView::ShowOffer() {
  main_rect_buy_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(fp_SeasonPass));
  SellBy(main_rect_buy_btn(), fp_SeasonPass, source);
}

void Orvane_UIBuyPassView::ShowTimeLeft() {
  ::ShowTimeLeft(main_rect_privilege_rect_time_left_time_left_txt().text(),
                 Orvane_SeasonPassMgr::GetInstance().GetSeasonTimeLeft());
}

void Orvane_UIPassIntroView::OnInit() {
  Orvane_UIPassIntroViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_PassIntro); };
}

engine::Task Orvane_UIPassIntroView::PlayOpenAnim() {
  co_await PopInTurn({{tittle_txt(), 0.05, PopKind::kTitle},
                      {intro1_rect(), 0.35},
                      {intro1_txt(), 0.45},
                      {arrow1_rect(), 0.55},
                      {intro2_rect(), 0.65},
                      {intro2_txt(), 0.75},
                      {arrow2_rect(), 0.85},
                      {intro3_rect(), 0.95},
                      {intro3_txt(), 1.05},
                      {intro4_rect(), 1.25},
                      {intro4_txt(), 1.35},
                      {close_txt(), 1.55}});
}
