/*
 * Wires up the dialog that asks before leaving the game: two buttons and the background close it,
 * and only the quit button calls CloseApp.
 */
#include "game/platform/quit_view.h"

#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/app_exit.h"

void Orvane_UIQuitView::OnInit() {
  Orvane_UIQuitViewBinding::OnInit();
  auto close = [] { UIMgr::GetInstance().CloseView(dz_Quit); };
  // The background takes the bare close instead, so a tap beside the dialog makes no click sound.
  auto click_and_close = [close] {
    CommonUtil::PlayClickSound();
    close();
  };
  main_rect_close_btn().button().OnClick = click_and_close;
  main_rect_stay_btn().button().OnClick = click_and_close;
  bg_close_go().button().OnClick = close;
  main_rect_quit_btn().button().OnClick = [] {
    CommonUtil::PlayClickSound();
    PlatformMgr::CloseApp();
  };
}

engine::Task Orvane_UIQuitView::PlayOpenAnim() { return CommonUtil::OpenAnimation(&main_rect().rect()); }
engine::Task Orvane_UIQuitView::PlayCloseAnim() { return CommonUtil::CloseAnimation(&main_rect().rect()); }
