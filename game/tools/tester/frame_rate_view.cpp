/*
 * Shows the rounded frame rate as text. The stored switch is copied into shown_ when the view
 * opens and when the switch changes, so the updates between need not ask the store.
 */
#include "game/tools/tester/frame_rate_view.h"

#include "game/core/fps_counter.h"
#include "game/core/prefs_store.h"
#include "game/platform/platform_mgr.h"

void Orvane_UIDebugInfoView::OnShow() {
  SetSize();
  RefreshShown();
}

// Above the banner.
void Orvane_UIDebugInfoView::SetSize() { main_rect().rect().SetOffsetMin({0, PlatformMgr::BottomBannerHeight}); }

void Orvane_UIDebugInfoView::RefreshShown() {
  shown_ = PrefsStore::GetBool(cv_Z4K9ShowFpsState);
  main_rect_fps_txt()->SetActive(shown_);
}

void Orvane_UIDebugInfoView::OnUpdate() {
  if (!look_.Due()) return;
  if (shown_) main_rect_fps_txt().text().SetText(std::to_string(FpsCounter::GetInstance().GetFpsRounded()));
}
