/*
 * Flips the stored switches on a tap and shows the state of each. Sound and music are shown as
 * SoundMgr reports them, vibration as it is stored, so a tap must tell SoundMgr before Refresh().
 */
#include "game/account/switches.h"

#include "game/core/prefs_store.h"
#include "game/core/sound_mgr.h"
#include "game/core/view_flow.h"
#include "game/platform/platform_mgr.h"

namespace {

// What is stored says what is off. Gives the new value.
bool Toggle(PrefKey key) {
  // 0 becomes 1 and returns true, meaning off; any other value becomes 0.
  int value = PrefsStore::GetInt(key) == 0;
  PrefsStore::SetInt(key, value);
  return value;
}

void Show(const SoundSwitches::Switch& one, bool off) {
  one.on->SetActive(!off);
  one.off->SetActive(off);
}

}  // namespace

void SoundSwitches::Init(const Switch& sound, const Switch& music, const Switch& vibration) {
  sound_ = sound;
  music_ = music;
  vibration_ = vibration;
  vibration.button->SetActive(PlatformMgr::VibrationSupported);
  OnTap(sound.button, [this] {
    // The first argument picks the channel: false for sound, true for music.
    SoundMgr::GetInstance().SetMute(false, Toggle(cv_Z4K9MuteSound));
    Refresh();
  });
  OnTap(music.button, [this] {
    SoundMgr::GetInstance().SetMute(true, Toggle(cv_Z4K9MuteMusic));
    Refresh();
  });
  OnTap(vibration.button, [this] {
    // Turned round, because the stored value says disabled and the report says enabled.
    bool on = !Toggle(cv_Z4K9DisableShake);
    Refresh();
    PlatformMgr::SetTa([on](PlatformMgr::Props& values) { values["is_shake"] = on; });
  });
}

void SoundSwitches::Refresh() const {
  Show(sound_, SoundMgr::GetInstance().IsSoundMuted());
  Show(music_, SoundMgr::GetInstance().IsMusicMuted());
  Show(vibration_, PrefsStore::GetInt(cv_Z4K9DisableShake) != 0);
}
