#include "game/account/quit_view.h"

#include "game/platform/app_exit.h"

void Orvane_UIQuitView::OnInit() {
  PopupView::OnInit();
  main_rect_stay_btn().button().OnClick = ClickAndClose;
  main_rect_quit_btn().button().OnClick = [] {
    CommonUtil::PlayClickSound();
    PlatformMgr::CloseApp();
  };
}
