// Every view of the game, and how a view treats the screen below it.
//
// Most are opened without arguments; the others take, in this order, and do without what is left out:
//
//   dz_Level                       GameMode, level or round
//   dz_Victory                     the view that shows afterwards how an event went on
//   dz_QuitLevel                   what is lost: a list of Orvane_PropConfig
//   dz_BuyProp                     ResKind, how many, price in coins
//   dz_Awards                      what was granted: a list of Orvane_PropConfig[, key of the title, of the text]
//   dz_GetCoin                     where from in pixels, coins, the Rect they fly to, its Orvane_UITopWidget
//   dz_Shop, dz_BuyPass            PayScene
//   dz_BuyLives, dz_CrownLv        the view that opens again afterwards, its own arguments
//   dz_PopInterstitial             name of the publisher's item, a std::function<void()> that plays the ad
//   dz_PiggyBankConfirm            what hears the answer
//   dz_ShowBubble, dz_ShowFuncBubble, dz_ShowEntryBubble, dz_Guide, dz_SlotActivityShowPrize   the record of their name
//   dz_GuideEntity                 id of a toy
//   dz_GuideProp, dz_GuidePreProp  ResKind
//   dz_GameClaimProp               a list of ResKind
//   dz_ChangeName                  is it the first name?
//   dz_Fb                          may one log in with Facebook?, with Apple?
//   dz_RateInGame                  the publisher's item
//   dz_Update                      must one update?
//   dz_LevelGift, dz_WinStreak     does it scroll to the present stage?, is it the introduction?
//   dz_CupRace, dz_SkyRaceRank, dz_SpaceMissionRank, dz_CollectActivityInfo, dz_SlotActivityInfo
//                                  the view that opens again afterwards
//   dz_SpaceMissionAwards          coins
//   dz_CollectActivityClaim        its mode, where the strip and the prize are in pixels
//   dz_SlotActivityQuit            what gives up the tokens
//   dz_SlotActivityExchange        tokens, boosters
//   dz_TeamInfo                    id of the team
//   dz_TeamBattle, dz_TeamTreasure its state, the view that opens again afterwards
//   dz_SelectBadge                 the badge and who hears of another
//   dz_LavaActivity                its mode
//   dz_OpenBox                     BoxKind
//   dz_EditorEntitySelect          Orvane_LevelData
//   dz_EditorNotice                text
#pragma once

#include "game/ids/list.h"

IDS(UIViewId, dz_None = 0, dz_DebugInfo, dz_Game, dz_Victory, dz_TimeUp, dz_SlotFull, dz_Fail, dz_Editor,
    dz_EditorEntitySelect, dz_EditorAllEntitySprite, dz_EditorNotice, dz_Background, dz_Main, dz_Level, dz_AdjustEntity,
    dz_Pause, dz_BuyProp, dz_Shop, dz_BuyLives, dz_QuitLevel, dz_Language, dz_StarChest, dz_LevelChest, dz_Sign,
    dz_Rate, dz_RateSimple, dz_RateInGame, dz_OpenBox, dz_Quit, dz_Debug, dz_Awards, dz_GuideEntity, dz_GuideGoal,
    dz_GuideProp, dz_GuidePreProp, dz_PrivacyPolocy, dz_Fb, dz_FbFailed, dz_CollectActivity, dz_CollectActivityClaim,
    dz_CollectActivityInfo, dz_SelectPortrait, dz_ChangeName, dz_PropAd, dz_GameClaimProp, dz_VideoCoin,
    dz_EndlessTreasure, dz_EndlessTreasure2, dz_GetCoin, dz_ShowBubble, dz_Wheel, dz_LevelGift, dz_Season, dz_BuyPass,
    dz_PassIntro, dz_Graduate, dz_GraduateRank, dz_GraduateFinish, dz_Update, dz_CrownLv, dz_SelectBadge, dz_TeamInfo,
    dz_ChangeTeamConfirm, dz_ShowFuncBubble, dz_LeaveTeamConfirm, dz_TeamEdit, dz_FreeLives, dz_Setting,
    dz_JoinTeamHint, dz_WeekendGift, dz_CupRace, dz_CupRaceStart, dz_CupRank, dz_CupFinish, dz_TeamBattle,
    dz_TeamBattleRank, dz_TeamBattleFinish, dz_TeamTreasure, dz_TeamTreasureRank, dz_SkyRace, dz_SkyRaceRank,
    dz_SpaceMission, dz_SpaceMissionRank, dz_SpaceMIssionInfo, dz_ShowEntryBubble, dz_SeasonStart, dz_SeasonEnd,
    dz_Lava, dz_LavaStart, dz_LavaActivity, dz_LavaIntro, dz_LavaComplete, dz_WinStreak, dz_SpaceMissionStart,
    dz_SpaceMissionAwards, dz_ChooseGift, dz_DoubleCollectGift, dz_TeamGift, dz_SlotActivity, dz_SlotActivityInfo,
    dz_SlotActivityShow, dz_ShowFly, dz_SlotActivityQuit, dz_Guide, dz_SlotActivityStart, dz_SlotActivityShowPrize,
    dz_SlotActivityExchange, dz_PiggyBank, dz_PiggyBankConfirm, dz_PiggyBankShowFail, dz_PopInterstitial, dz_RemoveAds);

// What dims the screen behind a view: nothing, the UI root's dim colour, or a grey still picture of the screen.
IDS(UIBgMode, dv_None = 0, dv_Normal, dv_Texture);

// What becomes of the main view while a view is open; "with texture" leaves a still picture in its place.
IDS(UIHideMainMode, dw_None = 0, dw_HideMain, dw_HideMainWithTexture);
