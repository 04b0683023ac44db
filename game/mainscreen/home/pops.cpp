/*
 * Turns a fixed table of rows into the list of pop-ups that home plays one after another.
 * BuildPops runs the rows from top to bottom, and each may add entries to the same list. The views
 * open later, when the queue calls the function that each entry carries; Pop makes such an entry.
 */
#include "game/mainscreen/home/pops.h"

#include "engine/data/complain.h"
#include "game/core/ui_mgr.h"

// Each stands in the folder of what it opens.
void AddSeasonStagePop(Pops&);
void AddWinStreakPop(Pops&);
void AddUpdatePop(Pops&);
void AddGraduateFinishPop(Pops&);
void AddCupFinishPop(Pops&);
void AddCupRacePop(Pops&);
void AddSkyRacePop(Pops&);
void AddSpaceMissionPop(Pops&);
void AddTeamBattleFinishPop(Pops&);
void AddLavaPop(Pops&);
void AddTeamGiftPop(Pops&);
void AddRatePop(Pops&);
void AddRemoveAdsPop(Pops&);
void AddWeekendGiftPop(Pops&);
void AddEndlessTreasurePop(Pops&);
void AddLevelGiftPop(Pops&);
void AddSeasonEndPop(Pops&);
void AddSeasonStartPop(Pops&);
void AddDoubleCollectPop(Pops&);
void AddSlotActivityPop(Pops&);
void AddSlotStartPop(Pops&);
void StartPiggyBankIfIdle(Pops&);
void AddOpsPops(Pops&);
void AddJoinTeamHintPop(Pops&);
void AddTeamBattlePop(Pops&);
void AddTeamTreasurePop(Pops&);

std::vector<PopRow>& AllPops() {
  // Built on the first call and shared from then on: whoever changes the list through the
  // reference changes it for later calls. A view may have two rows, as dz_PiggyBank does, and the
  // upper one acts first.
  static std::vector<PopRow> rows = {
      {dz_Season, AddSeasonStagePop},
      {dz_WinStreak, AddWinStreakPop},
      {dz_Update, AddUpdatePop},
      {dz_GraduateFinish, AddGraduateFinishPop},
      {dz_CupFinish, AddCupFinishPop},
      {dz_CupRace, AddCupRacePop},  // before the sky race, which bars the next ones
      {dz_SkyRace, AddSkyRacePop},
      {dz_SpaceMission, AddSpaceMissionPop},
      {dz_TeamBattleFinish, AddTeamBattleFinishPop},
      {dz_Lava, AddLavaPop},
      {dz_TeamGift, AddTeamGiftPop},
      {dz_Rate, AddRatePop},
      {dz_RemoveAds, AddRemoveAdsPop},
      {dz_WeekendGift, AddWeekendGiftPop},
      {dz_EndlessTreasure, AddEndlessTreasurePop},
      {dz_LevelGift, AddLevelGiftPop},
      {dz_SeasonEnd, AddSeasonEndPop},  // pays the old one; the new one begins at the next return
      {dz_SeasonStart, AddSeasonStartPop},
      {dz_DoubleCollectGift, AddDoubleCollectPop},
      {dz_SlotActivity, AddSlotActivityPop},
      {dz_SlotActivityStart, AddSlotStartPop},
      {dz_PiggyBank, StartPiggyBankIfIdle},
      {dz_PiggyBank, AddOpsPops},
      {dz_JoinTeamHint, AddJoinTeamHintPop},  // nothing follows it
      {dz_TeamBattle, AddTeamBattlePop},
      {dz_TeamTreasure, AddTeamTreasurePop},
  };
  return rows;
}

Pops BuildPops() {
  Pops pops;
  for (const PopRow& row : AllPops()) {
    // The row decides now, but its view opens later. It cannot count on the player having seen
    // what an earlier row added.
    if (UIMgr::GetInstance().GetCtrl(row.view)) engine::Guard("a pop-up", [&] { row.add(pops); });
  }
  return pops;
}

MainPopEntry Pop(UIViewId view, std::vector<UIViewId> also, Args args, std::function<void()> shown) {
  auto open = [view, args = std::move(args), shown = std::move(shown)] {
    // shown runs only when the view did open, so one that was refused is not stored as seen.
    if (UIMgr::GetInstance().OpenView(view, args) && shown) shown();
  };
  return {view, std::move(open), false, std::move(also)};
}
