/*
 * Reports that the player leaves, with the mode, the current game state and the stored level; a
 * real exit then asks the ads wrapper to quit.
 */
#include "game/platform/app_exit.h"

#include "game/core/prefs_store.h"
#include "game/platform/ads_wrapper.h"
#include "game/platform/platform_mgr.h"
#include "game/start/game_state.h"

namespace PlatformMgr {

void TrackAppExit(const std::string& mode) {
  TrackTA("app_exit", [&](Props& values) {
    values["exit_mode"] = mode;
    values["exit_scene_or_dlg"] = std::string(NameOf(GameStateMgr::CurrentState()));
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
  });
}

void CloseApp() {
  TrackAppExit("exit");
  AdsWrapper::QuitApp();
}

}  // namespace PlatformMgr
