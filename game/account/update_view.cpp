/*
 * Shows the update dialog, counts its showings and reports both the showing and the player's
 * answer. AddUpdatePop adds the dialog with the forced flag as its argument; the controller passes
 * that flag to SetForce, and the later reports read it back from force_. Each report goes two
 * ways: to TrackTA with level, version and count, and to the publisher as a plain true or false.
 */
#include "game/account/update_view.h"

#include "game/core/prefs_store.h"
#include "game/mainscreen/home/pops.h"
#include "game/platform/device_services.h"
#include "game/platform/platform_mgr.h"
#include "game/state/online_params.h"
#include "outside/publisher/publisher.h"

namespace {

void Report(const char* name, bool force, const char* result = nullptr) {
  PlatformMgr::TrackTA(name, [=](PlatformMgr::Props& values) {
    values["level_id"] = PrefsStore::GetInt(cv_Z4K9CurLevel);
    values["version_code"] = PlatformMgr::GetVersionCode();
    values["is_force"] = force;
    values["show_count"] = PrefsStore::GetInt(cv_Z4K9UpdateShowTimes);
    if (result) values["result_type"] = result;
  });
}

// One event serves both moments: on showing, the value tells whether the update is forced; on an
// answer, whether the player chose to update.
void TellNode(bool value) {
  publisher::Tell("onEventOn", {{"event_node", "show_update_dlg"}, {"event_value", value ? "true" : "false"}});
}

}  // namespace

// Neither the back key nor a tap beside it closes it.
void Orvane_UIUpdateView::OnInit() {
  Orvane_UIUpdateViewBinding::OnInit();
  OnTap(main_rect_update_btn(), [this] {
    ReportResult(true);
    PlatformMgr::OpenStoreRate();
  });
  OnTap(main_rect_close_btn(), [this] {
    ReportResult(false);
    Close();
  });
}

void Orvane_UIUpdateView::SetForce(bool force) {
  force_ = force;
  main_rect_close_btn()->SetActive(!force);
  main_rect_inner_force_txt()->SetActive(force);
  main_rect_inner_desc_txt()->SetActive(!force);
}

void Orvane_UIUpdateView::OnShow() {
  // Counted before the report, so show_count includes this showing: with 2 stored, it reports 3.
  PrefsStore::SetInt(cv_Z4K9UpdateShowTimes, PrefsStore::GetInt(cv_Z4K9UpdateShowTimes) + 1);
  Report("show_update_dlg", force_);
  TellNode(force_);
}

void Orvane_UIUpdateView::ReportResult(bool update) const {
  Report("show_update_dlg_result", force_, update ? "update" : "close");
  TellNode(update);
}

void AddUpdatePop(Pops& pops) {
  bool forced = false;
  if (!GlobalConfigTable::GetInstance().GetConfig(gl_version, {"main_check_update"}).GetBool()) return;
  if (CommonUtil::CheckVersion(&forced)) pops.push_back(Pop(dz_Update, {}, {forced}));
}
