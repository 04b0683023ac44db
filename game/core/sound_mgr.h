// The game's music and sound effects. Everybody who makes a sound asks SoundMgr; it keeps as many players as ever
// sounded at once, and obeys the two mute switches of the player.
//
// Whatever loops is music, and there is one music at a time: the newest. An effect that began less than `interval`
// seconds ago is not started again; with a negative interval not before it has ended.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/audio/audio.h"
#include "engine/motion/tween.h"
#include "game/core/tick.h"
#include "game/ids/sounds.h"

// A player: free, or taken by one clip.
class SoundObject {
 public:
  explicit SoundObject(engine::Object& root);
  ~SoundObject() { FadeTween.Kill(); }

  void Play(const engine::AudioClip* clip, bool loop, float restart_interval);
  void Stop();
  void FadeIn();
  void FadeOut();  // and stops
  void SetPaused(bool paused);
  void SetMuted(bool muted);
  void SetVolume(float volume);  // never above MaxVolume
  void Tick();
  const engine::AudioClip* GetClip() const { return Source.Clip(); }

  engine::AudioSource& Source;
  bool IsPlaying = false, IsLoop = false, IsPaused = false, IsFadingOut = false;
  float MaxVolume = 1;
  double Length = 0, Elapsed = 0;  // seconds
  float RestartInterval = 0;

 private:
  void Fade(float from, float to);
  void Release();

  engine::Tween FadeTween;
};

class SoundMgr final : public UpdatableSingleton<SoundMgr> {
 public:
  SoundMgr();
  ~SoundMgr() override { root_->Destroy(); }

  void PlayMusic(Orvane_AudioName sound) { PlayAudio(sound, true, -1, 1, false); }
  void PlayMusicFadeIn(Orvane_AudioName sound) { PlayAudio(sound, true, -1, 1, true); }
  void PlayMusicByName(const std::string& name) { PlayAudioByName(name, true, -1, 1, false); }
  void PlaySound(Orvane_AudioName sound, float interval = 0.01f, float volume = 1) {
    PlayAudio(sound, false, interval, volume, false);
  }
  void PlaySoundByName(const std::string& name, float interval = 0.01f, float volume = 1) {
    PlayAudioByName(name, false, interval, volume, false);
  }
  void PlayAudio(Orvane_AudioName sound, bool loop, float interval, float volume, bool fade_in);
  void PlayAudioByName(const std::string& name, bool loop, float interval, float volume, bool fade_in);

  // These do nothing for a sound that does not play.
  void StopSound(Orvane_AudioName sound);
  void FadeOutSound(Orvane_AudioName sound);
  void PauseSound(Orvane_AudioName sound, bool paused);
  void PauseMusic(bool paused);

  std::string GetCurrentMusic() const;  // the clip's name; "" when there is none, or when it is fading out
  SoundObject* FindPlaying(Orvane_AudioName sound) const;
  SoundObject* FindMusic() const;

  void SetMute(bool music, bool muted);  // of everything that plays; what begins later looks at the stored switch
  bool IsSoundMuted() const;
  bool IsMusicMuted() const;

  std::vector<std::unique_ptr<SoundObject>> Objects;  // never fewer

 private:
  void OnTick() override;
  void PlayClip(const engine::AudioClip* clip, const std::string& name, bool loop, float interval, float volume,
                bool fade_in);

  engine::Ref<engine::Object> root_;
};
