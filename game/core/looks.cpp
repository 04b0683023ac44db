/*
 * Answers which sprites and outline colours belong to a reward kind or a difficulty. Two constant
 * tables hold the looks, the LookOf overloads pick a row, and the getters read one column of it,
 * except for coins at sign-in, which go by the day. Unknown values get a row too, so the getters
 * need no check of their own.
 */
#include "game/core/looks.h"

#include <algorithm>
#include <iterator>

#include "game/core/binding.h"
#include "game/core/res_mgr.h"

namespace {

// Written as 0xRRGGBB for ColorFromRgb: the parts of kGreen, 0x36, 0x60 and 0x04, become 54, 96
// and 4 of 255.
constexpr int kGreen = 0x366004, kBlue = 0x0055a0, kRed = 0x93182f, kWhite = 0xffffff;

// No getter falls back from one column to another: fr_Life has no banner, so asking for it gives
// q_None and not the icon.
struct ResourceLook {
  ResKind kind;
  Orvane_SpriteName icon, banner, sign_in;
  int outline;
};

// Searched by kind, so the order of the rows is free, but of two rows with the same kind the first
// would win. Timeless and plain kinds need a row each: fr_InfinityProp1 repeats the icon, banner
// and outline of fr_Prop1 but has no sign-in sprite.
constexpr ResourceLook kResources[] = {
    // clang-format off
    {fr_Coin, q_UI_ICON_COMMON_PROP_COIN, q_UI_ICON_COMMON_PROP_COIN_BANNER, q_None, kRed},
    {fr_Life, q_UI_ICON_COMMON_PROP_LIFE, q_None, q_UI_ICON_SIGN_LIFE, kWhite},
    {fr_SlotCoin, q_UI_ICON_COMMON_SLOT_COIN, q_UI_ICON_COMMON_SLOT_COIN_BANNER, q_None, kRed},
    {fr_PreProp1, q_UI_ICON_COMMON_PROP_LIGHTING, q_UI_ICON_COMMON_PROP_LIGHTING_BANNER, q_UI_ICON_SIGN_LIGHTING, kRed},
    {fr_PreProp2, q_UI_ICON_COMMON_PROP_CLOCK, q_UI_ICON_COMMON_PROP_CLOCK_BANNER, q_UI_ICON_SIGN_ADD_TIME, kRed},
    {fr_Prop1, q_UI_ICON_COMMON_PROP_MAGNET, q_UI_ICON_COMMON_PROP_MAGNET_BANNER, q_UI_ICON_SIGN_MAGNET, kGreen},
    {fr_Prop2, q_UI_ICON_COMMON_PROP_UNDO, q_UI_ICON_COMMON_PROP_UNDO_BANNER, q_UI_ICON_SIGN_UNDO, kBlue},
    {fr_Prop3, q_UI_ICON_COMMON_PROP_FAN, q_UI_ICON_COMMON_PROP_FAN_BANNER, q_UI_ICON_SIGN_FAN, kBlue},
    {fr_Prop4, q_UI_ICON_COMMON_PROP_FREEZE, q_UI_ICON_COMMON_PROP_FREEZE_BANNER, q_UI_ICON_SIGN_FREEZE_TIME, kRed},
    {fr_InfinityLife, q_UI_ICON_COMMON_PROP_INFINITY_LIFE, q_UI_ICON_COMMON_PROP_INFINITY_LIFE_BANNER, q_UI_ICON_SIGN_INFINITY_LIFE, kGreen},
    {fr_InfinityPreProp1, q_UI_ICON_COMMON_PROP_LIGHTING, q_UI_ICON_COMMON_PROP_LIGHTING_BANNER, q_None, kRed},
    {fr_InfinityPreProp2, q_UI_ICON_COMMON_PROP_CLOCK, q_UI_ICON_COMMON_PROP_CLOCK_BANNER, q_None, kRed},
    {fr_InfinityProp1, q_UI_ICON_COMMON_PROP_MAGNET, q_UI_ICON_COMMON_PROP_MAGNET_BANNER, q_None, kGreen},
    {fr_InfinityProp2, q_UI_ICON_COMMON_PROP_UNDO, q_UI_ICON_COMMON_PROP_UNDO_BANNER, q_None, kBlue},
    {fr_InfinityProp3, q_UI_ICON_COMMON_PROP_FAN, q_UI_ICON_COMMON_PROP_FAN_BANNER, q_None, kBlue},
    {fr_InfinityProp4, q_UI_ICON_COMMON_PROP_FREEZE, q_UI_ICON_COMMON_PROP_FREEZE_BANNER, q_None, kRed},
    {fr_InfinityDoubleCollect, q_UI_ICON_COMMON_PROP_INFINITY_DOUBLE_COLLECT, q_None, q_None, kWhite},
    // clang-format on
};

// A kind without a row gets kNone, with q_None for each sprite and a white outline. Both kNone and
// the table are static, so the reference stays valid after the call.
const ResourceLook& LookOf(ResKind kind) {
  static constexpr ResourceLook kNone = {fr_None, q_None, q_None, q_None, kWhite};
  auto row = std::find_if(std::begin(kResources), std::end(kResources), [&](const auto& r) { return r.kind == kind; });
  return row == std::end(kResources) ? kNone : *row;
}

// The title and the text share outline; label_outline is for the label alone.
struct DifficultyLook {
  Orvane_SpriteName bg, title, inner_bg, crown_bg, star_bg;
  int outline, label_outline;
};

// Indexed by the value of the difficulty, so the rows must stay in the order fl_Normal, fl_Hard,
// fl_ExtremeHard.
constexpr DifficultyLook kDifficulties[] = {
    {q_ICON_COMMON_BG_NORMAL, q_UI_COMMON_TITTLE_NORMAL, q_UI_COMMON_INNER_BG_NORMAL,
     q_UI_COMMON_FAIL_CROWN_LV_BG_NORMAL, q_UI_COMMON_STAR_BG_NORMAL, 0x004485, 0x1f0f3e},
    {q_ICON_COMMON_BG_HARD, q_UI_COMMON_TITTLE_HARD, q_UI_COMMON_INNER_BG_HARD, q_UI_COMMON_FAIL_CROWN_LV_BG_HARD,
     q_UI_COMMON_STAR_BG_HARD, 0x6f0fa7, 0x9c493b},
    {q_ICON_COMMON_BG_SUPER_HARD, q_UI_COMMON_TITTLE_SUPER_HARD, q_UI_COMMON_INNER_BG_SUPER_HARD,
     q_UI_COMMON_FAIL_CROWN_LV_BG_SUPER_HARD, q_UI_COMMON_STAR_BG_SUPER_HARD, 0x1c153f, 0x1f0f3e},
};

// A difficulty that nobody knows looks like the hardest.
const DifficultyLook& LookOf(Difficulty difficulty) {
  // Just the two values tested here are used as an index as they come, so a stray -1 or 9 cannot
  // reach outside the table.
  return kDifficulties[difficulty == fl_Normal || difficulty == fl_Hard ? difficulty : fl_ExtremeHard];
}

}  // namespace

namespace CommonUtil {

Orvane_SpriteName GetResourceIcon(ResKind kind) { return LookOf(kind).icon; }
void ShowIcon(const UIElement& picture, ResKind kind, bool native) {
  picture.image().SetSprite(Orvane_ResMgr::GetInstance().GetSprite(GetResourceIcon(kind)));
  // Follows SetSprite, because the native size depends on the sprite that is shown.
  if (native) picture.image().SetNativeSize();
}
Orvane_SpriteName GetResourceBannerIcon(ResKind kind) { return LookOf(kind).banner; }
Orvane_SpriteName GetSignInIcon(int day, ResKind kind) {
  // Coins skip the table, whose sign-in column is q_None for them: day 6 gives
  // q_UI_ICON_SIGN_COIN1 and day 4 q_UI_ICON_SIGN_COIN2. For other kinds the day plays no part.
  if (kind == fr_Coin) return day == 6 ? q_UI_ICON_SIGN_COIN1 : day == 4 ? q_UI_ICON_SIGN_COIN2 : q_None;
  return LookOf(kind).sign_in;
}
glm::vec4 GetResourceOutlineColor(ResKind kind) { return ColorFromRgb(LookOf(kind).outline); }

Orvane_SpriteName GetDifficultyBg(Difficulty difficulty) { return LookOf(difficulty).bg; }
Orvane_SpriteName GetDifficultyTitle(Difficulty difficulty) { return LookOf(difficulty).title; }
Orvane_SpriteName GetDifficultyInnerBg(Difficulty difficulty) { return LookOf(difficulty).inner_bg; }
Orvane_SpriteName GetDifficultyCrownBg(Difficulty difficulty) { return LookOf(difficulty).crown_bg; }
Orvane_SpriteName GetDifficultyStarBg(Difficulty difficulty) { return LookOf(difficulty).star_bg; }
glm::vec4 GetDifficultyTitleOutlineColor(Difficulty difficulty) { return ColorFromRgb(LookOf(difficulty).outline); }
// Reads the same column as the title: fl_Hard gives 0x6f0fa7 for both, while its label gets
// 0x9c493b.
glm::vec4 GetDifficultyTextOutlineColor(Difficulty difficulty) { return ColorFromRgb(LookOf(difficulty).outline); }
glm::vec4 GetDifficultyLabelOutlineColor(Difficulty difficulty) {
  return ColorFromRgb(LookOf(difficulty).label_outline);
}

}  // namespace CommonUtil
