/*
 * Moves the game between states with one coroutine at a time. SwitchState first clears what the
 * old state left running, then SwitchRoutine closes the views, changes the scene, opens the new
 * views and lifts the curtain. The current state and the count of running switches are shared by
 * the whole namespace. CurrentState names the target from the middle of a switch on, so a caller
 * who needs the switch to be over has to ask IsSwitching as well.
 */
#include "game/start/game_state.h"

#include "engine/data/clock.h"
#include "engine/draw/texture.h"
#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/platform/device_info.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"
#include "game/state/economy.h"
#include "game/widgets/common_pop.h"

namespace GameStateMgr {
namespace {

// The least time between the closed curtain and its opening. If the change took 0.05 seconds, the
// routine waits about 0.15 more; if it took 0.3, it doesn't wait.
constexpr double kCurtainSeconds = 0.2;
constexpr UIViewId kStateViews[] = {dz_DebugInfo, dz_ShowFly};  // opened after every switch, if there

GameStateId current = gv_Init;
int switching = 0;

// One switch: its marks go however it ends.
struct Switching {
  Switching() { ++switching; }
  ~Switching() { --switching; }
  Switching(const Switching&) = delete;
  Switching& operator=(const Switching&) = delete;
  InputLock lock;
};

void OnEnterState(GameStateId target, const Args& args) {
  UIMgr& views = UIMgr::GetInstance();
  if (target == gv_Game) Orvane_GameMgr::GetInstance().EnterGame(args.Bool(0));
  if (target == gv_Main) views.OpenView(dz_Main);
  for (UIViewId id : kStateViews) {
    if (views.GetCtrl(id)) views.OpenView(id);
  }
}

// Until somebody knows where the player came from.
void AskWhereFrom() {
  // Only the return values count here; the text itself is not used. What is already stored is
  // kept, and since this runs at every switch, an answer that the platform gives late is still
  // picked up.
  std::string text;
  if (!ResourceMgr::GetCampaign(&text) && !PlatformMgr::GetCampaignInfo().empty()) {
    ResourceMgr::SetCampaign(PlatformMgr::GetCampaignInfo());
  }
  if (!ResourceMgr::GetChannel(&text) && !PlatformMgr::GetChannelInfo().empty()) {
    ResourceMgr::SetChannel(PlatformMgr::GetChannelInfo());
  }
}

engine::Task SwitchRoutine(GameStateId target, Args args) {
  Switching marks;
  Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  // The first switch has no curtain: the loading view is in front already, and HideLoading takes
  // it away at the end.
  bool fades = current != gv_Init && current != gv_Start;
  if (fades) co_await root.FadeRoutine(true);
  double start = engine::TheClock().Now();
  co_await UIMgr::GetInstance().CloseAllTask();
  co_await engine::NextFrame{};

  // Must run before current changes, as current still names the state that is being left.
  if (current == gv_Game) Orvane_GameMgr::GetInstance().LeaveGame();
  current = target;
  engine::scene::Load(std::string(NameOf(target)));
  if (fades) engine::Texture::DropUnseen();  // at the start all that was read is for the main screen
  co_await engine::NextFrame{};

  DeviceInfo::LoadBannerHeight(false);
  PlatformMgr::RefreshBannerState();
  AskWhereFrom();
  OnEnterState(target, args);
  co_await engine::NextFrame{};

  if (fades) {
    while (engine::TheClock().Now() - start < kCurtainSeconds) co_await engine::NextFrame{};
    co_await root.FadeRoutine(false);
  } else {
    root.HideLoading();
  }
  auto& sound = SoundMgr::GetInstance();
  sound.FadeOutSound(o_SOUND_LOSE);
  // Music that is already playing goes on through the switch instead of starting over.
  if (sound.GetCurrentMusic().empty()) sound.PlayMusic(o_SOUND_GAME_BG);
  PlatformMgr::BottomBannerHeight > 0 ? PlatformMgr::ShowBanner() : PlatformMgr::HideBanner();
}

}  // namespace

GameStateId CurrentState() { return current; }
bool IsSwitching() { return switching > 0; }

void SwitchState(GameStateId target, const Args& args) {
  if (IsSwitching()) return;
  if (auto* pop = Orvane_UIViewRoot::Instance()->CommonPop()) pop->Hide();
  StateTaskHost::GetInstance().StopAllTasks();
  engine::tweens::CompleteAll();
  if (IsSwitching()) return;  // what was completed asked for a switch itself
  RunTask(SwitchRoutine(target, args));
}

}  // namespace GameStateMgr
