/*
 * Fills the pass offer with its price, buy button and time left, and sets up the intro view's
 * close button and opening steps.
 */
#include "game/events/season_pass/season_popups.h"

#include "game/widgets/pop_in_turn.h"

void Orvane_UIBuyPassView::ShowOffer() {
  main_rect_buy_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(fp_SeasonPass));
  SellBy(main_rect_buy_btn(), fp_SeasonPass, source);
}

// The leading :: is needed, as this method hides the free function of the same name.
void Orvane_UIBuyPassView::ShowTimeLeft() {
  ::ShowTimeLeft(main_rect_privilege_rect_time_left_time_left_txt().text(),
                 Orvane_SeasonPassMgr::GetInstance().GetSeasonTimeLeft());
}

void Orvane_UIPassIntroView::OnInit() {
  Orvane_UIPassIntroViewBinding::OnInit();
  bg_close_go().button().OnClick = [] { UIMgr::GetInstance().CloseView(dz_PassIntro); };
}

engine::Task Orvane_UIPassIntroView::PlayOpenAnim() { co_await PopInSteps(*this); }
