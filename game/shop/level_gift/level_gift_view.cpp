/*
 * Lists the level packs the player can buy now, and the next one still locked, below a dividing
 * line. ShowOffer picks the packs by the current level and the claimed marks, fills the rows and
 * sets the heights of list and panel, while SetClicks ties each row to its sale or to a hint.
 * ScrollToCurrentGift works from those rows and heights, so it has to come after the layout. The
 * view closes when a purchase leaves HasUnclaimedLevelGift false.
 */
#include "game/shop/level_gift/level_gift_view.h"

#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/pop_param.h"
#include "game/core/prefs_store.h"
#include "game/shop/discount.h"
#include "game/shop/gift_packages.h"
#include "game/state/feature_records.h"
#include "game/widgets/bubbles.h"
#include "game/widgets/prop_widgets.h"

namespace {

constexpr float kTop = 20, kGap = 10;
constexpr float kAround = 112, kLongest = 998;  // the panel is as high as its list, which scrolls when it is longer

}  // namespace

// --- One pack --------------------------------------------------------------------------------------------------------

void Orvane_UILevelGiftAward::SetProp(const Orvane_PropConfig& award) {
  CommonUtil::ShowIcon(bg_img(), award.type);
  count_txt().text().SetText(award.GetAmountText());
}

void Orvane_UILevelGiftNode::Attached() {
  Orvane_UILevelGiftNodeBinding::Attached();
  awards_.Init(m_UI_LEVEL_GIFT_AWARD, level_gift_prop_rect());
  timed_.Init(m_UI_LEVEL_GIFT_AWARD, level_gift_time_prop_rect());
}

void Orvane_UILevelGiftNode::SetGift(const Orvane_LevelGiftData& gift, bool locked) {
  level_ = gift.lv;
  // Keeps the sprite name within Bg1 to Bg3 and the index into kInk within 0 to 2.
  int color = std::clamp(gift.color, 1, 3);
  bg_img().image().SetSprite(GetObject().Data("Bg" + std::to_string(color)));
  constexpr int kInk[] = {0x820BBB, 0xB0590A, 0xAB0E2D};
  tittle_txt().text().SetOutlineColor(CommonUtil::ColorFromRgb(kInk[color - 1]));
  LocalizationMgr::GetInstance().SetLocalizedFormat(&tittle_txt().text(), "LevelGiftNodeTittle",
                                                    LocalizationMgr::kDescription, gift.lv);
  ShowDiscount(off_flag_go(), off_flag_go_off_txt(), gift.discount, "ProductDiscountOffDesc");

  int coins = 0;
  std::vector<Orvane_PropConfig> plain, timed;
  for (const Orvane_PropConfig& award : gift.awards) {
    // Coins of several awards are added up to one number; the rest is split by HasItemKind into
    // the two lists.
    if (award.type == fr_Coin)
      coins += award.count;
    else
      (ObjectUtil::HasItemKind(award.type) ? timed : plain).push_back(award);
  }
  coin_coin_txt().text().SetText(std::to_string(coins));
  ShowRewards(awards_, plain);
  ShowRewards(timed_, timed);

  pay_btn_lock_go()->SetActive(locked);
  pay_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(gift.pay));
  engine::Rect& price = pay_btn_price_txt().rect();
  // On a locked button the price gives up 50 of its width and moves left by 40, beside the lock.
  price.SetSize({locked ? 180 : 230, 100});
  price.SetAnchoredPosition({locked ? -40 : 0, 3.7f});
  pay_btn_price_txt().part<Orvane_EnsureTextSingle>().Fit();
}

// --- The list --------------------------------------------------------------------------------------------------------

void Orvane_UILevelGiftView::OnInit() {
  PopupView::OnInit();
  engine::Object* list = main_rect_gifts_sr_mask_gifts_rect();
  nodes_.Init(m_UI_LEVEL_GIFT_NODE, list);
  line_ = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_LEVEL_GIFT_SEPERATE)->Make(list)->GetRect();
}

void Orvane_UILevelGiftView::OnShow() {
  OfferPopup::OnShow();
  main_rect_gifts_sr().scroll().SetPosition({0, 0});
  if (ScrollToCurrent) ScrollToCurrentGift();
  Orvane_GiftPackageTable::ShowStore(bl_storeNode_levelGift);
}

// What is open and not bought yet, then the first that is still locked.
void Orvane_UILevelGiftView::ShowOffer() {
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  std::vector<const Orvane_LevelGiftData*> shown;
  for (const Orvane_LevelGiftData& gift : RewardTables::LevelGifts()) {
    if (ResourceMgr::IsLevelGiftClaimed(gift.lv)) continue;
    shown.push_back(&gift);
    // The table has to rise by level. At level 25 with packs for 10, 20, 30 and 40, of which 10 is
    // bought, 20 and 30 are shown.
    if (gift.lv > level) break;
  }
  line_->GetObject().SetActive(!shown.empty() && shown.back()->lv > level);

  float y = kTop;
  auto place = [&y](engine::Rect& row) {
    row.SetAnchoredPosition({0, -y});
    y += row.Height() + kGap;
  };
  nodes_.Show(shown.size(), [&](Orvane_UILevelGiftNode& node, size_t i) {
    bool locked = shown[i]->lv > level;
    // At most the last row is locked, so the one line is placed once, right above it.
    if (locked) place(*line_);
    node.SetGift(*shown[i], locked);
    SetClicks(node, *shown[i], locked);
    place(*node.GetRect());
  });
  main_rect_gifts_sr_mask_gifts_rect().rect().SetHeight(y);
  // A list of 980 makes a panel of 1092; from 998 on the panel stays at 1110.
  main_rect().rect().SetHeight(kAround + std::min(y, kLongest));
}

void Orvane_UILevelGiftView::SetClicks(Orvane_UILevelGiftNode& node, const Orvane_LevelGiftData& gift, bool locked) {
  SellBy(node.pay_btn(), gift.pay, fo_LevelGift);
  // Comes after SellBy, so that the hint is what a tap on a locked pack gives.
  if (locked) node.pay_btn().button().OnClick = [&node] { HintAt(node.pay_btn(), "LevelGiftLockNotice"); };
  node.info_btn().button().OnClick = [&node] {
    engine::Rect& button = node.info_btn().rect();
    ShowBubbleParam bubble{.target = &button,
                           .direction = CommonUtil::IsInUpperHalf(button) ? ly_Down : ly_Up,
                           .textKey = "LevelGiftDesc",
                           .offset = {0, 0.35f * button.Height()}};
    UIMgr::GetInstance().OpenView(dz_ShowBubble, {Value::Of(bubble)});
  };
}

void Orvane_UILevelGiftView::ScrollToCurrentGift() {
  int level = PrefsStore::GetInt(cv_Z4K9CurLevel);
  float seen = main_rect_gifts_sr().scroll().Viewport()->Height();
  float all = main_rect_gifts_sr_mask_gifts_rect().rect().Height();
  for (Orvane_UILevelGiftNode* node : nodes_.Shown()) {
    // Just a pack opened by exactly this level is scrolled to; if it is bought or there is none,
    // the list stays at the top.
    if (node->Level() != level) continue;
    float middle = node->GetRect()->Height() / 2 - node->GetRect()->AnchoredPosition().y;
    // A row 300 high at -330 has its middle at 480; with 400 in view the position is 280. The max
    // keeps the clamp's bounds in order when the list is shorter than the view.
    main_rect_gifts_sr().scroll().SetPosition({0, std::clamp(middle - seen / 2, 0.0f, std::max(0.0f, all - seen))});
    return;
  }
}

void Orvane_UILevelGiftView::ShowBought() {
  ShowBoughtGoods();
  if (!ResourceMgr::HasUnclaimedLevelGift()) Close();
}
