/*
 * Stay closes the pop-up, quit closes the app.
 */
#include "game/account/quit_view.h"

#include "game/platform/app_exit.h"

void Orvane_UIQuitView::OnInit() {
  PopupView::OnInit();
  CloseOnTap(main_rect_stay_btn(), dz_Quit);
  OnTap(main_rect_quit_btn(), [] { PlatformMgr::CloseApp(); });
}
