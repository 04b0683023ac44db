/*
 * Puts goals, boosters and found things on the widgets of the level's screen. Sprites come from
 * the resource manager by name or toy id, and a flag chooses between two looks for cards, buttons
 * and counters. Goal cards keep tweens for moving, shrinking and the popping number, while a
 * booster button reads progress, stock and free use anew at each refresh. A button needs Init
 * first, as Localize and RefreshPropNode use what it stores.
 */
#include "game/match/hud_nodes.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/draw/texture.h"
#include "game/core/localization.h"
#include "game/core/looks.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"
#include "game/match/game_mgr.h"
#include "game/platform/device_info.h"
#include "game/state/economy.h"

using CommonUtil::ColorFromRgb;

namespace {

const engine::Sprite* Sprite(Orvane_SpriteName name) { return Orvane_ResMgr::GetInstance().GetSprite(name); }

void ShowToy(engine::Image& image, const std::string& id) {
  image.SetSprite(Orvane_ResMgr::GetInstance().GetEntitySprite(id));
  // The image takes the sprite's own size, which also undoes the scaling that ShowCollectItem gave
  // it for an earlier toy.
  image.SetNativeSize();
}

}  // namespace

// --- Goal cards ------------------------------------------------------------------------------------------------------

void Orvane_UIGameGoalNode::SetStyle(bool newLook) {
  front_go().image().SetSprite(Sprite(newLook ? q_UI_COMMON_GOAL_BG_NEW : q_UI_COMMON_GOAL_BG));
  back_go().image().SetSprite(Sprite(newLook ? q_UI_COMMON_GOAL_BACK_NEW : q_UI_COMMON_GOAL_BACK));
  front_go_ui_goal_count_go_complete_go().image().SetSprite(
      Sprite(newLook ? q_UI_COMMON_GOAL_COMPLETE_NEW : q_UI_COMMON_GOAL_COMPLETE));
  front_go_ui_goal_count_go_ui_goal_count_txt().text().SetOutlineColor(ColorFromRgb(newLook ? 0x77320E : 0x134DB0));
}

void Orvane_UIGameGoalNode::SetGoalId(const std::string& id) {
  Id = id;
  ShowToy(front_go_entity_img().image(), id);
  // The card turns over while toys fall.
  if (const engine::Sprite* toy = Orvane_ResMgr::GetInstance().GetEntitySprite(id)) toy->texture->Prepare();
}

void Orvane_UIGameGoalNode::SetGoalCount(int count) {
  // A changed number pops: it jumps to 1.35 and settles back at 1. Setting the same count again
  // just rewrites the text, and killing the earlier tween keeps two of them from pulling at one
  // scale.
  if (count != Count) {
    counting_.Kill();
    front_go_ui_goal_count_go()->SetLocalScale(1.35f);
    counting_ = engine::ScaleTo(front_go_ui_goal_count_go(), 1, 0.2);
  }
  Count = count;
  UIElement number = front_go_ui_goal_count_go_ui_goal_count_txt();
  number.text().SetText(std::to_string(count));
  number->SetActive(count != 0);
  front_go_ui_goal_count_go_complete_go()->SetActive(count == 0);
}

void Orvane_UIGameGoalNode::ShowFront(bool on) {
  front_go()->SetActive(on);
  back_go()->SetActive(!on);
}

void Orvane_UIGameGoalNode::StopMoving() {
  scaling_.Kill();
  moving_.Kill();
}

void Orvane_UIGameGoalNode::MoveTo(glm::vec2 place) {
  StopMoving();
  // A card that is as good as there gets no tween, so IsIdle is true at once. A running Shrink has
  // been stopped by then as well.
  if (glm::distance(GetRect()->AnchoredPosition(), place) <= 0.1f) return;
  moving_ = engine::Move(GetRect(), place, 0.2).SetEase(engine::Ease::kOutSine);
}

void Orvane_UIGameGoalNode::Shrink(std::function<void()> then) {
  StopMoving();
  // The card ends at scale 0, so ResetScale is needed before it can be seen again.
  scaling_ = engine::ScaleTo(&GetObject(), 0, 0.16).SetEase(engine::Ease::kOutSine).OnComplete(std::move(then));
}

// --- Booster buttons -------------------------------------------------------------------------------------------------

void Orvane_UIGamePropNode::Init(ResKind kind, int unlockLevel) {
  kind_ = kind;
  unlock_level_ = unlockLevel;
  if (DeviceInfo::IsDesktopOrEditor()) lock_go().image().SetSprite(Sprite(q_UI_COMMON_PROP_LOCK));
  CommonUtil::ShowIcon(prop_pos_rect_prop_img(), kind);
}

void Orvane_UIGamePropNode::SetStyle(bool newLook) {
  GetObject().GetOrAdd<engine::Image>().SetSprite(Sprite(newLook ? q_UI_COMMON_PROP_BG_NEW : q_UI_COMMON_PROP_BG));
  prop_count_go_prop_count_txt().text().SetColor(ColorFromRgb(newLook ? 0xFFF7BE : 0xFFFFFF));
  buy_flag_go().image().SetSprite(Sprite(newLook ? q_UI_COMMON_PROP_ADD_NEW : q_UI_COMMON_PROP_ADD));
}

void Orvane_UIGamePropNode::Localize() {
  LocalizationMgr::GetInstance().SetLocalizedFormat(&lock_go_unlock_lv_txt().text(), "PropUnlockLvDesc",
                                                    LocalizationMgr::kTitle, unlock_level_);
}

void Orvane_UIGamePropNode::RefreshPropNode() {
  // Reaching the level is enough: a booster with unlock level 8 opens when the current level is 8.
  const bool unlocked = PrefsStore::GetInt(cv_Z4K9CurLevel) >= unlock_level_;
  bool free = Orvane_GameMgr::GetInstance().HasActiveProp(kind_);
  int count = ResourceMgr::GetCount(kind_);
  GetObject().GetOrAdd<engine::Image>().SetTakesTaps(unlocked);
  prop_pos_rect_prop_img()->SetActive(unlocked);
  normal_bg_go()->SetActive(unlocked);
  lock_go()->SetActive(!unlocked);
  disable_bg_go()->SetActive(!unlocked);
  free_go()->SetActive(free);
  prop_count_go_prop_count_txt().text().SetText(std::to_string(count));
  // Number and buy sign exclude each other: an unlocked booster with 3 left shows the number, with
  // 0 the buy sign, and a free or locked one neither.
  prop_count_go()->SetActive(unlocked && !free && count > 0);
  buy_flag_go()->SetActive(unlocked && !free && count <= 0);
}

// --- Things found and won --------------------------------------------------------------------------------------------

void Orvane_UIGameCollectNode::SetStyle(bool newLook) {
  count_txt().text().SetOutlineColor(ColorFromRgb(newLook ? 0x773316 : 0x000000));
}

void Orvane_UIGameCollectNode::ShowCollectItem(const std::string& id, int count) {
  ItemId = id;
  ShowToy(icon_img().image(), id);
  glm::vec2 room = GetRect()->Size(), icon = icon_img().rect().Size();
  // Fits the icon into the node with its proportions kept: 200 by 100 in a room of 100 by 80 takes
  // the smaller factor, 0.5, and becomes 100 by 50. Small icons grow likewise. One without a size
  // is left alone, as it would divide by zero.
  if (icon.x > 0 && icon.y > 0) icon_img().rect().SetSize(icon * std::min(room.x / icon.x, room.y / icon.y));
  count_txt().text().SetText("x" + std::to_string(count));
}

void Orvane_UIGameCollectEntity::SetFlyEntity(const std::string& id) { ShowToy(entity_img().image(), id); }

void Orvane_UIGameClaimPropNode::SetClaimProp(ResKind kind) { CommonUtil::ShowIcon(prop_img(), kind, true); }
