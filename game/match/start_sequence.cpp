// The first seconds of a level: play begins, a guide may speak, things come to rest, and only then what was chosen
// before the level does its work.
#include <algorithm>

#include "engine/data/clock.h"
#include "game/core/fps_counter.h"
#include "game/core/reward_tables.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/match/game_mgr.h"
#include "game/match/pause_hold.h"
#include "game/platform/video_entries.h"

namespace {

using RewardTables::PrePropUnlockLevels;
using RewardTables::PropUnlockLevels;

constexpr struct Lesson {
  int level;
  GuideKind guide;
  ResKind prop = fr_None;  // that the player is to use
} kLessons[] = {{0, ez_BaseGuide},
                {PropUnlockLevels[0], ez_GuideProp1, fr_Prop1},
                {PropUnlockLevels[1], ez_GuideProp2, fr_Prop2},
                {PropUnlockLevels[2], ez_GuideProp3, fr_Prop3},
                {PropUnlockLevels[3], ez_GuideProp4, fr_Prop4},
                {PrePropUnlockLevels[0], ez_GuidePreProp1},
                {PrePropUnlockLevels[1], ez_GuidePreProp2}};
constexpr double kLongestFall = 4;  // seconds that a lesson waits for the heap
constexpr int kStillSteps = 10;  // physics steps in a row: a heap that has only just begun to fall is no heap at rest

}  // namespace

void Orvane_GameMgr::SelectLevelGuide() {
  for (const Lesson& lesson : kLessons) {
    if (lesson.level == LevelData->LevelID) Guide = lesson.guide;
  }
  if (Guide == ez_None) return;
  if (Guide == ez_BaseGuide && !LevelData->Targets.empty()) GuideEntityId = LevelData->Targets.front().Id;
  GuideRunning = true;
  RunInLevel(RunLevelGuide());
}

namespace {

// A guide speaks: the mark and the views go however its task ends.
struct RunningGuide {
  explicit RunningGuide(bool& mark) : mark(mark) { mark = true; }
  ~RunningGuide() {
    mark = false;
    for (UIViewId view : {dz_GuideEntity, dz_GuideGoal, dz_GuideProp}) {
      if (UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(view); ctrl && ctrl->IsOpen) {
        UIMgr::GetInstance().CloseViewImmediately(view);
      }
    }
  }
  RunningGuide(const RunningGuide&) = delete;
  RunningGuide& operator=(const RunningGuide&) = delete;
  bool& mark;
};

}  // namespace

engine::Task Orvane_GameMgr::RunLevelGuide() {
  UIMgr& views = UIMgr::GetInstance();
  RunningGuide running(GuideRunning);
  ClockHold pause;
  if (Guide == ez_BaseGuide) {
    views.OpenView(dz_GuideEntity, {GuideEntityId});
    co_await CommonUtil::WaitViewClosed(dz_GuideEntity);
    GuideEntityId.clear();
    if (!views.IsUIOpen(dz_Game) || !Hud) co_return;
    while (Hud && Hud->GoalsIdle()) co_await engine::NextFrame{};  // until the first goal is picked
    while (Hud && !Hud->GoalsIdle()) co_await engine::NextFrame{};
    views.OpenView(dz_GuideGoal);
    co_await CommonUtil::WaitViewClosed(dz_GuideGoal);
    co_return;
  }
  ResKind prop = std::ranges::find(kLessons, Guide, &Lesson::guide)->prop;
  if (prop == fr_None) co_return;
  {
    // First the player sees what the level is about; nothing can be touched meanwhile.
    InputLock lock;
    const double latest = engine::TheClock().Now() + kLongestFall;
    while (!HeapLies() && engine::TheClock().Now() < latest) co_await engine::NextFrame{};
    if (prop == fr_Prop2) PickForUndo();
    while (!IsSlotBarSettled()) co_await engine::NextFrame{};
  }
  views.OpenView(dz_GuideProp, {prop});
  co_await CommonUtil::WaitViewClosed(dz_GuideProp);
}

// Undo needs something to take back.
void Orvane_GameMgr::PickForUndo() {
  int taken = 0;
  for (size_t i = 0; i < FloorEntities.size() && taken < 3; ++i) {
    Orvane_MatchEntity* entity = FloorEntities[i];
    auto held = std::count_if(SlotEntities.begin(), SlotEntities.end(), [&](auto* e) { return e->Id == entity->Id; });
    if (!entity->IsGoal && held <= 1 && AddToSlot(entity)) ++taken;
  }
}

bool Orvane_GameMgr::HeapLies() const {
  return std::all_of(FloorEntities.begin(), FloorEntities.end(),
                     [](auto* e) { return e->StillSteps() >= kStillSteps && !e->FallsIn(); });
}

engine::Task Orvane_GameMgr::RunLevelStart() {
  State = GameState::Play;
  Orvane_EntityPicker::GetInstance().Init();
  while (GuideRunning) co_await engine::NextFrame{};

  if (PlatformMgr::HasVideoEntry(bpj_prop_ad)) {
    UIMgr::GetInstance().OpenView(dz_PropAd);
    co_await CommonUtil::WaitViewClosed(dz_PropAd);
  }
  while (!HeapLies()) co_await engine::NextFrame{};
  FpsCounter::GetInstance().StartRecord();
  if (!PreProps.empty()) RunInLevel(RunPreProps(std::exchange(PreProps, {})));
  if (!AdProps.empty()) RunInLevel(RunClaimProps());
  co_await RunCrownBonus();
}
