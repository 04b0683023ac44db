/*
 * Keeps a list of the sources that play and moves them on by game time, whether or not there is a
 * speaker. Play enters a source in the list; Step, at the end of the frame, gives it a voice or
 * updates the one it has, mixes if the output is the loopback, and only then advances positions.
 * Everything shares one state, where a null speaker means silence. A source is listed exactly
 * while it is playing.
 */
#include "engine/audio/audio.h"

#include <sndfile.h>

#include <algorithm>
#include <cmath>

#include "engine/audio/speaker.h"
#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/random.h"

namespace engine {
namespace {

// Never destroyed: sources of singletons may stop after main has ended.
struct State {
  std::unique_ptr<Speaker> speaker;  // null in silence
  bool loopback = false;
  std::vector<AudioSource*> playing;  // in the order in which they began
  double unmixed = 0;                 // samples that the loopback owes: frames need not be whole samples long
  SNDFILE* recording = nullptr;
  bool keeps_log = false;
  std::vector<audio::Started> log;
};
State& state = *new State;

}  // namespace

namespace audio {

void Open(Output output) {
  Close();
  state.loopback = output == Output::kLoopback;
  if (output == Output::kDevice) state.speaker = Speaker::OpenDevice();
  if (output == Output::kLoopback) state.speaker = Speaker::OpenLoopback();
  if (!state.speaker && output != Output::kSilent) Complain("no sound device: the game plays on in silence");
}

void Close() {
  Record("");
  // Voice numbers mean something only to the speaker that dies below. The sources stay listed, so
  // the first Step with a new speaker starts them again where they are by then.
  for (AudioSource* source : state.playing) source->voice_ = 0;
  state.speaker.reset();
}

void Step(double seconds) {
  if (state.speaker) {
    state.speaker->Tend();
    for (AudioSource* source : state.playing) source->BeHeard();
    if (state.loopback) {
      state.unmixed += seconds * Speaker::kRate;
      // A frame of 1/144 s owes 333.33 samples: 333 are mixed and 0.33 is carried over, so the
      // third such frame gets 334. The small addend keeps a sum like 0.9999999 from coming a
      // sample late.
      double count = std::floor(state.unmixed + 1e-6);
      state.unmixed -= count;
      std::span<const int16_t> heard = state.speaker->Mix(static_cast<size_t>(count));
      if (state.recording) sf_write_short(state.recording, heard.data(), sf_count_t(heard.size()));
    }
  }
  // Positions move after the mixing, so a source that began in this frame is heard from its first
  // sample.
  std::erase_if(state.playing, [seconds](AudioSource* source) { return !source->Advance(seconds); });
}

void SetSuspended(bool suspended) {
  if (state.speaker && !state.loopback) state.speaker->SetSuspended(suspended);
}

bool Record(const std::string& file) {
  if (state.recording) sf_close(state.recording);
  state.recording = nullptr;
  if (file.empty()) return true;
  if (!state.speaker || !state.loopback) return false;
  SF_INFO info = {.samplerate = Speaker::kRate, .channels = 2, .format = SF_FORMAT_WAV | SF_FORMAT_PCM_16};
  state.recording = sf_open(file.c_str(), SFM_WRITE, &info);
  return state.recording != nullptr;
}

void KeepLog() { state.keeps_log = true; }
const std::vector<Started>& Log() { return state.log; }

}  // namespace audio

void AudioSource::SetClip(const AudioClip* clip) {
  Stop();
  clip_ = clip;
}

void AudioSource::SetVolume(float volume) { volume_ = std::clamp(volume, 0.f, 1.f); }

void AudioSource::Play() {
  if (!clip_) return;
  // Going on after a pause keeps position and pitch and is not logged. A source that already plays
  // is stopped first, so it is never listed twice.
  if (state_ != State::kPaused) {
    Stop();
    varied_ = 1 + clip_->Vary() * LooksRandom().Float(-1, 1);
    if (state.keeps_log) state.log.push_back({clip_->Name(), TheClock().Now(), mute_});
  }
  state_ = State::kPlaying;
  state.playing.push_back(this);
}

void AudioSource::Pause() {
  if (Playing()) FallSilent(State::kPaused);
}

void AudioSource::Stop() {
  if (Playing()) FallSilent(State::kStopped);
  state_ = State::kStopped;
  position_ = 0;
}

void AudioSource::FallSilent(State to) {
  if (state.speaker) state.speaker->Cut(voice_);
  voice_ = 0;
  std::erase(state.playing, this);
  state_ = to;
}

void AudioSource::BeHeard() {
  Speaker::Sound sound{mute_ ? 0 : volume_, varied_, loop_};
  if (voice_) {
    state.speaker->Set(voice_, sound);
  } else {
    // Start returns 0 when it has no voice to give; the next Step then tries again, from the
    // position reached by then.
    voice_ = state.speaker->Start(*clip_, position_, sound);
  }
}

bool AudioSource::Advance(double seconds) {
  constexpr double kRounding = 1e-5;  // half a sample
  position_ += seconds;
  if (position_ < clip_->Length() - kRounding) return true;
  if (loop_) {
    position_ = std::fmod(position_, clip_->Length());
    return true;
  }
  // Finish and not Cut: with varied_ at 0.9 a clip of 2 s sounds for about 2.2 s, and the rest may
  // still be heard.
  if (state.speaker) state.speaker->Finish(voice_);
  voice_ = 0;
  state_ = State::kStopped;
  position_ = 0;
  return false;
}

}  // namespace engine
