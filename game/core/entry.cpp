/*
 * Takes the game from its first attached component to the main state. Attaching creates the frame
 * host, prepares the stored preferences and starts one coroutine, which awaits its steps in turn.
 * The privacy question stands in the middle of that chain, so the platform, device and launch
 * steps after it wait until it is settled.
 */
#include "game/core/entry.h"

#include "engine/data/clock.h"
#include "engine/scene/scene.h"
#include "game/core/fps_counter.h"
#include "game/core/game_state.h"
#include "game/core/task_runner.h"
#include "game/core/tick.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/device_info.h"
#include "game/platform/platform_mgr.h"
#include "game/state/launch.h"
#include "game/state/prefs_store.h"

namespace {

// Calls everybody who asked for a call a frame.
class TickHost : public BehaviourSingleton<TickHost> {
 public:
  static constexpr const char* kName = "TickDispatcher";

 protected:
  void Attached() override { WantUpdates(true); }
  void Update() override { TickDispatcher::GetInstance().Dispatch(); }
};

}  // namespace

void Orvane_Entry::Attached() {
  TickHost::GetInstance();
  // Comes before the task, because PrivacyRoutine reads a stored preference.
  PrefsStore::InitEarly();
  tasks_.Start(StartupRoutine());
}

engine::Task Orvane_Entry::StartupRoutine() {
  Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  FpsCounter::GetInstance().Init();
  co_await engine::NextFrame{};

  // Shown before the Init scene is unloaded, so a view is already up when that goes.
  root.ShowLoading();
  engine::scene::Unload("Init");
  PlatformMgr::InitSdk();
  co_await PrivacyRoutine();

  PlatformMgr::InitPlatform();
  DeviceInfo::InitDevice();
  PrefsStore::InitOnLaunch();
  co_await root.LoadingProgressRoutine();

  GameStateMgr::SwitchState(gv_Main);
}

// Waits for the platform's word for 5 seconds at most; without one the game starts unasked.
engine::Task Orvane_Entry::PrivacyRoutine() {
  if (PrefsStore::GetInt(cv_Z4K9AcceptPrivacyPolocy) > 0) co_return;
  double waited = 0;
  // -1 stands for no answer yet. At 0.02 seconds a frame the loop gives up after about 250 frames.
  while (AdsWrapper::GetPrivacyState() == -1) {
    if (waited >= 5) co_return;
    waited += engine::TheClock().Delta();
    co_await engine::NextFrame{};
  }
  if (AdsWrapper::GetPrivacyState() <= 0) co_return;
  UIMgr::GetInstance().OpenView(dz_PrivacyPolocy);
  co_await CommonUtil::WaitViewClosed(dz_PrivacyPolocy);
}
