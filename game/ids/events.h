// The events of the game's bus. Most carry nothing; the others carry, in this order:
//
//   OnRefreshGoals                   entity id, how many are left
//   OnRemoveGoals                    entity id
//   OnEditorSelectEntity             the chosen entry
//   OnCaptureEntityOver              the capture's result
//   OnAddProp                        ResKind, amount
//   OnVideoAdOver, OnVideoAdCancel   AdPlacement
//   OnPaySuccess                     ProductId
//   OnShowFreezeTime                 shown?
//   OnActivityCollectShowAward       bool
//   OnHorizonScrollEmpty             the carousel that ran empty
//   OnEndlessTreasure2ShowClaimAward a tween sequence, the award entry, a time, 0.05
//   OnGroupDataResponse              group category, success?
//   OnGiveTeamHelpOver, OnClaimTeamWelfareOver   message id
//   OnQueryTeamInfoResult, OnQueryTeamBattleResponse, OnQueryUserTeamDataResult   success?
//   OnRefreshTeamMsg                 success?, or nothing
//   OnMainPop                        the hint to show on the main screen
//   OnShowCollectEntity              where it lies on the board, its id, EntityKind
//   OnMainShopCoin                   sorting layer, order, screen point of the source, coins[, bool, callback]
//   OnShowMain                       shown?[, with a still picture?]
//   ShowSpaceMissionRank             bool
//   OnPauseMainLoop, OnPauseRefreshMsgList   paused?
//   OnSlotActMultipleChange          old index, new index, bool
//   OnSlotCoinCost, OnVictoryShowCoin   amount
//   OnRequestShowTeamTopWidget       shown?
//
// The game never raises OnGetPortraitResponse, OnFbLogin, OnBuyFreeEndlessTreasure, OnEndlessTreasure2ShowClaimAward,
// OnShowCollectEntity (a level listens to it), OnHallwStateChange, OnPauseMainLoop, OnPauseRefreshMsgList, nor a race's
// OnQuery…Over, OnRefresh…Rank and OnRefresh…Hint: OnRefreshSkyRace and OnRefreshSpaceMission tell all that is new.
#pragma once

#include "game/ids/list.h"

IDS(ZEventType, bw_None = 0, bw_OnStartGame, bw_OnRefreshGoals, bw_OnRemoveGoals, bw_OnRefreshDuration,
    bw_OnCreateGridAndSlotOver, bw_OnEditorSelectEntity, bw_OnCaptureEntityOver, bw_OnAddProp, bw_OnVideoAdOver,
    bw_OnVideoAdCancel, bw_OnPaySuccess, bw_OnRefreshSign, bw_OnFpsStateChange, bw_OnLevelChange, bw_OnPickEntityOver,
    bw_OnShowFreezeTime, bw_OnRankDataResponse, bw_OnCycleRankDataResponse, bw_OnGetPortraitResponse, bw_OnFbLogin,
    bw_OnFbStateChange, bw_OnActivityCollectShowAward, bw_OnLevelBtnShake, bw_OnDebugCollect, bw_OnRefreshMain,
    bw_OnPortraitChange, bw_OnNameChange, bw_OnBuyFreeEndlessTreasure, bw_OnRefreshVideoCoin,
    bw_OnRefreshEndlessTreasure, bw_OnRefreshSeason, bw_OnHorizonScrollEmpty, bw_OnGameCollectEntity,
    bw_OnEndlessTreasure2ShowClaimAward, bw_OnBuySeasonPass, bw_OnGoldPortraitChange, bw_OnRefreshGraduate,
    bw_OnGroupDataResponse, bw_OnTeamStateChange, bw_OnJoinTeamSuccess, bw_OnLeaveTeamSuccess, bw_OnGiveTeamHelpOver,
    bw_OnExcuteBubbleFuncOver, bw_OnTeamEditSuccess, bw_OnQueryTeamInfoResult, bw_OnRefreshFreeLife,
    bw_OnRefreshTeamMsg, bw_OnSearchTeamEmpty, bw_OnTeamCreateSuccess, bw_OnRefreshWeekEndGift, bw_OnRefreshShopHint,
    bw_OnRefreshTeamHint, bw_OnMainPop, bw_OnRefreshCup, bw_OnRefreshTeamBattle, bw_OnTeamBattleTabChange,
    bw_OnQueryTeamBattleResponse, bw_OnRefreshTeamTreasure, bw_OnQueryUserTeamDataResult, bw_OnShowCollectEntity,
    bw_OnMainShopCoin, bw_OnShowMain, bw_OnResetMainRt, bw_OnRefreshSkyRace, bw_OnQuerySkyRaceOver,
    bw_OnRefreshSkyRaceRank, bw_OnRefreshSkyRaceHint, bw_OnRefreshSpaceMission, bw_OnQuerySpaceMissionOver,
    bw_OnRefreshSpaceMissionRank, bw_OnRefreshSpaceMissionHint, bw_OnSpaceMissionClaimAwards, bw_OnSkyRaceClaimAwards,
    bw_ShowSpaceMissionRank, bw_OnRefreshLava, bw_OnHallwStateChange, bw_OnPauseMainLoop, bw_RefreshAIHelpCount,
    bw_OnRefreshBanner, bw_OnRefreshWinStreak, bw_OnClaimTeamWelfareOver, bw_OnRereshChooseGift,
    bw_OnRefreshDoubleCollectGift, bw_OnPauseRefreshMsgList, bw_OnRequestShowTeamTopWidget, bw_OnRefreshTeamGift,
    bw_OnSlotActStateChanage, bw_OnSlotActMultipleChange, bw_OnRefreshSlotHint, bw_OnSlotCoinCost,
    bw_OnRefreshPiggyBank, bw_OnVictoryShowCoin);
