/*
 * Builds the shop's list once and then lays it out again whenever the offer may have changed. Init
 * makes a node for each row of the package table, plus the free coins and the season pass; it must
 * run before the other methods that use those nodes. LayoutNodes decides what is shown, stacks it
 * from the top and records it in slots_, and SlideInNodes animates what slots_ holds, so a layout
 * has to come before it.
 */
#include "game/shop/shop_list.h"

#include "engine/motion/tween.h"
#include "game/core/prefs_store.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/platform/store.h"
#include "game/shop/offer_popup.h"

namespace {

constexpr float kGap = 10;

Orvane_PrefabName TemplateOf(ProductId product) {
  if (ObjectUtil::IsCoinProduct(product)) return m_UI_SHOP_COIN_NODE_WIDGET;
  return product == fp_NewbieGift ? m_UI_SHOP_GIFT_NODE_PURPLE : m_UI_SHOP_GIFT_NODE_WIDGET;
}

// The newcomer's pack makes way for the first plain one.
bool OnOffer(ProductId product) {
  // Exactly one of fp_NewbieGift and fp_GiftPackage1 is on offer at a time, as both go by this one
  // flag.
  bool newbie_bought = PrefsStore::GetBool(cv_Z4K9HasBuyNewbieGift);
  if (product == fp_NewbieGift) return !newbie_bought;
  if (product == fp_GiftPackage1) return newbie_bought;
  return true;
}

}  // namespace

// --- Built once ------------------------------------------------------------------------------------------------------

void Orvane_UIShopWidget::Init(FlyCoins fly_coins) {
  shop_sr_viewport().part<engine::RectMask>().SetEnabled(false);  // it goes on under the host's header
  // Makes a node for every row, on offer or not: LayoutNodes pairs packs_ with the rows by index,
  // so neither may skip or reorder any.
  for (const Orvane_ProductConfig& pack : Orvane_GiftPackageTable::Rows()) AddPack(pack);

  engine::Object* content = shop_sr_viewport_shop_content_rect();
  free_coins_ = MakeWidget<Orvane_UIShopFreeCoinNodeWidget>(m_UI_SHOP_FREE_COIN_NODE_WIDGET, content);
  free_coins_->conis_bg_coins_txt().text().SetText(std::to_string(Orvane_UIShopFreeCoinNodeWidget::Coins));
  OnTap(free_coins_->conis_bg_buy_btn(), [this, fly = std::move(fly_coins)] {
    if (free_coins_->Claim()) {
      fly(CommonUtil::GetScreenPoint(free_coins_->conis_bg_coins_txt().rect()), Orvane_UIShopFreeCoinNodeWidget::Coins);
    }
  });

  buy_pass_ = MakeWidget<Orvane_UIShopBuyPassNodeWidget>(m_UI_SHOP_BUY_PASS_NODE_WIDGET, content);
  OnTap(buy_pass_->bg_activate_btn(), [this] { OnActivateClick(); });
}

void Orvane_UIShopWidget::AddPack(const Orvane_ProductConfig& pack) {
  auto* node = MakeWidget<IShopProductNode>(TemplateOf(pack.Product), shop_sr_viewport_shop_content_rect());
  node->SetProduct(pack);
  // The product is captured by value, but source_ is read at the tap. That lets a host call
  // SetSource after Init, as the pop-up shop does when it opens.
  OnTap(node->GetBuyButton(), [this, product = pack.Product] { PlatformMgr::Purchase(product, source_); });
  packs_.push_back(node);
}

void Orvane_UIShopWidget::OnActivateClick() {
  // Asked again at the tap, because the pass may have gone off offer since the last layout.
  if (Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer()) UIMgr::GetInstance().OpenView(dz_BuyPass, {source_});
}

// --- Shown -----------------------------------------------------------------------------------------------------------

void Orvane_UIShopWidget::Localize() {
  for (IShopProductNode* pack : packs_) pack->Localize();
}

void Orvane_UIShopWidget::ScrollToTop() {
  shop_sr().scroll().StopMovement();
  shop_sr().scroll().SetPosition({0, 0});
}

void Orvane_UIShopWidget::LayoutNodes() {
  slots_.clear();
  float y = 0;
  // y grows downwards from 0 and is negated for the anchor. Nodes 200 and 150 high land at 0 and
  // -210, and y ends at 370. A hidden node takes no room and no slot.
  auto place = [&](engine::Rect* node, bool shown) {
    node->GetObject().SetActive(shown);
    if (!shown) return;
    node->SetAnchoredPosition({0, -y});
    y += node->Height() + kGap;
    slots_.push_back(node);
  };
  place(buy_pass_->GetRect(), Orvane_SeasonPassMgr::GetInstance().IsPassOnOffer());
  for (size_t i = 0; i < packs_.size(); ++i) {
    ProductId product = Orvane_GiftPackageTable::Rows()[i].Product;
    // The free coins have no row in the table; their place is just before the first coin pack.
    if (product == fp_BuyCoin1) place(free_coins_->GetRect(), true);
    place(packs_[i]->GetRect(), OnOffer(product));
  }
  // Takes off the gap below the last node: 370 becomes 360 in the example above.
  shop_sr_viewport_shop_content_rect().rect().SetSize({GetRect()->Width(), y - kGap});
}

// One after another from the right, as far as they can be seen.
engine::Task Orvane_UIShopWidget::SlideInNodes() {
  float width = Orvane_UIViewRoot::Instance()->GetRootSize().x, height = shop_sr().rect().Height();
  float scrolled = shop_sr_viewport_shop_content_rect().rect().AnchoredPosition().y;
  engine::Sequence all;
  double start = 0;
  for (engine::Rect* node : slots_) {
    // Where the node's top edge lies in the viewport: 0 is the upper border, -height the lower
    // one. With the content scrolled by 300, a node at -210 that is 80 high spans 90 to 10, all
    // above the border, and is passed over.
    float top = node->AnchoredPosition().y + scrolled;
    if (top <= -height || top - node->Height() >= 0) continue;
    node->SetAnchoredPosition({width, node->AnchoredPosition().y});
    all.Insert(start, engine::MoveX(node, 0, 0.4).SetEase(engine::Ease::kOutBack));
    // Grows for nodes in view alone, so those passed over cause no pause in the row.
    start += 0.05;
  }
  co_await all;
}

void ShowBoughtPack(ProductId product) {
  // A payment for something outside the package table comes back as fp_None and shows nothing
  // here.
  if (Orvane_GiftPackageTable::GetGiftPackage(product).Product != fp_None) ShowBoughtGoods();
}
