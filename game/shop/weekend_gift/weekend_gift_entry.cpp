/*
 * Shows the weekend's pack on home, with its discount and the time left. View answers dz_None once
 * the pack is bought or the weekend is over; Refresh uses CurrentPack, which has a pack even then.
 */
#include "game/shop/weekend_gift/weekend_gift_entry.h"

#include "game/shop/discount.h"
#include "game/shop/weekend_gift/weekend_gift_mgr.h"

namespace {

Orvane_WeekendGiftMgr& Gift() { return Orvane_WeekendGiftMgr::GetInstance(); }

}  // namespace

UIViewId WeekendGiftEntry::View() const { return Gift().GetWeekendGiftPack() ? dz_WeekendGift : dz_None; }

void WeekendGiftEntry::Refresh() {
  ShowDiscount(bg_weekend_gift_img_weekend_gift_off_go(),
               bg_weekend_gift_img_weekend_gift_off_go_weekend_gift_off_txt(), Gift().CurrentPack().discount,
               "ProductDiscountOffDesc");
}

void WeekendGiftEntry::Tick() { Gift().ShowWeekendGiftTimeLeft(bg_entry_desc_bg_weekend_gift_txt().text()); }
