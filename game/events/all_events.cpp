/*
 * Lists the game's event managers and passes news on to them, one after another in the order of
 * the list. The list holds plain pointers to singletons and owns nothing. Both the question for a
 * hidden toy and the news of a lost level run through TellEvents.
 */
#include "engine/data/complain.h"
#include "game/events/collect_activity/collect_activity_mgr.h"
#include "game/events/cup_race/cup_race_mgr.h"
#include "game/events/double_collect/double_collect_mgr.h"
#include "game/events/event.h"
#include "game/events/graduate/graduate_mgr.h"
#include "game/events/lava/lava_mgr.h"
#include "game/events/season_pass/season_pass_mgr.h"
#include "game/events/sky_race/sky_race_mgr.h"
#include "game/events/slot_machine/slot_machine_mgr.h"
#include "game/events/space_mission/space_mission_mgr.h"
#include "game/events/video_coin/video_coin_mgr.h"
#include "game/events/wheel/wheel_mgr.h"
#include "game/events/win_streak/win_streak_mgr.h"
#include "game/match/crown_level.h"
#include "game/shop/choose_gift/choose_gift_mgr.h"
#include "game/shop/endless_treasure/endless_treasure_mgr.h"
#include "game/shop/level_gift/level_gift_mgr.h"
#include "game/shop/piggy_bank/piggy_bank_mgr.h"
#include "game/shop/weekend_gift/weekend_gift_mgr.h"
#include "game/teams/team_battle/team_battle_mgr.h"
#include "game/teams/team_gift/team_gift_mgr.h"
#include "game/teams/team_treasure/team_treasure_mgr.h"

std::vector<GameEvent*>& AllEvents() {
  // Filled on the first call, so GetInstance is not called here before somebody needs the events.
  // The order matters: ToyOfEvents takes the first toy that is offered.
  static std::vector<GameEvent*> events = {
      &Orvane_CollectActivityMgr::GetInstance(),
      &Orvane_SeasonPassMgr::GetInstance(),
      &Orvane_CupRaceMgr::GetInstance(),
      &Orvane_TeamBattleMgr::GetInstance(),
      &Orvane_TeamTreasureMgr::GetInstance(),
      &Orvane_GraduateMgr::GetInstance(),
      &CrownLevel::GetInstance(),
      &Orvane_SkyRaceMgr::GetInstance(),
      &Orvane_SpaceMissionMgr::GetInstance(),
      &Orvane_LavaMgr::GetInstance(),
      &Orvane_WinStreakMgr::GetInstance(),
      &Orvane_SlotMachineMgr::GetInstance(),
      &Orvane_PiggyBankMgr::GetInstance(),
      &Orvane_EndlessTreasureMgr::GetInstance(),
      &Orvane_WeekendGiftMgr::GetInstance(),
      &Orvane_TeamGiftMgr::GetInstance(),
      &LevelGiftMgr::GetInstance(),
      &Orvane_ChooseGiftMgr::GetInstance(),
      &Orvane_DoubleCollectMgr::GetInstance(),
      &WheelMgr::GetInstance(),
      &VideoCoinMgr::GetInstance(),
  };
  return events;
}

void TellEvents(const std::function<void(GameEvent&)>& tell) {
  // The guard is around each single call and not around the loop.
  for (GameEvent* event : AllEvents()) engine::Guard("an event", [&] { tell(*event); });
}

HiddenToy ToyOfEvents() {
  HiddenToy toy;
  TellEvents([&](GameEvent& event) {
    // The first event in the list that names an id wins, and those after it are not asked. If none
    // does, the id stays empty.
    if (toy.id.empty()) toy = event.Hides();
  });
  return toy;
}

void TellLevelLost(GameMode mode) {
  // The flag is cleared in every mode, but events hear of the loss only in the two modes below.
  PrefsStore::SetBool(cv_Z4K9IsInGame, false);
  if (mode == fm_Normal || mode == fm_Round) TellEvents([](GameEvent& event) { event.LevelLost(); });
}
