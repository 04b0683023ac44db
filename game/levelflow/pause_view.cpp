/*
 * Runs the pause pop-up, which holds the level still while it is open. The continue button closes
 * it; the home button leads on to the quit view, where the loss of a life is put to the player.
 * Each view keeps a hold on the level of its own, and GoHome adds one for the time between them.
 */
#include "game/levelflow/pause_view.h"

#include "game/core/prop_config.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/levelflow/difficulty_look.h"
#include "game/match/game_mgr.h"
#include "game/match/pause_hold.h"

namespace {

// Leaving costs something: another pop-up takes over, and the level must not go on in between.
engine::Task GoHome() {
  // The view's own hold ends in its OnClose, before the quit view has taken one in OnShow. These
  // three bridge that gap and go when the coroutine ends.
  InputLock lock;
  PauseHold pause;
  KeptBackground background;
  UIMgr::GetInstance().CloseViewImmediately(dz_Pause);
  co_await CommonUtil::WaitViewClosed(dz_Pause);
  // One life is the list that the quit view's controller reads as argument 0 and shows as lost.
  UIMgr::GetInstance().OpenView(dz_QuitLevel, {Value::Of(std::vector<Orvane_PropConfig>{{fr_Life, 1}})});
}

}  // namespace

void Orvane_UIPauseView::OnInit() {
  PopupView::OnInit();
  CloseOnTap(main_rect_func_rect_continue_btn(), dz_Pause);
  OnTap(main_rect_func_rect_home_btn(), [] { RunTask(GoHome()); });
  switches_.Init({main_rect_sound_rect_sound_btn(), main_rect_sound_rect_sound_btn_sound_go(),
                  main_rect_sound_rect_sound_btn_sound_mute_go()},
                 {main_rect_sound_rect_music_btn(), main_rect_sound_rect_music_btn_music_go(),
                  main_rect_sound_rect_music_btn_music_mute_go()},
                 {main_rect_sound_rect_shake_btn(), main_rect_sound_rect_shake_btn_shake_go(),
                  main_rect_sound_rect_shake_btn_shake_disable_go()});
}

void Orvane_UIPauseView::OnShow() {
  // The hold lasts until OnClose resets it.
  pause_.emplace();
  ShowDifficulty(Orvane_GameMgr::GetInstance().Difficulty, main_rect_bg_img(), main_rect_tittle_img(),
                 main_rect_tittle_img_tittle_txt());
  switches_.Refresh();
}
