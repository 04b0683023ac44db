// Everything that is stored for a player. A value is kept under its name ("Z4K9Coin"), never under its number.
// The list is in groups, one for each kind of value; KindOf goes by them.
#pragma once

#include "game/ids/list.h"

// The place of a key in this list decides its kind, because KindOf compares its number with the
// first key of each group. A new key therefore belongs inside the run of its own kind: a number
// before cv_Z4K9ShowFpsState, a flag from there up to cv_Z4K9InfinityLife. One added at the very
// end becomes a text. Only cv_None has a written number, so an insertion shifts all that follow;
// stored values survive this, but not a changed name. Odd spellings such as
// cv_Z4K9AcceptPrivacyPolocy are part of the key, and cv_SkyRaceCycle is "SkyRaceCycle", without
// the Z4K9 of the others.
IDS(PrefKey, cv_None = 0, cv_Z4K9HasInit, cv_Z4K9CurrentLanguage, cv_Z4K9CurLevel, cv_Z4K9CurStar, cv_Z4K9TotalStar,
    cv_Z4K9CurSign, cv_Z4K9Coin, cv_Z4K9Life, cv_Z4K9MuteSound, cv_Z4K9MuteMusic, cv_Z4K9DisableShake, cv_Z4K9PreProp1,
    cv_Z4K9PreProp2, cv_Z4K9Prop1, cv_Z4K9Prop2, cv_Z4K9Prop3, cv_Z4K9Prop4, cv_Z4K9EditorLevel, cv_Z4K9PayCount,
    cv_Z4K9HasRate, cv_Z4K9LvChestClaimLv, cv_Z4K9AcceptPrivacyPolocy, cv_Z4K9DailyVideoTimes, cv_Z4K9AccVictoryIn24,
    cv_Z4K9DailyAccVictoryBeyond24, cv_Z4K9TotalInterstitialTimes, cv_Z4K9TotalVideoTimes, cv_Z4K9CollectActivityState,
    cv_Z4K9CollectActivityIdx, cv_Z4K9CollectStage, cv_Z4K9CollectPro, cv_Z4K9CollectEntityTmp, cv_Z4K9DisableShadow,
    cv_Z4K9ChangeNameCount, cv_Z4K9PortraitId, cv_Z4K9CrownLv, cv_Z4K9VideoCoinStage, cv_Z4K9EndlessTreasureStage,
    cv_Z4K9EndLessTreasureState, cv_Z4K9LocalBgTestState, cv_Z4K9LocalShowInterstitialLevel,
    cv_Z4K9LocalVictoryQuitLevel, cv_Z4K9OpenTimes, cv_Z4K9ActiveDays, cv_Z4K9EnterLevelCountLogin,
    cv_Z4K9WinCountLogin, cv_Z4K9FailCountLogin, cv_Z4K9PlayVideoCountLogin, cv_Z4K9PlayInterstitialCountLogin,
    cv_Z4K9UserLevel, cv_Z4K9SeasonState, cv_Z4K9SeasonStage, cv_Z4K9SeasonCollect, cv_Z4K9SeasonCollectExtra,
    cv_Z4K9SeasonShowStage, cv_Z4K9SeasonShowCollect, cv_Z4K9SeasonShowExtraCollect, cv_Z4K9SeasonCollectTmp,
    cv_Z4K9LifePrivilegeState, cv_Z4K9GoldProtraitPrivilegeState, cv_Z4K9AdsPrivilegeState, cv_Z4K9RoundCompCnt,
    cv_Z4K9TotalRoundCompCnt, cv_Z4K9GraduateActivityCycle, cv_Z4K9GraduateActivityState, cv_Z4K9GameType,
    cv_Z4K9CurVersionCode, cv_Z4K9MainBgAbTest, cv_Z4K9UpdateShowTimes, cv_Z4K9WeekendGiftState, cv_Z4K9WeekendGiftType,
    cv_Z4K9WeekendGiftFreeBuyTimes, cv_Z4K9WeekendGiftBuyTimes, cv_Z4K9GridCellArea, cv_Z4K9CupActivityState,
    cv_Z4K9CupCnt, cv_Z4K9CupRaceStartLevel, cv_Z4K9TeamBattleState, cv_Z4K9BattleCnt, cv_Z4K9TotalBattleCnt,
    cv_Z4K9TeamBattleStartLv, cv_Z4K9TeamTreasureActivityState, cv_Z4K9TeamTreasureStartLv, cv_Z4K9TeamTreasureCnt,
    cv_Z4K9TotalTeamTreasureCnt, cv_Z4K9HaldorInitDataIndex, cv_Z4K9DropAbTest, cv_Z4K9DailyUseItem,
    cv_Z4K9DailyUseCoin, cv_Z4K9SkyRaceActivityState, cv_Z4K9SkyRaceCnt, cv_Z4K9SkyRaceStartLv,
    cv_Z4K9SpaceMissionActivityStateNew, cv_Z4K9SpaceMissionStageNew, cv_Z4K9SpaceMissionCntNew, cv_SkyRaceCycle,
    cv_Z4K9SkyRaceCycleDay, cv_Z4K9SpaceMissionCycle, cv_Z4K9SpaceMissionCycleDay, cv_Z4K9SystemMemory,
    cv_Z4K9LavaActivityStage, cv_Z4K9LavaJoinCount, cv_Z4K9DebugLvMode, cv_Z4K9CupMultipleIndex,
    cv_Z4K9WinStreakActivityState, cv_Z4K9WinStreakStage, cv_Z4K9LastWinStreakStage, cv_Z4K9WinStreakConfigIndex,
    cv_Z4K9CRScore, cv_Z4K9TeamGiftActivityState, cv_Z4K9TeamGift1BuyCount, cv_Z4K9TeamGift2BuyCount,
    cv_Z4K9TeamGift3BuyCount, cv_Z4K9SlotActCoin, cv_Z4K9SlotActCollect, cv_Z4K9SlotActWinSteak, cv_Z4K9SlotActStage,
    cv_Z4K9SlotActMultipleIndex, cv_Z4K9SlotActFreeTimes, cv_Z4K9SlotActCoinCollect, cv_Z4K9SlotActSpinTimesTotal,
    cv_Z4K9SlotActUIOpenTimes, cv_Z4K9SlotActUIOpenTimesDaily, cv_Z4K9PiggyBankMin, cv_Z4K9PiggyBankMax,
    cv_Z4K9PiggyBankCoinAdd, cv_Z4K9ShowFpsState, cv_Z4K9HasSigned, cv_Z4K9SelectPreProp1, cv_Z4K9SelectPreProp2,
    cv_Z4K9HasBuyNewbieGift, cv_Z4K9HasInputName, cv_Z4K9HasPopEndless, cv_Z4K9IsPlayingVideo,
    cv_Z4K9IsPlayingInterstitial, cv_Z4K9SeasonPassState, cv_Z4K9SeasonPopState, cv_Z4K9SeasonOldUser, cv_Z4K9IsInGame,
    cv_Z4K9DisableSaveData, cv_Z4K9DisableValidTime, cv_Z4K9UnlockTeam, cv_Z4K9HasJoinedTeam, cv_Z4K9HasTryJoinCupRace,
    cv_Z4K9EnableLog, cv_Z4K9SkyRaceClaimed, cv_Z4K9SpaceMissionClaimedNew, cv_Z4K9SpaceMissionStartAwardState,
    cv_Z4K9SystemMemoryUpload, cv_Z4K9LavaActivityOpenState, cv_Z4K9LavaActivityHasOpened,
    cv_Z4K9LavaActivityGuideState, cv_Z4K9IsTestDevice, cv_Z4K9DoubleCollectState, cv_Z4K9SlotActState,
    cv_Z4K9SlotActClaimCurStage, cv_Z4K9SlotActHasGuide, cv_Z4K9SlotActHasGuideLongPress, cv_Z4K9PiggyBankState,
    cv_Z4K9InfinityLife, cv_Z4K9InfinityPreProp1, cv_Z4K9InfinityPreProp2, cv_Z4K9InfinityProp1, cv_Z4K9InfinityProp2,
    cv_Z4K9InfinityProp3, cv_Z4K9InfinityProp4, cv_Z4K9InfinityDoubleCollect, cv_Z4K9LifeRecoverTime, cv_Z4K9TotalPay,
    cv_Z4K9GameTime, cv_Z4K9GameTimeDaily, cv_Z4K9GroupTime, cv_Z4K9InterstitialAdAmount, cv_Z4K9VideoAdAmount,
    cv_Z4K9TotalAdAmount, cv_Z4K9LastSaveInfinityLife, cv_Z4K9GameTimeLogin, cv_Z4K9PadItemScale,
    cv_Z4K9LifeMgrLastUpdate, cv_Z4K9UserAdDataRefreshTime, cv_Z4K9TimeResetCheckTime, cv_Z4K9TimeResetCheckTimeUtc,
    cv_Z4K9SignTime, cv_Z4K9AppInstallTime, cv_Z4K9CollectEndTime, cv_Z4K9ShopFreeCoinTime,
    cv_Z4K9EndlessTreasureEndTime, cv_Z4K9PayLifeTime, cv_Z4K9PayTime, cv_Z4K9LoginTime, cv_Z4K9WheelAdTime,
    cv_Z4K9SeasonEndTime, cv_Z4K9LifePrivilegeEndTime, cv_Z4K9GoldProtraitPrivilegeEndTime, cv_Z4K9AdsPrivilegeEndTime,
    cv_Z4K9GraduateActivityEndTime, cv_Z4K9LastRequestLifeTime, cv_Z4K9WeekendGiftEndTime, cv_Z4K9CupActivityStartTime,
    cv_Z4K9CupActivityEndTime, cv_Z4K9TeamBattleEndTime, cv_Z4K9TeamTreasureActivityEndTime,
    cv_Z4K9SkyRaceActivityStartTime, cv_Z4K9SkyRaceActivityEndTime, cv_Z4K9SkyRaceTime,
    cv_Z4K9SpaceMissionActivityStartTimeNew, cv_Z4K9SpaceMissionActivityEndTimeNew, cv_Z4K9SpaceMissionTimeNew,
    cv_Z4K9SpaceMissionFakeUserJoinTime, cv_Z4K9LavaActivityEndTime, cv_Z4K9LavaActivityCd,
    cv_Z4K9WinStreakActivityStartTime, cv_Z4K9WinStreakActivityEndTime, cv_Z4K9DoubleCollectEndTime,
    cv_Z4K9TeamGiftActivityStartTime, cv_Z4K9TeamGiftActivityEndTime, cv_Z4K9SlotActStartTime, cv_Z4K9SlotActEndTime,
    cv_Z4K9UserAdData, cv_Z4K9OnlineParamTestData, cv_Z4K9CampaignInformation, cv_Z4K9ChannelInfomation, cv_Z4K9Name,
    cv_Z4K9BannerGiftData, cv_Z4K9SkyRaceLocalData, cv_Z4K9SpaceMissionLocalDataNew, cv_Z4K9SpaceMissionFakeUser,
    cv_Z4K9LavaActivityShowData, cv_Z4K9DeviceId, cv_Z4K9TeamNextJoinTimeRecord, cv_Z4K9EditorSelectTag,
    cv_Z4K9AdjustEventSingle, cv_Z4K9AdjustEventDaily, cv_Z4K9RankFakeName, cv_Z4K9CupRaceTimeRecord,
    cv_Z4K9TeamTreasureRecord, cv_Z4K9WinStreakTimeRecord, cv_Z4K9LevelFailTimes, cv_Z4K9LevelGiftClaimState,
    cv_Z4K9LevelGiftPopRecord, cv_Z4K9SeasonClaimState, cv_Z4K9TeamTreasureClaimState, cv_Z4K9D7DailyVictory,
    cv_Z4K9D7DailyPlayTime, cv_Z4K9D7DailyUseItem, cv_Z4K9D7DailyUseCoin, cv_Z4K9LavaActivityStageMember,
    cv_Z4K9WinStreakClaimRecord, cv_Z4K9SlotActSpinTimes, cv_Z4K9BannerAdAmount, cv_Z4K9InterstitialTimesControl,
    cv_Z4K9SDKShowPrivacyWindowValue, cv_Z4K9LocalRankData, cv_Z4K9LavaActivityResetTime, cv_Z4K9ChooseGiftOpenTime,
    cv_Z4K9ChooseGiftEndTime, cv_Z4K9ChooseGiftState, cv_Z4K9ChooseGiftBuyState, cv_Z4K9PiggyBankCoin,
    cv_Z4K9PiggyBankEndTime);

// How a value is stored: a time as its ticks in decimal, a list as one text with commas.
enum class PrefKind { kInt, kBool, kFloat, kTime, kText, kTextList, kIntList };

// Finds the kind by position alone; the wording of a name is no guide to it. cv_Z4K9MuteSound is a
// kInt although it sounds like a flag, cv_Z4K9LifeRecoverTime is a kFloat because it stands
// between cv_Z4K9InfinityLife and cv_Z4K9LifeMgrLastUpdate, and cv_Z4K9PiggyBankEndTime is a kText
// because it comes after cv_Z4K9BannerAdAmount. Code that reads or writes a value should ask here
// instead of judging by the name.
inline PrefKind KindOf(PrefKey key) {
  // The rows run from the last group of the list to the first, and the search depends on that
  // order: with cv_Z4K9HasInit on top, every key but cv_None would come out as kInt. kText has two
  // rows since texts stand in two separate runs, with the two kinds of lists between them.
  static constexpr struct {
    // The lowest key of the group. The group reaches up to the key before the first of the row
    // above, so no end is stored. If another key is put in front of this one in the enumeration,
    // it falls to the preceding group unless the row is changed to name it.
    PrefKey first;
    PrefKind kind;
  } groups[] = {
      {cv_Z4K9BannerAdAmount, PrefKind::kText},      {cv_Z4K9LevelFailTimes, PrefKind::kIntList},
      {cv_Z4K9EditorSelectTag, PrefKind::kTextList}, {cv_Z4K9UserAdData, PrefKind::kText},
      {cv_Z4K9LifeMgrLastUpdate, PrefKind::kTime},   {cv_Z4K9InfinityLife, PrefKind::kFloat},
      {cv_Z4K9ShowFpsState, PrefKind::kBool},        {cv_Z4K9HasInit, PrefKind::kInt},
  };
  // The first row whose start is not above the key wins. For cv_Z4K9LifeRecoverTime the five rows
  // from cv_Z4K9BannerAdAmount to cv_Z4K9LifeMgrLastUpdate start too high, and the sixth,
  // cv_Z4K9InfinityLife, gives kFloat. cv_Z4K9Coin, number 7, passes seven rows and stops at
  // cv_Z4K9HasInit, number 1, with kInt.
  for (const auto& group : groups) {
    if (key >= group.first) return group.kind;
  }
  // Of the listed keys only cv_None gets here, as 0 lies below cv_Z4K9HasInit. It has no kind of
  // its own, so kInt is merely an answer that lets the function return something for it.
  return PrefKind::kInt;
}
