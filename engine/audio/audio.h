// Sound: sources that play clips, and the output that they are heard from.
//
// Sources run by game time, whether or not anything can be heard: a clip of 2 s is over after 2 s of frames, on a loud
// device, in a recording and on a machine without sound. What is set in a frame is heard from its end on, without
// clicks. Main thread only.
#pragma once

#include <string>
#include <vector>

#include "engine/audio/clip.h"
#include "engine/scene/object.h"

namespace engine {

namespace audio {

enum class Output {
  kDevice,    // the machine's speakers; silence, and one complaint, when it has none
  kLoopback,  // mixes exactly what each frame sounds like, as fast as the machine can: for Record
  kSilent,
};
void Open(Output output);  // until then it is silent. What plays goes on playing
void Close();              // before the program ends

void Step(double seconds);          // once a frame, at its end
void SetSuspended(bool suspended);  // stops the speakers at once, while the game stands in the background

// Writes what is heard from now on into a WAV file, until it is called with "". False when it cannot.
bool Record(const std::string& file);

// What was started, for tests and scripts; empty until KeepLog is called.
struct Started {
  std::string name;
  double time;  // game time in seconds
  bool muted;
};
void KeepLog();
const std::vector<Started>& Log();

}  // namespace audio

// Plays one clip at a time. As part of an object it stops when that becomes inactive or dies.
class AudioSource final : public Component {
 public:
  ~AudioSource() override { Stop(); }

  void SetClip(const AudioClip* clip);  // stops what plays
  void SetClip(const std::string& name) { SetClip(AudioClip::Find(name)); }
  const AudioClip* Clip() const { return clip_; }
  double ClipLength() const { return clip_ ? clip_->Length() : 0; }  // seconds

  void Play();   // from the beginning, or on from where Pause left it; nothing without a clip
  void Pause();  // nothing unless it plays
  void Stop();
  bool Playing() const { return state_ == State::kPlaying; }
  double Position() const { return position_; }  // seconds into the clip

  void SetLoop(bool loop) { loop_ = loop; }
  void SetMute(bool mute) { mute_ = mute; }
  void SetVolume(float volume);  // 0 to 1
  bool Loop() const { return loop_; }
  bool Mute() const { return mute_; }
  float Volume() const { return volume_; }

 private:
  friend void audio::Step(double);
  friend void audio::Close();
  enum class State { kStopped, kPlaying, kPaused };

  void BecameInactive() override { Stop(); }
  void FallSilent(State state);
  void BeHeard();                // the speaker's voice does what this source says
  bool Advance(double seconds);  // false at the end of the clip

  const AudioClip* clip_ = nullptr;
  State state_ = State::kStopped;
  double position_ = 0;
  bool loop_ = false, mute_ = false;
  float volume_ = 1, varied_ = 1;
  unsigned voice_ = 0;
};

}  // namespace engine
