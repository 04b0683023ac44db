/*
 * Fills small widgets with rewards, boosters and portraits. The reward setters take a kind and a
 * count, pick an icon, and choose between a plain count and an amount text. The booster node keeps
 * its own state instead: Refresh reads level, stock and endless time anew and switches the parts
 * of the layout to match, on request, on a change of choice and from Update.
 */
#include "game/widgets/prop_widgets.h"

#include "game/core/common_texts.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/player_names.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/state/economy.h"
#include "game/state/item_mgr.h"

namespace {

// An object without a Graphic is passed over, so callers may hand in parts that draw nothing
// themselves.
void SetMaskableOf(engine::Object* object, bool on) {
  if (auto* graphic = object->Get<engine::Graphic>()) graphic->SetMaskable(on);
}

}  // namespace

// --- Rewards ---------------------------------------------------------------------------------------------------------

std::string RewardText(const Orvane_PropConfig& reward) {
  return reward.type == fr_Coin ? reward.GetCountText() : reward.GetAmountText();
}

void ShowReward(const UIElement& picture, const UIElement& amount, const Orvane_PropConfig& reward, bool large) {
  amount.text().SetText(RewardText(reward));
  // The small form ends here and leaves the text's outline as it was; only the large form sets it.
  if (!large) return CommonUtil::ShowIcon(picture, reward.type);
  Orvane_SpriteName icon = CommonUtil::GetResourceBannerIcon(reward.type);
  picture->SetActive(icon != q_None);  // a single life has none
  picture.image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));
  amount.text().SetOutlineColor(CommonUtil::GetResourceOutlineColor(reward.type));
}

void Orvane_UIPropQuadWidget::SetProp(const Orvane_PropConfig& prop) {
  CommonUtil::ShowIcon(prop_img(), prop.type);
  // Of the two texts just one is shown: coins and kinds for which HasItemKind holds use coin_txt
  // without a prefix, the rest count_txt with an "x" before the count.
  bool plain = prop.type == fr_Coin || ObjectUtil::HasItemKind(prop.type);
  coin_txt()->SetActive(plain);
  count_txt()->SetActive(!plain);
  (plain ? coin_txt() : count_txt()).text().SetText((plain ? "" : "x") + prop.GetCountText());
}

void Orvane_UIPropWidget::SetProp(const Orvane_PropConfig& prop) {
  CommonUtil::ShowIcon(prop_img(), prop.type);
  count_txt().text().SetText(prop.GetCountText());
}

void Orvane_UICommonCoinGroup::SetCoin(Orvane_SpriteName icon, int amount) {
  coin_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(icon));
  coin_img().image().SetNativeSize();
  coin_txt().text().SetText(std::to_string(amount));
}

void Orvane_UICommonCoinGroup::SetMaskable(bool on) {
  SetMaskableOf(coin_img(), on);
  SetMaskableOf(coin_txt(), on);
}

void Orvane_UIWheeAwardNode::SetAward(const Orvane_PropConfig& award) {
  bool coins = award.type == fr_Coin;
  CommonUtil::ShowIcon(prop_img(), award.type, true);
  prop_count_txt().text().SetText(coins ? award.GetCountText() : award.GetAmountText());
  // Other kinds keep the icon set above. For coins it is replaced by a pile that goes by the
  // count: 999 gets the first, 1000 the second, 2000 the third.
  if (!coins) return;
  Orvane_SpriteName pile = award.count < 1000   ? q_UI_ICON_COMMON_COIN_GROUP_1
                           : award.count < 2000 ? q_UI_ICON_COMMON_COIN_GROUP_2
                                                : q_UI_ICON_COMMON_COIN_GROUP_3;
  prop_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(pile));
}

// --- A booster for the coming level ----------------------------------------------------------------------------------

void Orvane_UIPrePropNode::Init(ResKind kind, int unlockLevel) {
  kind_ = kind;
  unlock_level_ = unlockLevel;
  CommonUtil::ShowIcon(prop_img(), kind, true);
  // Updates are asked for here, and Localize uses the kind and level stored above, so Init has to
  // come before it.
  WantUpdates(true);
}

void Orvane_UIPrePropNode::Localize() {
  auto& texts = LocalizationMgr::GetInstance();
  texts.SetLocalizedFormat(&lock_go_unlock_level_txt().text(), "PropUnlockLvDesc", LocalizationMgr::kTitle,
                           unlock_level_);
  if (auto* name = prop_img()->Find("name_txt")) {
    texts.SetLocalizedText(name->Get<engine::Text>(), CommonUtil::GetPropNameKey(kind_), LocalizationMgr::kTitle);
  }
}

void Orvane_UIPrePropNode::SetSelected(bool selected) {
  // An unchanged choice costs nothing; a changed one is drawn at once and does not wait for the
  // next timed look.
  if (selected == selected_) return;
  selected_ = selected;
  Refresh();
}

// Endless use counts without being chosen, so this can be true while IsSelected is false.
bool Orvane_UIPrePropNode::IsUsable() const {
  return selected_ || Orvane_ItemMgr::GetInstance().IsInfinityActive(kind_);
}

void Orvane_UIPrePropNode::Refresh() {
  auto& items = Orvane_ItemMgr::GetInstance();
  // Only Refresh sets unlocked_, so IsUnlocked answers false until it has run once, whatever the
  // player's level.
  unlocked_ = PrefsStore::GetInt(cv_Z4K9CurLevel) >= unlock_level_;
  int count = ResourceMgr::GetCount(kind_);
  // A booster is offered for choice only when unlocked, not endless and not yet chosen. With 3 in
  // stock the count then shows, with 0 the add mark; once chosen, both give way to select_go.
  bool endless = items.IsInfinityActive(kind_), to_choose = unlocked_ && !endless && !selected_;
  prop_img()->SetActive(unlocked_);
  lock_go()->SetActive(!unlocked_);
  count_go_count_txt().text().SetText(std::to_string(count));
  CommonUtil::ShowCountdown(&time_go_time_txt().text(), items.GetInfinitySeconds(kind_));
  time_go()->SetActive(unlocked_ && endless);
  count_go()->SetActive(to_choose && count > 0);
  add_go()->SetActive(to_choose && count <= 0);
  // The background marks both chosen and endless ones, while select_go below is left out during
  // endless time, even if the booster was chosen before.
  select_bg_go()->SetActive(selected_ || endless);
  select_go()->SetActive(selected_ && !endless);
}

void Orvane_UIPrePropNode::Update() {
  // Level, stock and endless time can change elsewhere without this node being told; looking again
  // here picks that up.
  if (!look_.Due()) return;
  Refresh();
}

// --- Portrait --------------------------------------------------------------------------------------------------------

void Orvane_UIPortraitNode::SetPortrait(int id) {
  portrait_img().image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(PortraitTable::GetPortraitSprite(id)));
}

// The node's own object must carry a Graphic, as it is used without a check.
void Orvane_UIPortraitNode::SetRaycast(bool on) { GetObject().Get<engine::Graphic>()->SetTakesTaps(on); }

void Orvane_UIPortraitNode::SetGoldFrame(bool gold) {
  border_go()->SetActive(!gold);
  gold_border_go()->SetActive(gold);
}

// Selecting hides both frames and deselecting shows both, so after deselecting call SetGoldFrame
// to leave one. Called after selecting, it would bring a frame back.
void Orvane_UIPortraitNode::SetSelected(bool selected) {
  select_go()->SetActive(selected);
  select_flag_go()->SetActive(selected);
  border_go()->SetActive(!selected);
  gold_border_go()->SetActive(!selected);
}

void Orvane_UIPortraitNode::SetMaskable(bool on) {
  SetMaskableOf(portrait_img(), on);
  SetMaskableOf(border_go(), on);
  SetMaskableOf(gold_border_go(), on);
}
