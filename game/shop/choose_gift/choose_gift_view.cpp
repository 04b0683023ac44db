/*
 * Fills the popup from the manager: three packs with their awards and prices, and a button for all
 * of them that has a price only. OnInit ties containers and buttons to the products, ShowOffer
 * fills them in, and a purchase shows the goods and closes the popup.
 */
#include "game/shop/choose_gift/choose_gift_view.h"

#include <algorithm>

#include "game/core/looks.h"
#include "game/widgets/prop_widgets.h"

void Orvane_UIChooseGiftAward::SetProp(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(award_img(), award.type);
  // Coins and the types with an item kind show their bare count in the middle, others an "x"
  // before it, at the right.
  bool plain = award.type == fr_Coin || ObjectUtil::HasItemKind(award.type);
  count_txt().text().SetText((plain ? "" : "x") + award.GetCountText());
  count_txt().text().SetAlignment(plain ? engine::AlignX::kCenter : engine::AlignX::kRight, engine::AlignY::kBottom);
}

void Orvane_UIChooseGiftView::OnInit() {
  PopupView::OnInit();
  // The order matters: ShowOffer fills packs_[i] with the awards of Products[i].
  packs_[0].Init(m_UI_CHOOSE_GIFT_AWARD, main_rect_gift_1_rect());
  packs_[1].Init(m_UI_CHOOSE_GIFT_AWARD, main_rect_gift_2_rect());
  packs_[2].Init(m_UI_CHOOSE_GIFT_AWARD, main_rect_gift_3_rect());
  SellBy(main_rect_gift_1_btn(), fp_ChooseGift1, fo_ChooseGift);
  SellBy(main_rect_gift_2_btn(), fp_ChooseGift2, fo_ChooseGift);
  SellBy(main_rect_gift_3_btn(), fp_ChooseGift3, fo_ChooseGift);
  SellBy(main_rect_gift_all_btn(), fp_ChooseGift4, fo_ChooseGift);
}

namespace {

// In rows of two, in the middle of their pack. More than three rows are drawn smaller.
void Place(const std::vector<Orvane_UIChooseGiftAward*>& awards) {
  constexpr float kBeside = 2, kBelow = 5;
  size_t rows = (awards.size() + 1) / 2;
  // Three rows or fewer keep full size; seven awards make four rows, drawn at 0.75.
  float scale = 3.0f / static_cast<float>(std::max<size_t>(rows, 3));
  for (size_t i = 0; i < awards.size(); ++i) {
    awards[i]->GetObject().SetLocalScale(scale);
    glm::vec2 step = scale * (awards[i]->GetRect()->Size() + glm::vec2(kBeside, kBelow));
    // An odd last award has its row to itself and is centred.
    bool alone = i + 1 == awards.size() && i % 2 == 0;
    float x = alone ? 0 : static_cast<float>(i % 2) - 0.5f;
    // Counted from the middle, upwards positive: five awards make three rows at 1, 0 and -1, with
    // x at -0.5 and 0.5 and the fifth at 0.
    float y = (static_cast<float>(rows) - 1) / 2 - static_cast<float>(i / 2);
    awards[i]->GetRect()->SetAnchoredPosition({x * step.x, y * step.y});
  }
}

}  // namespace

void Orvane_UIChooseGiftView::ShowOffer() {
  for (size_t i = 0; i < packs_.size(); ++i) {
    ShowRewards(packs_[i], Orvane_ChooseGiftMgr::GetInstance().GetChooseGiftAwards(Orvane_ChooseGiftMgr::Products[i]));
    Place(packs_[i].Shown());
  }
  auto price = [](const UIElement& text, ProductId product) {
    text.text().SetText(PlatformMgr::GetProductPriceText(product));
  };
  price(main_rect_gift_1_btn_gift_1_price_txt(), fp_ChooseGift1);
  price(main_rect_gift_2_btn_gift_2_price_txt(), fp_ChooseGift2);
  price(main_rect_gift_3_btn_gift_3_price_txt(), fp_ChooseGift3);
  price(main_rect_gift_all_btn_gift_all_price_txt(), fp_ChooseGift4);
}

void Orvane_UIChooseGiftView::ShowTimeLeft() {
  Orvane_ChooseGiftMgr::GetInstance().ShowChooseGiftTimeLeft(main_rect_time_left_time_left_txt().text());
}

void Orvane_UIChooseGiftView::ShowBought() {
  ShowBoughtGoods();
  Close();
}
