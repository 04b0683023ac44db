// How a level is won and lost: goals count down as things are picked, the clock runs, the bar fills.
#include <algorithm>

#include "engine/data/clock.h"
#include "game/core/event_system.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/events/event.h"
#include "game/match/game_mgr.h"

// The loop goes on after a match, so goals that share an id all change, and each new count is sent
// out. A count stops at 0: 2 left with a delta of -3 gives 0, not -1. The win test waits for the
// whole loop and needs every count at 0.
void Orvane_GameMgr::ChangeGoal(const std::string& id, int delta) {
  if (State == GameState::End) return;
  for (size_t i = 0; i < Goals.size(); ++i) {
    if (Goals[i].Id != id) continue;
    Goals[i].Count = std::max(0, Goals[i].Count + delta);
    ZEventSystem::Dispatch(bw_OnRefreshGoals, {id, Goals[i].Count});
  }
  if (std::none_of(Goals.begin(), Goals.end(), [](const auto& goal) { return goal.Count > 0; }))
    FinishLevel(true, false);
}

int Orvane_GameMgr::GetGoalTotal(const std::string& id) const {
  int total = 0;
  // The condition is the whole of id.empty() || goal.Id == id, as ?: binds more loosely; an empty
  // id thus adds up all goals.
  for (const auto& goal : Goals) total += id.empty() || goal.Id == id ? goal.Count : 0;
  return total;
}

int Orvane_GameMgr::CountFloorEntities(const std::string& id) const {
  return static_cast<int>(
      std::count_if(FloorEntities.begin(), FloorEntities.end(), [&](auto* e) { return id.empty() || e->Id == id; }));
}

int Orvane_GameMgr::CountGoalEntitiesLeft() const {
  auto goal = [](const Orvane_MatchEntity* e) { return e->IsGoal; };
  return static_cast<int>(std::count_if(FloorEntities.begin(), FloorEntities.end(), goal) +
                          std::count_if(SlotEntities.begin(), SlotEntities.end(), goal));
}

int Orvane_GameMgr::GetGoalTotalAtStart() const {
  int total = 0;
  if (LevelData) {
    // Taken from the level's data, since Goals counts down during play; the sum is 0 while no
    // level data is there.
    for (const auto& target : LevelData->Targets) total += target.Count;
  }
  return total;
}

void Orvane_GameMgr::AddLevelTime(float seconds) {
  TimeLeft += seconds;
  ZEventSystem::Dispatch(bw_OnRefreshDuration);
}

void Orvane_GameMgr::EnterLose(bool slotFull) {
  EndFreeze();
  State = GameState::Lose;
  LostBySlotFull = slotFull;
  ++RevivePopCount;
  lost_.emplace();
}

void Orvane_GameMgr::ShowTimeUp() {
  float before = TimeLeft;
  TimeLeft = std::max(0.0f, before - static_cast<float>(engine::TheClock().Delta()));
  // Only time that was really left counts as used: with 0.01 s left and a frame of 0.016 s,
  // TimeUsed grows by 0.01.
  TimeUsed += before - TimeLeft;
  if (TimeLeft > 0) return;
  EnterLose(false);
  SoundMgr::GetInstance().PlaySound(o_SOUND_NO_MOVE, 0.01f, 1);
  UIMgr::GetInstance().OpenView(dz_TimeUp);
}

void Orvane_GameMgr::CheckSlotFull() {
  // A full bar does not lose the level while a match is still pending.
  if (SlotEntities.size() < kSlots || HasPendingMatch()) return;
  EnterLose(true);
  // The state is Lose from here on, though the bar may still be moving; RunSlotFull holds back
  // only the sound and the view.
  RunInLevel(RunSlotFull());
}

bool Orvane_GameMgr::AnythingInTheBarMoves() const {
  if (!board) return false;
  auto things = board->SlotAnchor->GetAllBelow<Orvane_MatchEntity>();  // also those that have left the row to vanish
  return std::any_of(things.begin(), things.end(), [](auto* entity) { return entity->FlyCount > 0; });
}

engine::Task Orvane_GameMgr::RunSlotFull() {
  {
    // The inner scope ends the lock before the view opens, so that the view can be answered.
    InputLock lock;
    while (!IsSlotBarSettled()) co_await engine::NextFrame{};
  }
  SoundMgr::GetInstance().PlaySound(o_SOUND_NO_MOVE, 0.01f, 1);
  UIMgr::GetInstance().OpenView(dz_SlotFull);
}

// The last three burst before the player is cheered.
engine::Task Orvane_GameMgr::RunVictory(UIViewId scene) {
  {
    InputLock lock;
    while (AnythingInTheBarMoves()) co_await engine::NextFrame{};
  }
  UIMgr::GetInstance().OpenView(dz_Victory, {scene});
}

engine::Task Orvane_GameMgr::RunFail(UIViewId scene) {
  // A given scene is shown first and must be closed before dz_Fail opens; dz_None goes straight to
  // dz_Fail.
  if (scene != dz_None) {
    UIMgr::GetInstance().OpenView(scene, {GameEvent::kLost});
    co_await CommonUtil::WaitViewClosed(scene);
  }
  UIMgr::GetInstance().OpenView(dz_Fail);
}
