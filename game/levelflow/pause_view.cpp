#include "game/levelflow/pause_view.h"

#include "game/core/prefs_store.h"
#include "game/core/prop_config.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/levelflow/difficulty_look.h"
#include "game/match/pause_hold.h"
#include "game/platform/platform_mgr.h"

namespace {

// Stored switches say what is off. Gives the new value.
int Toggle(PrefKey key) {
  int value = PrefsStore::GetInt(key) == 0;
  PrefsStore::SetInt(key, value);
  return value;
}

// Leaving costs something: another pop-up takes over, and the level must not go on in between.
engine::Task GoHome() {
  InputLock lock;
  PauseHold pause;
  KeptBackground background;
  UIMgr::GetInstance().CloseViewImmediately(dz_Pause);
  co_await CommonUtil::WaitViewClosed(dz_Pause);
  UIMgr::GetInstance().OpenView(dz_QuitLevel, {Value::Of(std::vector<Orvane_PropConfig>{{fr_Life, 1}})});
}

}  // namespace

void Orvane_UIPauseView::OnInit() {
  PopupView::OnInit();
  main_rect_sound_rect_shake_btn()->SetActive(PlatformMgr::VibrationSupported);
  main_rect_func_rect_continue_btn().button().OnClick = ClickAndClose;
  main_rect_func_rect_home_btn().button().OnClick = [this] { OnHomeClick(); };
  main_rect_sound_rect_sound_btn().button().OnClick = [this] { OnSoundClick(); };
  main_rect_sound_rect_music_btn().button().OnClick = [this] { OnMusicClick(); };
  main_rect_sound_rect_shake_btn().button().OnClick = [this] { OnShakeClick(); };
}

void Orvane_UIPauseView::OnShow() {
  pause_.emplace();
  ShowDifficulty(Orvane_GameMgr::GetInstance().Difficulty, main_rect_bg_img(), main_rect_tittle_img(),
                 main_rect_tittle_img_tittle_txt());
  RefreshSoundIcon();
  RefreshMusicIcon();
  RefreshShakeIcon();
}

void Orvane_UIPauseView::RefreshSoundIcon() {
  bool muted = SoundMgr::GetInstance().IsSoundMuted();
  main_rect_sound_rect_sound_btn_sound_go()->SetActive(!muted);
  main_rect_sound_rect_sound_btn_sound_mute_go()->SetActive(muted);
}

void Orvane_UIPauseView::RefreshMusicIcon() {
  bool muted = SoundMgr::GetInstance().IsMusicMuted();
  main_rect_sound_rect_music_btn_music_go()->SetActive(!muted);
  main_rect_sound_rect_music_btn_music_mute_go()->SetActive(muted);
}

void Orvane_UIPauseView::RefreshShakeIcon() {
  bool off = PrefsStore::GetInt(cv_Z4K9DisableShake) > 0;
  main_rect_sound_rect_shake_btn_shake_go()->SetActive(!off);
  main_rect_sound_rect_shake_btn_shake_disable_go()->SetActive(off);
}

void Orvane_UIPauseView::OnSoundClick() {
  CommonUtil::PlayClickSound();
  SoundMgr::GetInstance().SetMute(false, Toggle(cv_Z4K9MuteSound));
  RefreshSoundIcon();
}

void Orvane_UIPauseView::OnMusicClick() {
  CommonUtil::PlayClickSound();
  SoundMgr::GetInstance().SetMute(true, Toggle(cv_Z4K9MuteMusic));
  RefreshMusicIcon();
}

void Orvane_UIPauseView::OnShakeClick() {
  CommonUtil::PlayClickSound();
  bool on = !Toggle(cv_Z4K9DisableShake);
  RefreshShakeIcon();
  PlatformMgr::SetTa([on](PlatformMgr::Props& values) { values["is_shake"] = on; });
}

void Orvane_UIPauseView::OnHomeClick() {
  CommonUtil::PlayClickSound();
  RunTask(GoHome());
}
