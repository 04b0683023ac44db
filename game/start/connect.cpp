/*
 * Fills the core's table of hooks with functions from the platform, match and widget layers, so
 * the core can reach them without including them. DefineScenes calls ConnectCore before it defines
 * a scene, so the hooks stand before the first scene is built. The table is assigned as a whole,
 * which replaces whatever was set earlier.
 */
#include "game/start/connect.h"

#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "game/core/hooks.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/match/game_mgr.h"
#include "game/platform/app_exit.h"
#include "game/platform/device_info.h"
#include "game/platform/platform_mgr.h"
#include "game/state/launch.h"
#include "game/widgets/common_pop.h"

namespace {

// An open dz_Game decides alone: if the match can't pause, the answer is dz_None, even when the
// main view is open as well.
UIViewId BackFromBase() {
  UIMgr& views = UIMgr::GetInstance();
  if (views.IsUIOpen(dz_Game)) return Orvane_GameMgr::GetInstance().CanPause() ? dz_Pause : dz_None;
  return views.GetCtrl(dz_Main) && views.IsUIOpen(dz_Main) ? dz_Quit : dz_None;
}

// Without the template no pop is registered at the root.
void MakeCommonPop() {
  if (!engine::templates::Has("UI_COMMON_POP")) return;
  Orvane_UIViewRoot& root = *Orvane_UIViewRoot::Instance();
  engine::Object* object = engine::templates::Make("UI_COMMON_POP", &root.RootTransform()->GetObject());
  auto* pop = object->Get<Orvane_UICommonPop>();
  pop->Init(engine::canvases::InterfaceCamera());
  pop->SetPosition(0, -200);
  root.SetCommonPop(pop);
}

void OnResizing(bool first) {
  if (!first) {
    DeviceInfo::LoadBannerHeight(true);
    PlatformMgr::RefreshBannerState();
    if (PlatformMgr::IsMultiWindow()) {
      // Reported only for a later resize, not for the first layout.
      PlatformMgr::SetTAOnce([](PlatformMgr::Props& values) { values["is_multiwindow"] = true; });
    }
  }
  DeviceInfo::RefreshScreen();
}

void OnPaused(bool pause) { pause ? PlatformMgr::TrackAppExit("pause") : PrefsStore::TrackLaunch(false); }

}  // namespace

void ConnectCore() {
  Hooks = {
      .clicked = PlatformMgr::Vibrate,
      .back_from_base = BackFromBase,
      .root_made = MakeCommonPop,
      .resizing = OnResizing,
      .resized = [] { Orvane_GameMgr::GetInstance().RefitBoard(); },
      .paused = OnPaused,
      .insets = [] { return glm::vec2(DeviceInfo::SafeAreaTopInset(), DeviceInfo::SafeAreaBottomInset()); },
  };
}
