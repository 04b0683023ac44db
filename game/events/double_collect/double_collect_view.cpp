/*
 * Fills the pack's pop-up from the manager's item list and the store's price, and leads home's
 * entry to it while the sale runs.
 */
#include "game/events/double_collect/double_collect_view.h"

#include "game/widgets/prop_widgets.h"
#include "game/widgets/time_left.h"

namespace {

Orvane_DoubleCollectMgr& Pack() { return Orvane_DoubleCollectMgr::GetInstance(); }

}  // namespace

void Orvane_UIDoubleCollectGiftView::OnInit() {
  OfferPopup::OnInit();
  // A copy, because the first item is taken out below and the manager's list is shared.
  std::vector<Orvane_PropConfig> items = Pack().GiftItems();
  main_rect_double_txt().text().SetText("x2");
  // Only the text of the count is wanted here; the first item must be read before the erase.
  main_rect_double_time_txt().text().SetText(Orvane_PropConfig{fr_InfinityLife, items.front().count}.GetCountText());
  items.erase(items.begin());
  awards_.Init(m_UI_COLLECT_ACTIVITY_AWARD, main_rect_awards_rect());
  ShowRewards(awards_, items);
  for (Orvane_UICollectActivityAward* award : awards_.Shown()) award->GetObject().SetLocalScale(0.7f);
}

void Orvane_UIDoubleCollectGiftView::ShowOffer() {
  main_rect_pay_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(fp_DoubleCollect));
  SellBy(main_rect_pay_btn(), fp_DoubleCollect, fo_DoubleCollect);
}

// The leading :: reaches the free function, which this method's own name would hide.
void Orvane_UIDoubleCollectGiftView::ShowTimeLeft() {
  ::ShowTimeLeft(main_rect_time_left_time_left_txt().text(), Pack().GetDoubleCollectTimeLeft());
}

UIViewId DoubleCollectGiftEntry::View() const {
  // The flag stays set until CheckDoubleCollectEnd runs, so the time is checked as well.
  return Pack().GetDoubleCollectState() && !Pack().IsDoubleCollectExpired() ? dz_DoubleCollectGift : dz_None;
}

void DoubleCollectGiftEntry::Tick() {
  ShowTimeLeft(bg_entry_desc_bg_double_collect_gift_desc_txt().text(), Pack().GetDoubleCollectTimeLeft());
}
