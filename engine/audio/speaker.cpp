/*
 * Plays clips through OpenAL voices, on a device or on a loopback that renders on request. Start
 * gives a short clip one shared buffer and a long one a Stream that refills a queue of pieces. Cut
 * and Finish do not free a voice but put it among the leaving ones; Tend, called once a frame,
 * feeds the streams and takes voices back for reuse. After Cut or Finish a caller must forget the
 * voice, since the next Start may hand it to another sound.
 */
#include "engine/audio/speaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <cmath>

#include "engine/audio/clip.h"
#include "engine/data/complain.h"

namespace engine {
namespace {

// ALSA prints a dozen lines about a missing sound card; the player hears of it once, from us.
class QuietErrors {
 public:
  // Standard error is redirected for the whole process while this object lives, so keep its scope
  // short. The copy must be taken first, or there would be nothing to restore.
  QuietErrors() : kept_(dup(STDERR_FILENO)) {
    int nowhere = open("/dev/null", O_WRONLY | O_CLOEXEC);
    dup2(nowhere, STDERR_FILENO);
    close(nowhere);
  }
  ~QuietErrors() {
    dup2(kept_, STDERR_FILENO);
    close(kept_);
  }

 private:
  int kept_;
};

template <class T>
T Extension(ALCdevice* device, const char* name) {
  // The result is null when the library does not have the function.
  return reinterpret_cast<T>(alcGetProcAddress(device, name));
}

void Fill(unsigned buffer, const std::vector<int16_t>& samples, int rate) {
  // OpenAL wants the size in bytes and copies the samples, so the vector may die afterwards.
  alBufferData(buffer, AL_FORMAT_STEREO16, samples.data(), ALsizei(samples.size() * sizeof samples[0]), rate);
}

}  // namespace

struct Speaker::Stream {
  static constexpr double kLongClip = 10;  // seconds; shorter ones are kept whole
  static constexpr int kPieces = 4;        // of half a second each: so long may a frame take at most

  AudioReader reader;
  int rate;
  bool loop;
  unsigned buffers[kPieces];

  Stream(const AudioClip& clip, double from, bool loop) : reader(clip, from), rate(clip.Rate()), loop(loop) {
    alGenBuffers(kPieces, buffers);
  }
  ~Stream() { alDeleteBuffers(kPieces, buffers); }
  // A copy would delete the same buffers a second time.
  Stream(const Stream&) = delete;

  void Queue(Voice voice, unsigned buffer) {
    std::vector<int16_t> samples = reader.Read(size_t(rate / 2), loop);
    // At the end of the clip the buffer stays out of the queue, which so runs dry and lets the
    // voice stop.
    if (samples.empty()) return;
    Fill(buffer, samples, rate);
    alSourceQueueBuffers(voice, 1, &buffer);
  }
  void Go(Voice voice) {
    ALint played = 0, queued = 0, state = 0;
    alGetSourcei(voice, AL_BUFFERS_PROCESSED, &played);
    // Each piece that was played is refilled and goes to the back of the queue, which keeps the
    // order of the clip.
    for (unsigned buffer; played > 0; played--) {
      alSourceUnqueueBuffers(voice, 1, &buffer);
      Queue(voice, buffer);
    }
    alGetSourcei(voice, AL_BUFFERS_QUEUED, &queued);
    alGetSourcei(voice, AL_SOURCE_STATE, &state);
    // A voice also stops when its clip is over, but then nothing is queued and it is left alone.
    if (state == AL_STOPPED && queued > 0) alSourcePlay(voice);  // a frame took longer than all pieces
  }
};

Speaker::Speaker(ALCdevice* device, ALCcontext* context) : device_(device), context_(context) {}

std::unique_ptr<Speaker> Speaker::Open(ALCdevice* device, std::vector<int> wishes) {
  // The limiter is the soft knee on the sum: many sounds at once do not crackle.
  for (int wish : {ALC_FREQUENCY, kRate, ALC_HRTF_SOFT, ALC_FALSE, ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0}) {
    wishes.push_back(wish);
  }
  ALCcontext* context = device ? alcCreateContext(device, wishes.data()) : nullptr;
  if (!context) {
    // Until a Speaker exists nobody else owns the device, so it is closed here.
    if (device) alcCloseDevice(device);
    return nullptr;
  }
  alcMakeContextCurrent(context);
  return std::unique_ptr<Speaker>(new Speaker(device, context));
}

std::unique_ptr<Speaker> Speaker::OpenDevice() {
  // Lives until Open has returned, so a complaint by the caller about a missing device is printed
  // again.
  QuietErrors quiet;
  return Open(alcOpenDevice(nullptr), {});
}

std::unique_ptr<Speaker> Speaker::OpenLoopback() {
  auto open = Extension<LPALCLOOPBACKOPENDEVICESOFT>(nullptr, "alcLoopbackOpenDeviceSOFT");
  return Open(open ? open(nullptr) : nullptr,
              {ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT, ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT});
}

Speaker::~Speaker() {
  alcMakeContextCurrent(nullptr);
  alcDestroyContext(context_);  // and its voices
  alcCloseDevice(device_);      // and its buffers
}

unsigned Speaker::Buffer(const AudioClip& clip) {
  auto [place, is_new] = buffers_.try_emplace(&clip, 0);
  if (!is_new) return place->second;
  // Length is frames divided by rate, so the product is the number of frames again but for
  // rounding errors; plain truncation could drop the last one.
  std::vector<int16_t> samples = AudioReader(clip, 0).Read(size_t(std::lround(clip.Length() * clip.Rate())), false);
  if (samples.empty()) {
    Complain("sound " + clip.Name() + " cannot be read");
    // The entry stays at 0, so later calls return 0 at once without another complaint.
    return 0;
  }
  alGenBuffers(1, &place->second);
  Fill(place->second, samples, clip.Rate());
  return place->second;
}

Speaker::Voice Speaker::TakeVoice() {
  Voice voice = 0;
  if (free_.empty()) {
    // Clears errors of earlier calls, so that the check below sees only that of alGenSources.
    alGetError();
    alGenSources(1, &voice);
    if (alGetError() != AL_NO_ERROR) return 0;
    alSourcei(voice, AL_DIRECT_CHANNELS_SOFT, AL_TRUE);  // left stays left
  } else {
    voice = free_.back();
    free_.pop_back();
  }
  return voice;
}

Speaker::Voice Speaker::Start(const AudioClip& clip, double from, const Sound& sound) {
  bool is_long = clip.Length() > Stream::kLongClip;
  // The buffer comes before the voice: an unreadable clip then returns without having taken a
  // voice that nobody would give back.
  unsigned buffer = is_long ? 0 : Buffer(clip);
  if (!is_long && !buffer) return 0;
  Voice voice = TakeVoice();
  if (!voice) return 0;
  if (is_long) {
    Stream& stream = streams_.try_emplace(voice, clip, from, sound.loop).first->second;
    for (unsigned piece : stream.buffers) stream.Queue(voice, piece);
  } else {
    alSourcei(voice, AL_BUFFER, ALint(buffer));
    alSourcei(voice, AL_SAMPLE_OFFSET, ALint(from * clip.Rate()));
  }
  // In the middle of a clip the wave is rarely at zero, so the voice begins mute, and the Set of
  // the next frame raises it to its volume.
  Set(voice, from > 0 ? Sound{0, sound.pitch, sound.loop} : sound);
  alSourcePlay(voice);
  return voice;
}

void Speaker::Set(Voice voice, const Sound& sound) {
  auto stream = streams_.find(voice);
  // The reader does the looping of a stream, and a change reaches only pieces read from now on.
  // AL_LOOPING would repeat the queue itself, and its pieces would never count as played.
  if (stream != streams_.end()) stream->second.loop = sound.loop;
  alSourcef(voice, AL_GAIN, sound.volume);
  alSourcef(voice, AL_PITCH, sound.pitch);
  alSourcei(voice, AL_LOOPING, sound.loop && stream == streams_.end());
}

void Speaker::Cut(Voice voice) {
  constexpr int kFramesToFade = 4;  // a device mixes ahead, in pieces of about 20 ms
  if (!voice) return;
  alSourcef(voice, AL_GAIN, 0);
  leaving_.push_back({voice, kFramesToFade});
}

void Speaker::Finish(Voice voice) {
  if (!voice) return;
  alSourcei(voice, AL_LOOPING, AL_FALSE);
  leaving_.push_back({voice, -1});
}

void Speaker::Tend() {
  // Streams come first: a finished voice that ran dry with samples left to read is started again
  // before the check below could take it for stopped.
  for (auto& [voice, stream] : streams_) stream.Go(voice);
  std::erase_if(leaving_, [this](Leaving& leaving) {
    ALint state = AL_STOPPED;
    alGetSourcei(leaving.voice, AL_SOURCE_STATE, &state);
    // A voice that was cut is freed by the fourth Tend after it (4, 3, 2, 1, 0), or sooner if it
    // has stopped. One at -1 is never counted down and waits for its own end.
    if (state != AL_STOPPED && (leaving.frames < 0 || --leaving.frames > 0)) return false;
    alSourceStop(leaving.voice);
    // Detaches the buffers, which OpenAL does not delete while a source uses them; so this
    // precedes the erasing of the stream. It also leaves the voice fit for either kind of clip.
    alSourcei(leaving.voice, AL_BUFFER, 0);
    streams_.erase(leaving.voice);
    free_.push_back(leaving.voice);
    return true;
  });
}

void Speaker::SetSuspended(bool suspended) {
  auto change = Extension<LPALCDEVICEPAUSESOFT>(device_, suspended ? "alcDevicePauseSOFT" : "alcDeviceResumeSOFT");
  if (change) change(device_);
}

std::span<const int16_t> Speaker::Mix(size_t count) {
  static const auto render = Extension<LPALCRENDERSAMPLESSOFT>(device_, "alcRenderSamplesSOFT");
  // Two numbers for each sample, left and right: 800 samples fill 1600. The span returned points
  // into mixed_ and holds until the next Mix.
  mixed_.resize(count * 2);
  render(device_, mixed_.data(), ALCsizei(count));
  return mixed_;
}

}  // namespace engine
