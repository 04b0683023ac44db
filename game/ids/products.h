// What is sold for money, and where a purchase starts.
#pragma once

#include "game/ids/list.h"

// The groups keep their ranges: 1 to 6, 7 to 12, 16 to 20, 21 to 22 and 23 to 28.
IDS(ProductId, fp_None = 0, fp_BuyCoin1, fp_BuyCoin2, fp_BuyCoin3, fp_BuyCoin4, fp_BuyCoin5, fp_BuyCoin6,
    fp_GiftPackage1, fp_GiftPackage2, fp_GiftPackage3, fp_GiftPackage4, fp_GiftPackage5, fp_GiftPackage6, fp_NewbieGift,
    fp_EndlessTreasure1 = 16, fp_EndlessTreasure2, fp_EndlessTreasure3, fp_EndlessTreasure4, fp_EndlessTreasure5,
    fp_PayLife, fp_PayLife2, fp_LevelGift1, fp_LevelGift2, fp_LevelGift3, fp_LevelGift4, fp_LevelGift5, fp_LevelGift6,
    fp_SeasonPass, fp_WeekendGiftFree, fp_WeekendGift, fp_ChooseGift1, fp_ChooseGift2, fp_ChooseGift3, fp_ChooseGift4,
    fp_DoubleCollect, fp_TeamGift1, fp_TeamGift2, fp_TeamGift3, fp_PiggyBank);

// The place in the game from which a purchase is made; its name is sent with the purchase.
IDS(PayScene, fo_UnKnown = 0, fo_AddLife, fo_Main, fo_PreProp, fo_GameProp, fo_ReviveSlot, fo_RevieveTime, fo_Endless,
    fo_BottomBanner, fo_BottomBannerSlotFull, fo_BottomBannerTimeUp, fo_LevelGift = 12, fo_BuyPass, fo_WeekendGift,
    fo_ChooseGift, fo_DoubleCollect, fo_TeamGift, fo_PopInterstitialAward);

// The context that analytics name for a store that is shown, a revive and a lost level.
IDS(StoreNode, bl_storeNode_store = 0, bl_storeNode_live, bl_storeNode_life, bl_storeNode_prop, bl_storeNode_tool,
    bl_storeNode_revive, bl_storeNode_reviveMain, bl_storeNode_success, bl_storeNode_turntable,
    bl_storeNode_endlessTreasure, bl_storeNode_levelGift, bl_storeNode_weekendGift, bl_lvRevive_video, bl_lvRevive_coin,
    bl_lvRevive_free, bl_lvRevive_buyPass, bl_lvFailed_outSlot, bl_lvFailed_outTime);

// Gifts that a purchase or an event lets a player share with the team.
IDS(WelfareKind, wf_Season = 0, wf_TeamGift1, wf_TeamGift2, wf_TeamGift3);
