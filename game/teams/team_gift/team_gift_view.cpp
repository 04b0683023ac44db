/*
 * Fills the popup that sells the team packs. OnInit builds one card for each tier and hands it a
 * reference into the tier table; after that ShowOffer only re-reads what can change on a card, the
 * bought state and the price text. A tap on a buy button passes the product to the platform's
 * purchase call, and no goods are handed out here.
 */
#include "game/teams/team_gift/team_gift_view.h"

#include <algorithm>

#include "game/core/looks.h"
#include "game/platform/platform_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/widgets/bubbles.h"
#include "game/widgets/side_by_side.h"
#include "game/widgets/time_left.h"

void Orvane_UITeamGiftAwardNode::SetAwardItem(const Orvane_PropConfig& item, glm::vec4 outline) {
  CommonUtil::ShowIcon(prop_img(), item.type, true);
  prop_count_txt().text().SetOutlineColor(outline);
  prop_count_txt().text().SetText(ObjectUtil::HasItemKind(item.type) ? "∞" : item.GetAmountText());
}

// --- A pack ----------------------------------------------------------------------------------------------------------

void Orvane_UITeamGiftNode::InitGiftNode(const TeamGiftTier& tier, glm::vec4 color) {
  // The card keeps the address, not a copy, so the tier must outlive it; OnInit passes elements of
  // the vector that Tiers() returns by reference. Refresh and ShowWelfareInfo read through this
  // pointer, so InitGiftNode has to run before either.
  tier_ = &tier;
  for (const Orvane_PropConfig& item : tier.Items) ShowItem(item, color);
  welfare_award_txt().text().SetText(Orvane_WelfareTable::GetWelfareValue(tier.Welfare).GetCountText());
  FollowTimeLeft(time_left_time_left_txt(), [] { return Orvane_TeamGiftMgr::GetInstance().GetTeamGiftTimeLeft(); });
  OnTap(info_btn(), [this] { ShowWelfareInfo(); });
  OnTap(buy_btn(), [product = tier.Product] {
    const auto& gift = Orvane_TeamGiftMgr::GetInstance();
    // Asked at the tap and not when the card is built, because the popup can outlast the activity.
    // A late tap then does nothing.
    if (gift.IsTeamGiftOpen() && !gift.IsTeamGiftEnded()) PlatformMgr::Purchase(product, fo_TeamGift);
  });
}

void Orvane_UITeamGiftNode::ShowItem(const Orvane_PropConfig& item, glm::vec4 color) {
  auto place = [&](const UIElement& holder) {
    MakeWidget<Orvane_UITeamGiftAwardNode>(m_UI_TEAM_GIFT_AWARD_NODE, holder)->SetAwardItem(item, color);
  };
  switch (item.type) {
    case fr_Coin:
      return coin_count_txt().text().SetText(std::to_string(item.count));
    case fr_InfinityLife:
      return infinity_life_txt().text().SetText(item.GetCountText());
    case fr_Prop1:
      return place(game_prop_1_rect());
    case fr_Prop2:
      return place(game_prop_2_rect());
    case fr_Prop3:
      return place(game_prop_3_rect());
    case fr_Prop4:
      return place(game_prop_4_rect());
    // Only the two boosters leave the switch by break and reach the time label below; the other
    // kinds return before it. The label is written once for each booster, so the last one's count
    // stands.
    case fr_InfinityPreProp1:
      place(pre_prop_1_rect());
      break;
    case fr_InfinityPreProp2:
      place(pre_prop_2_rect());
      break;
    default:
      return;
  }
  // Both boosters last equally long. As a time of lives it stands without the sign.
  inner_bg_infinity_time_infinity_time_txt().text().SetText(
      Orvane_PropConfig{fr_InfinityLife, item.count}.GetCountText());
}

void Orvane_UITeamGiftNode::Refresh() {
  // With the default limit of 1, a stored count of 0 shows the button and a count of 1 shows the
  // purchased mark instead.
  buy_btn()->SetActive(!tier_->IsBought());
  purchased_rect()->SetActive(tier_->IsBought());
  buy_btn_price_txt().text().SetText(PlatformMgr::GetProductPriceText(tier_->Product));
  PlaceSideBySide({purchased_rect_purchased_flag_rect(), purchased_rect_purchased_desc_txt()}, 10, 142);
}

void Orvane_UITeamGiftNode::ShowWelfareInfo() {
  engine::Rect& button = info_btn().rect();
  const ShowBubbleParam bubble{
      .target = &button,
      .direction = CommonUtil::IsInUpperHalf(button) ? ly_Down : ly_Up,
      .textKey = "TeamGiftWelfareDetailDesc",
      .textArgs = {Orvane_WelfareTable::GetWelfareValue(tier_->Welfare).GetCountText()},
      .offset = {0, 0.35f * button.Height()},
  };
  UIMgr::GetInstance().OpenView(dz_ShowBubble, {Value::Of(bubble)});
}

// --- All of them -----------------------------------------------------------------------------------------------------

void Orvane_UITeamGiftView::OnInit() {
  PopupView::OnInit();
  constexpr std::pair<Orvane_PrefabName, int> kLooks[] = {
      {m_UI_TEAM_GIFT_NODE, 0xA35004}, {m_UI_TEAM_GIFT_NODE_SILVER, 0x035DA9}, {m_UI_TEAM_GIFT_NODE_BRONZE, 0x8C340C}};
  const auto& tiers = Orvane_TeamGiftMgr::Tiers();
  for (size_t i = 0; i < tiers.size(); ++i) {
    // Tier i takes look i, so the order of Tiers() decides a pack's prefab and outline color. A
    // further tier needs its own entry in kLooks first.
    const auto& [card, color] = kLooks[i];
    packs_.push_back(MakeWidget<Orvane_UITeamGiftNode>(card, main_rect_gift_rect()));
    packs_.back()->InitGiftNode(tiers[i], CommonUtil::ColorFromRgb(color));
  }
}

void Orvane_UITeamGiftView::OnShow() {
  OfferPopup::OnShow();
  // OnClose brings the banner back, so the two calls must stay a pair.
  PlatformMgr::HideBanner();
}

void Orvane_UITeamGiftView::OnClose() { PlatformMgr::BringBackBanner(); }

bool Orvane_UITeamGiftView::Sells(ProductId product) const {
  return std::ranges::any_of(Orvane_TeamGiftMgr::Tiers(), [=](const auto& tier) { return tier.Product == product; });
}

void Orvane_UITeamGiftView::ShowOffer() {
  for (Orvane_UITeamGiftNode* pack : packs_) pack->Refresh();
}
