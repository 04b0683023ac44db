/*
 * Sets up the two revive views, for time that has run out and for a full bar. Each constructor
 * tells the offer which view, video and purchase scenes it stands for; each OnInit maps the
 * differently named parts of its layout onto the same ReviveParts. The third thing that differs is
 * the function that repairs the level, and the offer calls it whichever way the player pays.
 */
#include "game/levelflow/revive_views.h"

#include "game/core/format.h"
#include "game/match/game_mgr.h"

namespace {

constexpr int kPaidSeconds = 60, kVideoSeconds = 15;

// A video gives 15 seconds; coins, a free revive and the season pass give 60.
void AddTime(StoreNode how) {
  Orvane_GameMgr::GetInstance().AddLevelTime(how == bl_lvRevive_video ? kVideoSeconds : kPaidSeconds);
}
// How it was paid makes no difference here, but the offer's callback passes it.
void EmptyTheBar(StoreNode) { Orvane_GameMgr::GetInstance().ReturnEntitiesToFloor(true, {}); }

}  // namespace

// The values follow the order of the fields in ReviveKind. The two in the middle are both a
// PayScene, the shop's first and the cards' second, so the compiler would not notice them swapped.
Orvane_UITimeUpView::Orvane_UITimeUpView()
    : ReviveView(
          {dz_TimeUp, bpj_add_game_time, fo_RevieveTime, fo_BottomBannerTimeUp, bk_reviveAddTime, fq_ReviveAddTime}) {}

void Orvane_UITimeUpView::OnInit() {
  Orvane_UITimeUpViewBinding::OnInit();
  // Taken from the constant that AddTime uses, so the button promises what the video gives.
  main_rect_ad_btn_ad_time_txt().text().SetText(FormatText("+{0}S", {kVideoSeconds}));
  // Designated initializers must keep the order of the fields in ReviveParts. A part that is left
  // out compiles as an empty element, so a new field needs a line in both views.
  ReviveParts parts = {
      .panel = main_rect(),
      .panel_image = main_rect_bg_img(),
      .plate = main_rect_bg_img_tittle_img(),
      .title = main_rect_bg_img_tittle_img_normal_tittle_txt(),
      .close = main_rect_close_btn(),
      .inner_image = main_rect_inner_inner_bg_img(),
      .offer_page = main_rect_inner_time_rect(),
      .lost_page = main_rect_inner_lose_rect(),
      .lost_text = main_rect_inner_lose_rect_lose_desc_txt(),
      .lost_place = main_rect_inner_lose_rect_lose_content_rect(),
      .lava_page = main_rect_inner_lava_rect(),
      .lava_text = main_rect_inner_lava_rect_lava_desc_txt(),
      .lava_count = main_rect_inner_lava_rect_lava_lava_count_txt(),
      .cup_page = main_rect_inner_cup_multiple_rect(),
      .cup_place = main_rect_inner_cup_multiple_rect_cup_multiple_pos_rect(),
      .buy = main_rect_buy_btn(),
      .buy_text = main_rect_buy_btn_buy_txt(),
      .coin = main_rect_buy_btn_coin_rect(),
      .price = main_rect_buy_btn_price_txt(),
      .video = main_rect_ad_btn(),
      .free = main_rect_free_btn(),
      .bottom = bottrom_rect(),
  };
  // The view's own rectangle serves as the screen in which the offer centres its panel; it lives
  // as long as the view, which the stored pointer needs.
  offer.Init(parts, *GetRect(), AddTime);
}

// The same six fields as for the time view, with the scenes and the reason of the bar.
Orvane_UISlotFullView::Orvane_UISlotFullView()
    : ReviveView(
          {dz_SlotFull, bpj_clear_slot, fo_ReviveSlot, fo_BottomBannerSlotFull, bk_reviveSweep, fq_ReviveSweep}) {}

void Orvane_UISlotFullView::OnInit() {
  Orvane_UISlotFullViewBinding::OnInit();
  // This layout nests otherwise: the title plate hangs directly under the main rectangle, and the
  // inner image is itself the parent of all four pages.
  ReviveParts parts = {
      .panel = main_rect(),
      .panel_image = main_rect_bg_img(),
      .plate = main_rect_tittle_img(),
      .title = main_rect_tittle_img_normal_tittle_txt(),
      .close = main_rect_close_btn(),
      .inner_image = main_rect_inner_rect(),
      .offer_page = main_rect_inner_rect_sweep_rect(),
      .lost_page = main_rect_inner_rect_lose_rect(),
      .lost_text = main_rect_inner_rect_lose_rect_lose_desc_txt(),
      .lost_place = main_rect_inner_rect_lose_rect_lose_content_rect(),
      .lava_page = main_rect_inner_rect_lava_rect(),
      .lava_text = main_rect_inner_rect_lava_rect_lava_desc_txt(),
      .lava_count = main_rect_inner_rect_lava_rect_lava_lava_count_txt(),
      .cup_page = main_rect_inner_rect_cup_multiple_rect(),
      .cup_place = main_rect_inner_rect_cup_multiple_rect_cup_multiple_pos_rect(),
      .buy = main_rect_buy_btn(),
      .buy_text = main_rect_buy_btn_buy_txt(),
      .coin = main_rect_buy_btn_coin_rect(),
      .price = main_rect_buy_btn_price_txt(),
      .video = main_rect_ad_btn(),
      .free = main_rect_free_btn(),
      .bottom = bottom_rect(),
  };
  offer.Init(parts, *GetRect(), EmptyTheBar);
}
