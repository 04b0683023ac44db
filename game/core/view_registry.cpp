/*
 * Holds the fixed table that says how each view is stacked, fitted, backed and closed, and hands
 * out its rows by id. A view's number is also its place in the table, so a lookup is one index
 * step and no search. That holds only while rows and ids run in the same order, which is checked
 * when the program is compiled. The rows are constants: a pointer to one stays valid for the whole
 * run, and nobody has to free it.
 */
#include "game/core/view_registry.h"

namespace {

// Layer and sort stand side by side as plain ints, and the two flags are plain bools, so a row
// with swapped values still compiles; these names keep the flags readable. Sort counts only within
// a layer: dz_GetCoin at 400 in layer 11 lies above dz_Guide at 1000 in layer 9. Many rows share
// layer and sort, such as dz_Level and dz_Pause at 9 and 300, and for these the table does not say
// which is in front. Views that can be open together want different numbers, as dz_Fb at 300 and
// dz_FbFailed at 310 have.
constexpr bool kSafe = true, kWhole = false;  // fitted to the safe area, or the whole screen
// A kStays view has to be closed by something other than the back key. Each row with sort 1000 is
// of this kind, and so are dz_GraduateFinish, dz_CupFinish and dz_TeamBattleFinish, while the
// matching rank views use kBack. The modes follow a pattern as well: rows with dw_HideMain have
// dv_None, and rows with dw_HideMainWithTexture have dv_Normal. The template cannot be derived
// from the id's name: dz_CupRaceStart loads m_UI_CUP_START, and dz_ShowEntryBubble loads
// m_UI_MAIN_ENTRY_BUBBLE.
constexpr bool kBack = true, kStays = false;  // what the back key does

// In the order of the ids. Within layer 9: the main view at 100, pop-ups at 200 to 650 with a confirmation above the
// view that asks for it, guides and awards at 1000.
constexpr Orvane_UIConfig kViews[] = {
    // clang-format off
    {dz_DebugInfo, 11, 100, kSafe, dv_None, dw_None, kStays, m_UI_DEBUG_INFO},
    {dz_Game, 7, 0, kSafe, dv_None, dw_None, kStays, m_UI_GAME},
    {dz_Victory, 9, 300, kWhole, dv_Normal, dw_None, kStays, m_UI_VICTORY},
    {dz_TimeUp, 9, 300, kSafe, dv_Normal, dw_None, kStays, m_UI_TIME_UP},
    {dz_SlotFull, 9, 300, kSafe, dv_Normal, dw_None, kStays, m_UI_SLOT_FULL},
    {dz_Fail, 9, 300, kWhole, dv_Normal, dw_None, kStays, m_UI_FAIL},
    {dz_Editor, 7, 0, kSafe, dv_None, dw_None, kStays, m_UI_EDITOR},
    {dz_EditorEntitySelect, 9, 300, kWhole, dv_None, dw_None, kStays, m_UI_EDITOR_ENTITY_SELECT},
    {dz_EditorAllEntitySprite, 7, 100, kWhole, dv_None, dw_None, kStays, m_UI_EDITOR_ALL_ENTITY_SPRITE},
    {dz_EditorNotice, 9, 900, kWhole, dv_Normal, dw_None, kBack, m_UI_EDITOR_NOTICE},
    {dz_Background, 1, 100, kWhole, dv_None, dw_None, kStays, m_UI_BACKGROUND},
    {dz_Main, 9, 100, kSafe, dv_None, dw_None, kStays, m_UI_MAIN},
    {dz_Level, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_LEVEL},
    {dz_AdjustEntity, 9, 400, kWhole, dv_None, dw_None, kStays, m_UI_ADJUST_ENTITY},
    {dz_Pause, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_PAUSE},
    {dz_BuyProp, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_BUY_PROP},
    {dz_Shop, 9, 600, kSafe, dv_None, dw_None, kBack, m_UI_SHOP},
    {dz_BuyLives, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_BUY_LIVES},
    {dz_QuitLevel, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_QUIT_LEVEL},
    {dz_Language, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_LANGUAGE},
    {dz_StarChest, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_STAR_CHEST},
    {dz_LevelChest, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_LEVEL_CHEST},
    {dz_Sign, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_SIGN},
    {dz_Rate, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_RATE},
    {dz_RateSimple, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_RATE_SIMPLE},
    {dz_RateInGame, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_RATE_INGAME},
    {dz_OpenBox, 9, 300, kWhole, dv_None, dw_None, kStays, m_UI_OPEN_BOX},
    {dz_Quit, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_QUIT},
    {dz_Debug, 9, 500, kSafe, dv_Normal, dw_None, kBack, m_UI_DEBUG},
    {dz_Awards, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_AWARDS},
    {dz_GuideEntity, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_GUIDE_ENTITY},
    {dz_GuideGoal, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_GUIDE_GOAL},
    {dz_GuideProp, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_GUIDE_PROP},
    {dz_GuidePreProp, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_GUIDE_PRE_PROP},
    {dz_PrivacyPolocy, 11, 1000, kWhole, dv_None, dw_None, kStays, m_UI_PRIVACY_POLOCY},
    {dz_Fb, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_FB},
    {dz_FbFailed, 9, 310, kWhole, dv_Normal, dw_None, kBack, m_UI_FB_FAILED},
    {dz_CollectActivity, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_COLLECT_ACTIVITY},
    {dz_CollectActivityClaim, 9, 500, kWhole, dv_None, dw_None, kStays, m_UI_COLLECT_ACTIVITY_CLAIM},
    {dz_CollectActivityInfo, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_COLLECT_ACTIVITY_INFO},
    {dz_SelectPortrait, 9, 390, kWhole, dv_Normal, dw_None, kBack, m_UI_SELECT_PORTRAIT},
    {dz_ChangeName, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_CHANGE_NAME},
    {dz_PropAd, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_PROP_AD},
    {dz_GameClaimProp, 9, 400, kWhole, dv_None, dw_None, kStays, m_UI_GAME_CLAIM_PROP},
    {dz_VideoCoin, 9, 400, kSafe, dv_Normal, dw_None, kBack, m_UI_VIDEO_COIN},
    {dz_EndlessTreasure, 9, 400, kSafe, dv_Normal, dw_None, kBack, m_UI_ENDLESS_TREASURE},
    {dz_EndlessTreasure2, 9, 400, kSafe, dv_Normal, dw_None, kBack, m_UI_ENDLESS_TREASURE2},
    {dz_GetCoin, 11, 400, kWhole, dv_None, dw_None, kStays, m_UI_GET_COIN},
    {dz_ShowBubble, 11, 400, kWhole, dv_None, dw_None, kBack, m_UI_SHOW_BUBBLE},
    {dz_Wheel, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_WHEEL},
    {dz_LevelGift, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_LEVEL_GIFT},
    {dz_Season, 9, 400, kWhole, dv_None, dw_HideMain, kBack, m_UI_SEASON},
    {dz_BuyPass, 9, 650, kWhole, dv_Normal, dw_None, kBack, m_UI_BUY_PASS},
    {dz_PassIntro, 9, 450, kWhole, dv_Normal, dw_None, kBack, m_UI_PASS_INTRO},
    {dz_Graduate, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_GRADUATE},
    {dz_GraduateRank, 9, 450, kSafe, dv_Normal, dw_HideMainWithTexture, kBack, m_UI_GRADUATE_RANK},
    {dz_GraduateFinish, 9, 450, kSafe, dv_Normal, dw_HideMainWithTexture, kStays, m_UI_GRADUATE_FINISH},
    {dz_Update, 9, 450, kWhole, dv_Normal, dw_None, kStays, m_UI_UPDATE},
    {dz_CrownLv, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_CROWN_LV},
    {dz_SelectBadge, 9, 300, kWhole, dv_Normal, dw_None, kBack, m_UI_SELECT_BADGE},
    {dz_TeamInfo, 9, 500, kSafe, dv_Normal, dw_HideMainWithTexture, kBack, m_UI_TEAM_INFO},
    {dz_ChangeTeamConfirm, 9, 550, kWhole, dv_Normal, dw_None, kBack, m_UI_CHANGE_TEAM_CONFIRM},
    {dz_ShowFuncBubble, 11, 400, kWhole, dv_None, dw_None, kBack, m_UI_SHOW_FUNC_BUBBLE},
    {dz_LeaveTeamConfirm, 9, 550, kWhole, dv_Normal, dw_None, kBack, m_UI_LEAVE_TEAM_CONFIRM},
    {dz_TeamEdit, 9, 550, kWhole, dv_Normal, dw_None, kBack, m_UI_TEAM_EDIT},
    {dz_FreeLives, 9, 550, kWhole, dv_Normal, dw_None, kBack, m_UI_FREE_LIVES},
    {dz_Setting, 9, 250, kSafe, dv_Normal, dw_None, kBack, m_UI_SETTING},
    {dz_JoinTeamHint, 9, 200, kWhole, dv_Normal, dw_None, kBack, m_UI_JOIN_TEAM_HINT},
    {dz_WeekendGift, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_WEEKEND_GIFT},
    {dz_CupRace, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_CUP_RACE},
    {dz_CupRaceStart, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_CUP_START},
    {dz_CupRank, 9, 450, kWhole, dv_Normal, dw_HideMainWithTexture, kBack, m_UI_CUP_RANK},
    {dz_CupFinish, 9, 450, kWhole, dv_Normal, dw_HideMainWithTexture, kStays, m_UI_CUP_FINISH},
    {dz_TeamBattle, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_TEAM_BATTLE},
    {dz_TeamBattleRank, 9, 450, kSafe, dv_Normal, dw_HideMainWithTexture, kBack, m_UI_TEAM_BATTLE_RANK},
    {dz_TeamBattleFinish, 9, 450, kSafe, dv_Normal, dw_HideMainWithTexture, kStays, m_UI_TEAM_BATTLE_FINISH},
    {dz_TeamTreasure, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_TEAM_TREASURE},
    {dz_TeamTreasureRank, 9, 450, kSafe, dv_Normal, dw_HideMainWithTexture, kBack, m_UI_TEAM_TREASURE_RANK},
    {dz_SkyRace, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_SKY_RACE},
    {dz_SkyRaceRank, 9, 450, kWhole, dv_None, dw_HideMain, kBack, m_UI_SKY_RACE_RANK},
    {dz_SpaceMission, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_SPACE_MISSION},
    {dz_SpaceMissionRank, 9, 450, kWhole, dv_None, dw_None, kBack, m_UI_SPACE_MISSION_RANK},
    {dz_SpaceMIssionInfo, 9, 550, kWhole, dv_None, dw_None, kBack, m_UI_SPACE_MISSION_INFO},
    {dz_ShowEntryBubble, 11, 400, kWhole, dv_None, dw_None, kBack, m_UI_MAIN_ENTRY_BUBBLE},
    {dz_SeasonStart, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_SEASON_START},
    {dz_SeasonEnd, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_SEASON_END},
    {dz_Lava, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_LAVA},
    {dz_LavaStart, 9, 450, kWhole, dv_Normal, dw_None, kBack, m_UI_LAVA_START},
    {dz_LavaActivity, 9, 450, kWhole, dv_None, dw_None, kBack, m_UI_LAVA_ACTIVITY},
    {dz_LavaIntro, 9, 480, kWhole, dv_Normal, dw_None, kBack, m_UI_LAVA_INTRO},
    {dz_LavaComplete, 9, 480, kWhole, dv_Normal, dw_None, kBack, m_UI_LAVA_COMPLETE},
    {dz_WinStreak, 9, 500, kWhole, dv_None, dw_HideMain, kBack, m_UI_WIN_STREAK},
    {dz_SpaceMissionStart, 9, 400, kWhole, dv_Normal, dw_None, kBack, m_UI_SPACE_MISSION_START},
    {dz_SpaceMissionAwards, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_SPACE_MISSION_AWARDS},
    {dz_ChooseGift, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_CHOOSE_GIFT},
    {dz_DoubleCollectGift, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_DOUBLE_COLLECT_GIFT},
    {dz_TeamGift, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_TEAM_GIFT},
    {dz_SlotActivity, 9, 500, kWhole, dv_None, dw_HideMain, kStays, m_UI_SLOT_ACTIVITY},
    {dz_SlotActivityInfo, 9, 550, kWhole, dv_Normal, dw_None, kBack, m_UI_SLOT_ACTIVITY_INFO},
    {dz_SlotActivityShow, 9, 530, kWhole, dv_Normal, dw_None, kBack, m_UI_SLOT_ACTIVITY_SHOW},
    {dz_ShowFly, 11, 500, kWhole, dv_None, dw_None, kStays, m_UI_SHOW_FLY},
    {dz_SlotActivityQuit, 9, 530, kWhole, dv_Normal, dw_None, kBack, m_UI_SLOT_ACTIVITY_QUIT},
    {dz_Guide, 9, 1000, kWhole, dv_None, dw_None, kStays, m_UI_GUIDE},
    {dz_SlotActivityStart, 9, 350, kWhole, dv_Normal, dw_None, kBack, m_UI_SLOT_ACTIVITY_START},
    {dz_SlotActivityShowPrize, 11, 500, kWhole, dv_None, dw_None, kStays, m_UI_SLOT_ACTIVITY_SHOW_PRIZE},
    {dz_SlotActivityExchange, 11, 500, kWhole, dv_Normal, dw_None, kStays, m_UI_SLOT_ACTIVITY_EXCHANGE},
    {dz_PiggyBank, 11, 450, kWhole, dv_Normal, dw_None, kBack, m_UI_PIGGY_BANK},
    {dz_PiggyBankConfirm, 11, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_PIGGY_BANK_CONFIRM},
    {dz_PiggyBankShowFail, 11, 550, kWhole, dv_Normal, dw_None, kStays, m_UI_PIGGY_BANK_SHOW_FAIL},
    {dz_PopInterstitial, 11, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_POP_INTERSTITIAL},
    {dz_RemoveAds, 9, 500, kWhole, dv_Normal, dw_None, kBack, m_UI_REMOVE_ADS},
    // clang-format on
};

// Compares ids and the number of rows, nothing else: a wrong layer, flag or template in a row goes
// unnoticed here. Being consteval, it runs in the compiler and costs the game nothing.
consteval bool InOrder() {
  // Starts at 1 because dz_None has no row. If rows are lacking at the end, the loop reads past
  // the table, which a constant expression may not do, so the build stops at that point already.
  for (int i = 1; i < UIViewIdCount; ++i) {
    // Id i belongs at index i - 1. Were the row of dz_Game, id 2, left out, index 1 would hold
    // dz_Victory with id 3, and the check would fail at i = 2. A row entered twice shifts the
    // later ones and fails in the same way.
    if (kViews[i - 1].id != i) return false;
  }
  // The loop looks at no row beyond the last id, so a surplus row at the end is found only by this
  // count.
  return sizeof kViews / sizeof *kViews == UIViewIdCount - 1;
}
// GetUIConfig relies on this and does not compare ids again. A new view needs its id before
// UIViewIdCount and its row at the same place in the table; an id put in the middle raises the
// numbers after it, and the rows have to move along.
static_assert(InOrder(), "every view but dz_None has its row, in the order of the ids");

}  // namespace

// Both ends are tested before the index is formed: dz_None would give -1, and UIViewIdCount would
// give the place just behind the last row. dz_DebugInfo, id 1, gets index 0. Callers have to be
// ready for null when the id comes from a number that may be no view.
const Orvane_UIConfig* UIRegistry::GetUIConfig(UIViewId id) {
  return id > dz_None && id < UIViewIdCount ? &kViews[id - 1] : nullptr;
}
