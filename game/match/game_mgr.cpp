#include "game/match/game_mgr.h"

#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/particle_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/state/online_params.h"

void Orvane_GameMgr::EnterGame(bool editor) {
  EditorMode = editor;
  ParticleMgr::GetInstance().Root = engine::Object::FindByName("ParticleRoot");
  board.emplace();
  NewDrop = engine::TheRandom().Int(0, 100) <
            GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"drop_ab_test_rate"}).GetInt();
  if (EditorMode) {
    FitToEditorView();
  } else {
    LoadLevel(false);
  }
}

void Orvane_GameMgr::LeaveGame() {
  StopLevelTasks();
  DestroyEntities();
  board.reset();
  Orvane_EntityPicker::GetInstance().Deinit();
  TickDispatcher::GetInstance().Remove(this);
}

// The editor's own view tells how much room its panels leave.
void Orvane_GameMgr::FitToEditorView() {
  UIMgr::GetInstance().OpenView(dz_Editor);
  board->LayoutBoard(Hud);
}

// The tutorial's grid stands where it was laid: its things hang on nothing and would not fall.
void Orvane_GameMgr::RefitBoard() {
  if (!board) return;
  board->SetupCamera();
  board->FitFloor();
  board->LayoutBoard(Hud);
  if (!EditorMode && LevelData && LevelData->LevelID != 0) ScatterEntities();  // the editor drops them anew
}

void Orvane_GameMgr::Tick() {
  if (!board) return;  // who joins and leaves in one frame is called for ever
  if (State == GameState::Play && !Paused()) {
    if (FreezeLeft > 0) {
      FreezeLeft = std::max(0.0f, FreezeLeft - static_cast<float>(engine::TheClock().Delta()));
      if (FreezeLeft == 0) ZEventSystem::Dispatch(bw_OnShowFreezeTime, {false});
    } else {
      ShowTimeUp();
    }
    if (State == GameState::Play) CheckSlotFull();  // one loss at a time
  }
  if (IsSlotBarSettled()) board->SetSlotWarning(SlotEntities.size() > 5);
  BringBackStrays();
}

// A thing that was pressed through the floor or thrown over a wall may be the last that a goal wants.
void Orvane_GameMgr::BringBackStrays() {
  glm::vec2 half = board->FloorSize / 2.0f + 1.0f;
  for (Orvane_MatchEntity* entity : FloorEntities) {
    glm::vec3 place = entity->GetObject().LocalPosition();
    bool astray = place.y < -1 || std::abs(place.x) > half.x || std::abs(place.z) > half.y;
    if (astray && entity->PhysicsActive()) entity->GetObject().SetLocalPosition({0, 3, 0});
  }
}

void Orvane_GameMgr::EndFreeze() {
  if (FreezeLeft <= 0) return;
  FreezeLeft = 0;
  ZEventSystem::Dispatch(bw_OnShowFreezeTime, {false});
}

void Orvane_GameMgr::RunInLevel(engine::Task task) {
  std::erase_if(tasks_, [](const engine::TaskHandle& handle) { return !handle.Running(); });
  tasks_.push_back(StateTaskHost::GetInstance().tasks.Start(std::move(task)));
}

void Orvane_GameMgr::StopLevelTasks() {
  for (const engine::TaskHandle& task : std::exchange(tasks_, {})) StateTaskHost::GetInstance().tasks.Stop(task);
  GuideRunning = false;
  lost_.reset();
}
