/*
 * Sells count_ pieces of kind_ for price_ coins. The controller hands the offer to SetProp,
 * Refresh writes it out, and a tap on the button either books the purchase or, when coins are
 * short, opens the shop. A PauseHold lasts from OnShow to OnClose.
 */
#include "game/levelflow/buy_prop_view.h"

#include "game/core/common_texts.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/levelflow/difficulty_look.h"
#include "game/match/game_mgr.h"
#include "game/shop/gift_packages.h"
#include "game/state/economy.h"
#include "game/widgets/side_by_side.h"

namespace {

constexpr float kGap = 10;  // between coin and price

// Under which name analytics book the coins.
ResUseNode SpentOn(ResKind kind) {
  // A kind that is not listed is booked under bk_none; that alone does not stop the purchase.
  switch (kind) {
    case fr_PreProp1:
      return bk_buyLightning;
    case fr_PreProp2:
      return bk_buyClock;
    case fr_Prop1:
      return bk_buyMagnet;
    case fr_Prop2:
      return bk_buyUndo;
    case fr_Prop3:
      return bk_buyFan;
    case fr_Prop4:
      return bk_buyFreeze;
    default:
      return bk_none;
  }
}

}  // namespace

void Orvane_UIBuyPropView::OnInit() {
  PopupView::OnInit();
  OnTap(main_rect_buy_btn(), [this] { OnBuyClick(); });
}

void Orvane_UIBuyPropView::SetProp(ResKind kind, int count, int price) {
  kind_ = kind;
  count_ = count;
  price_ = price;
}

void Orvane_UIBuyPropView::Refresh() {
  Orvane_UIBuyPropViewBinding::Refresh();
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedText(&main_rect_tittle_img_tittle_txt().text(), CommonUtil::GetPropNameKey(kind_),
                         LocalizationMgr::kTitle);
  texts.SetLocalizedText(&main_rect_desc_txt().text(), CommonUtil::GetPropDescKey(kind_),
                         LocalizationMgr::kDescription);
  CommonUtil::ShowIcon(main_rect_prop_rect_prop_img(), kind_);
  main_rect_prop_rect_prop_count_txt().text().SetText("X" + std::to_string(count_));
  main_rect_buy_btn_price_txt().text().SetText(std::to_string(price_));
  PlaceSideBySide({main_rect_buy_btn_icon_rect(), main_rect_buy_btn_price_txt()}, kGap);
}

void Orvane_UIBuyPropView::OnShow() {
  // If a hold were still there, emplace would end it before making the new one, so showing the
  // view again does not leave two.
  pause_.emplace();
  Difficulty difficulty = Orvane_GameMgr::GetInstance().Difficulty;
  ShowDifficulty(difficulty, main_rect_bg_img(), main_rect_tittle_img(), main_rect_tittle_img_tittle_txt());
  main_rect_desc_txt().text().SetColor(CommonUtil::GetDifficultyTextOutlineColor(difficulty));
}

void Orvane_UIBuyPropView::OnBuyClick() {
  bool before_level = ObjectUtil::IsPreProp(kind_);
  ResChangeReason reason = before_level ? fq_BuyPreProp : fq_BuyProp;
  // Having exactly the price is enough: 100 coins buy a pack for 100, while 99 lead to the shop.
  if (ResourceMgr::GetCount(fr_Coin) < price_) {
    // For a kind that belongs to neither group there is no shop page to choose, so the tap does
    // nothing. Otherwise this view stays open while the shop is opened, and the offer is kept.
    if (!before_level && !ObjectUtil::IsProp(kind_)) return;
    UIMgr::GetInstance().OpenView(dz_Shop, {before_level ? fo_PreProp : fo_GameProp});
    Orvane_GiftPackageTable::ShowStore(before_level ? bl_storeNode_tool : bl_storeNode_prop);
    return;
  }
  // Closing comes first: a second finger on the button finds the view gone.
  if (!UIMgr::GetInstance().CloseView(dz_BuyProp)) return;
  // The coins go first, and the goods follow only if that booking succeeds. Both carry the same
  // reason.
  if (ResourceMgr::AddResource(fr_Coin, -price_, NameOf(SpentOn(kind_)), reason)) {
    ResourceMgr::AddResource(kind_, count_, "coin", reason);
  }
}
