// What a player owns, and why it changes.
#pragma once

#include "game/ids/list.h"

// Counts stand below 300; from 301 on the value is a number of seconds of free use. Boosters: PreProp1 and 2, chosen
// before a level, are the lightning and the clock; Prop1 to 4 the magnet, taking back, the fan and the frost.
IDS(ResKind, fr_None = 0, fr_Coin, fr_Life, fr_SlotCoin, fr_PreProp1 = 101, fr_PreProp2, fr_Prop1 = 201, fr_Prop2,
    fr_Prop3, fr_Prop4, fr_InfinityLife = 301, fr_InfinityPreProp1, fr_InfinityPreProp2, fr_InfinityProp1,
    fr_InfinityProp2, fr_InfinityProp3, fr_InfinityProp4, fr_InfinityDoubleCollect);

// Sent as the reason of a change, by name.
IDS(ResChangeReason, fq_None = 0, fq_VideoAddLife, fq_AddLife, fq_BuyPreProp, fq_BuyProp, fq_UseProp, fq_UsePreProp,
    fq_OpenBox, fq_Sign, fq_ReviveSweep, fq_ReviveAddTime, fq_Shop, fq_EnterLv, fq_VictoryAddLife, fq_LifeRecover,
    fq_CollectActivity, fq_LevelEntryAd, fq_VictoryAward, fq_VideoCoin, fq_EndlessTresure, fq_BottomBannerGift,
    fq_BottomBannerLife, fq_Wheel, fq_LevelGift, fq_Season, fq_Graduate, fq_CreateTeam, fq_TeamGiveLife, fq_TeamHelp,
    fq_WeekendGift, fq_CupRaceStart, fq_CupRace, fq_TeamBattle, fq_TeamTreasure, fq_SkyRace, fq_SpaceMission,
    fq_LavaActivity, fq_WinStreak, fq_SpaceMissionStart, fq_ChooseGift, fq_DoubleCollectGift, fq_TeamWelfare,
    fq_TeamGift, fq_SlotActivity, fq_PiggyBank, fq_PopInterstitial);

// The source that analytics name for a gain, and for a spend.
IDS(ResGetNode, bi_none = 0, bi_init, bi_iap, bi_video, bi_invite, bi_level, bi_coin, bi_turntableRewards,
    bi_boxLevelRewards, bi_PassRewards, bi_teamHelpRewards, bi_signRewards, bi_teamGiveLifeRewards,
    bi_bottomBannerGiftRewards, bi_challengeRewards, bi_bottomBannerLifeRewards, bi_weekendGiftRewards,
    bi_lifeRecoverRewards, bi_teamOfferMembersRewards, bi_teamOfferRewards, bi_doubleKeysOfferRewards,
    bi_singleChoiceRewards, bi_lavaRewards, bi_spaceMissionRewards, bi_cupRaceRewards, bi_collectActivityRewards,
    bi_endlessTresureRewards, bi_skyRaceRewards, bi_teamBattleRewards, bi_teamTreasureRewards, bi_winStreakRewards,
    bi_fortuneFavorStageRewards, bi_fortuneFavorSpinRewards, bi_fortuneFavorConvertRewards);

IDS(ResUseNode, bk_none = 0, bk_levels, bk_turntable, bk_createTeam, bk_reviveAddTime, bk_reviveSweep, bk_buyLife,
    bk_buyMagnet, bk_buyUndo, bk_buyFan, bk_buyFreeze, bk_buyLightning, bk_buyClock, bk_spin, bk_tokenConvert);
