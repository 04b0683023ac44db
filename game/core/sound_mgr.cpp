/*
 * Plays clips through a growing list of reusable players, each an audio source on its own scene
 * object under one root. PlayClip settles conflicts first: a new loop stops the old one, and an
 * effect that repeats too soon is dropped. Then it takes the first free player or makes one.
 * OnTick counts the time of what plays, and a one-shot frees its player when its length has
 * passed; a loop goes on until it is stopped or faded out. Lookups compare clips, so two names for
 * one clip find the same player.
 */
#include "game/core/sound_mgr.h"

#include <algorithm>

#include "engine/data/clock.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"

namespace {

constexpr double kFadeSeconds = 0.5;

engine::AudioSource& MakeSource(engine::Object& root) {
  engine::Object& object = engine::Object::Create("sound_obj", &root);
  object.SetActive(false);
  return object.Add<engine::AudioSource>();
}

// A name that is not there stays null on the way through, and PlayClip is where it gets reported.
const engine::AudioClip* FindClip(const std::string* name) { return name ? engine::AudioClip::Find(*name) : nullptr; }
const engine::AudioClip* FindClip(Orvane_AudioName sound) {
  return FindClip(Orvane_ResMgr::GetInstance().GetAudio(sound));
}

}  // namespace

// --- One player ------------------------------------------------------------------------------------------------------

SoundObject::SoundObject(engine::Object& root) : Source(MakeSource(root)) {}

void SoundObject::Play(const engine::AudioClip* clip, bool loop, float restart_interval) {
  if (IsPlaying) return GameLog::LogError("SoundObject.Play failed, soundObject is playing");
  if (!clip) return GameLog::LogError("SoundObeject.Play failed, clip is null");
  IsLoop = loop;
  // Must come before SetMuted, which ignores a player that is not playing; the source would
  // otherwise keep the mute state of its last clip.
  IsPlaying = true;
  Source.GetObject().SetActive(true);
  Source.SetClip(clip);
  Source.SetLoop(loop);
  SetMuted(loop ? SoundMgr::GetInstance().IsMusicMuted() : SoundMgr::GetInstance().IsSoundMuted());
  Source.Play();
  Length = clip->Length();
  Elapsed = 0;
  RestartInterval = restart_interval;
}

void SoundObject::Stop() {
  Source.Stop();
  Release();
}

// The common end of a stopped and a finished clip. MaxVolume and RestartInterval stay as they
// were, since the next PlayClip sets both.
void SoundObject::Release() {
  FadeTween.Kill();  // else it would go on with whatever plays here next
  IsLoop = IsPlaying = IsPaused = IsFadingOut = false;
  Length = Elapsed = 0;
  Source.SetClip(nullptr);
  Source.GetObject().SetActive(false);
}

void SoundObject::FadeIn() { Fade(0, 1); }

// Fade clears IsFadingOut and replaces the tween, so the flag and the completion callback can only
// be set after it.
void SoundObject::FadeOut() {
  Fade(1, 0);
  IsFadingOut = true;
  FadeTween.OnComplete([this] { Stop(); });
}

void SoundObject::Fade(float from, float to) {
  FadeTween.Kill();
  IsFadingOut = false;
  SetVolume(from);
  // SetVolume caps each step at MaxVolume. With MaxVolume 0.4 a fade in reaches 0.4 after 0.2
  // seconds and stays there; a fade out holds 0.4 for 0.3 seconds and then falls.
  FadeTween = engine::FromTo(from, to, kFadeSeconds, [this](float volume) { SetVolume(volume); });
  FadeTween.SetEase(engine::Ease::kLinear).SetTarget(&Source);
}

void SoundObject::SetPaused(bool paused) {
  if (IsPaused == paused) return;
  IsPaused = paused;
  paused ? Source.Pause() : Source.Play();
}

void SoundObject::SetMuted(bool muted) {
  if (IsPlaying) Source.SetMute(muted);
}

void SoundObject::SetVolume(float volume) { Source.SetVolume(std::clamp(volume, 0.f, MaxVolume)); }

void SoundObject::Tick() {
  if (IsLoop || IsPaused) return;
  // Tested before the time is added, so the player is freed one tick after the length is reached:
  // a clip of 1 second with ticks of 0.4 goes 0.4, 0.8, 1.2 and is released on the fourth.
  if (Length <= Elapsed) return Release();
  Elapsed += engine::TheClock().Delta();
}

// --- All of them -----------------------------------------------------------------------------------------------------

SoundMgr::SoundMgr() : root_(&engine::Object::Create("sound_manager")) {
  root_->SurviveLoads();
  Init();
}

void SoundMgr::PlayAudio(Orvane_AudioName sound, bool loop, float interval, float volume, bool fade_in) {
  PlayClip(FindClip(sound), std::string(NameOf(sound)), loop, interval, volume, fade_in);
}

void SoundMgr::PlayAudioByName(const std::string& name, bool loop, float interval, float volume, bool fade_in) {
  // An empty name is passed over in silence, while an unknown one is logged by PlayClip.
  if (name.empty()) return;
  PlayClip(FindClip(Orvane_ResMgr::GetInstance().GetAudioByName(name)), name, loop, interval, volume, fade_in);
}

void SoundMgr::PlayClip(const engine::AudioClip* clip, const std::string& name, bool loop, float interval, float volume,
                        bool fade_in) {
  if (!clip) return GameLog::LogErrorFormat("SoundMgr.PlayMusic failed, invalid resName {0}", name);
  for (const auto& object : Objects) {
    if (!object->IsPlaying) continue;
    // Holds for the same clip too: asking again for the current music starts it from the
    // beginning.
    if (loop && object->IsLoop) object->Stop();
    // The interval is the one the running player was started with, not the one now asked for. With
    // 0.01 a second request in the same frame finds Elapsed at 0 and is dropped; after a tick of
    // 0.016 it gets a player of its own and overlaps.
    bool is_new = object->RestartInterval < 0 || object->Elapsed < object->RestartInterval;
    if (!loop && object->GetClip() == clip && is_new) return;
  }
  auto free = std::find_if(Objects.begin(), Objects.end(), [](const auto& object) { return !object->IsPlaying; });
  // Players are held by pointer because fade callbacks keep their address, which must survive
  // growth of the list.
  if (free == Objects.end()) free = Objects.insert(free, std::make_unique<SoundObject>(*root_));
  SoundObject& object = **free;
  // The limit goes first, as SetVolume clamps to it and the last user may have left a lower one.
  object.MaxVolume = std::clamp(volume, 0.f, 1.f);
  object.SetVolume(volume);
  object.Play(clip, loop, interval);
  if (fade_in) object.FadeIn();
}

void SoundMgr::StopSound(Orvane_AudioName sound) {
  if (SoundObject* object = FindPlaying(sound)) object->Stop();
}

void SoundMgr::FadeOutSound(Orvane_AudioName sound) {
  if (SoundObject* object = FindPlaying(sound)) object->FadeOut();
}

void SoundMgr::PauseSound(Orvane_AudioName sound, bool paused) {
  if (SoundObject* object = FindPlaying(sound)) object->SetPaused(paused);
}

void SoundMgr::PauseMusic(bool paused) {
  if (SoundObject* object = FindMusic()) object->SetPaused(paused);
}

std::string SoundMgr::GetCurrentMusic() const {
  const SoundObject* music = FindMusic();
  return music && !music->IsFadingOut ? music->GetClip()->Name() : "";
}

SoundObject* SoundMgr::FindPlaying(Orvane_AudioName sound) const {
  // An unknown sound gives null, which matches nothing: a playing object has a clip, since Play
  // refuses null and Release clears both.
  const engine::AudioClip* clip = FindClip(sound);
  auto found = std::find_if(Objects.rbegin(), Objects.rend(),
                            [clip](const auto& object) { return object->IsPlaying && object->GetClip() == clip; });
  return found == Objects.rend() ? nullptr : found->get();
}

SoundObject* SoundMgr::FindMusic() const {
  auto found = std::find_if(Objects.rbegin(), Objects.rend(),
                            [](const auto& object) { return object->IsPlaying && object->IsLoop; });
  return found == Objects.rend() ? nullptr : found->get();
}

void SoundMgr::SetMute(bool music, bool muted) {
  for (const auto& object : Objects) {
    // Free players count as effects here, but SetMuted leaves them alone. The stored switch is not
    // written.
    if (object->IsLoop == music) object->SetMuted(muted);
  }
}

bool SoundMgr::IsSoundMuted() const { return PrefsStore::GetBool(cv_Z4K9MuteSound); }
bool SoundMgr::IsMusicMuted() const { return PrefsStore::GetBool(cv_Z4K9MuteMusic); }

void SoundMgr::OnTick() {
  for (auto object = Objects.rbegin(); object != Objects.rend(); ++object) {
    if ((*object)->IsPlaying) (*object)->Tick();
  }
}
