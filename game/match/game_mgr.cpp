#include "game/match/game_mgr.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "game/core/event_system.h"
#include "game/core/particle_mgr.h"
#include "game/core/task_runner.h"
#include "game/state/online_params.h"

void Orvane_GameMgr::EnterGame(bool editor) {
  EditorMode = editor;
  ParticleRoot = engine::Object::FindByName("ParticleRoot");
  ParticleMgr::GetInstance().Root = ParticleRoot;
  if (engine::Object* light = engine::Object::FindByName("Light")) SceneLight = light->Get<engine::Light>();
  EntityRoot = &engine::Object::Create("EntityRoot");
  if (engine::Object* camera = engine::Object::FindByName("GameCamera")) {
    CameraTransform = camera;
    GameCamera = camera->Get<engine::Camera>();
  }
  SetupCamera();
  CreateFloor();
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
  for (auto& wall : walls_) {
    if (wall) wall->Destroy();
  }
  walls_.clear();
  warning_.Kill();
  warning_shown_ = false;
  ParticleRoot = CameraTransform = EntityRoot = SlotBar = SlotAnchor = SlotWarning = Floor = nullptr;
  GameCamera = nullptr;
  SceneLight = nullptr;
  Orvane_EntityPicker::GetInstance().Deinit();
  TickDispatcher::GetInstance().Remove(this);
}

void Orvane_GameMgr::Tick() {
  if (State == GameState::Play && !Paused()) {
    if (FreezeLeft > 0) {
      FreezeLeft = std::max(0.0f, FreezeLeft - static_cast<float>(engine::TheClock().Delta()));
      if (FreezeLeft == 0) ZEventSystem::Dispatch(bw_OnShowFreezeTime, {false});
    } else {
      ShowTimeUp();
    }
    if (State == GameState::Play) CheckSlotFull();  // one loss at a time
  }
  if (IsSlotBarSettled()) SetSlotWarning(SlotEntities.size() > 5);
  BringBackStrays();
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
