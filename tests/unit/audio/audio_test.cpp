/*
 * Runs audio sources against a game clock that the tests advance themselves, frame by frame, and
 * checks their state, the log and the sound that comes out. The fixture writes a two-second tone
 * into a temporary assets folder. A test opens an output, or none, and steps frames. Where sound
 * matters, it records the loopback output to a file and measures loudness and the jumps between
 * neighbouring samples. Recording has to end before the file is read back.
 */
#include "engine/audio/audio.h"

#include <gmock/gmock.h>
#include <sndfile.h>

#include <cmath>
#include <filesystem>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/scene/scene.h"
#include "tests/unit/folder.h"

namespace engine {
namespace {

namespace fs = std::filesystem;
constexpr double kFrame = 1 / 60.;
// Set while globals are initialised, so it holds before a test opens a device.
const int kNobodyHearsTests = setenv("ALSOFT_DRIVERS", "null", 1);  // a device that plays in real time into nothing

void Write(const std::string& file, int channels, int rate, double seconds, double hz, int format) {
  SF_INFO info = {.samplerate = rate, .channels = channels, .format = SF_FORMAT_WAV | format};
  SNDFILE* wav = sf_open(file.c_str(), SFM_WRITE, &info);
  std::vector<float> samples;
  for (int i = 0; i < int(seconds * rate); i++) {
    // Only the first channel carries the tone, with a peak of .5, which is 16384 in 16-bit
    // samples; other channels stay silent.
    for (int c = 0; c < channels; c++) samples.push_back(c == 0 ? .5f * float(std::sin(2 * M_PI * hz * i / rate)) : 0);
  }
  sf_write_float(wav, samples.data(), sf_count_t(samples.size()));
  sf_close(wav);
}

struct Heard {
  std::vector<int16_t> samples;  // left
  int Loudest(size_t from, size_t to) const {
    int loudest = 0;
    for (size_t i = from; i < std::min(to, samples.size()); i++) loudest = std::max(loudest, std::abs(samples[i]));
    return loudest;
  }
  // A click or a cut wave shows as a large jump between neighbours, which loudness alone would
  // miss.
  int HighestStep() const {
    int highest = 0;
    for (size_t i = 1; i < samples.size(); i++) highest = std::max(highest, std::abs(samples[i] - samples[i - 1]));
    return highest;
  }
};

class Audio : public testing::Test {
 protected:
  Audio() {
    fs::create_directories(root_ / "sounds");
    Write(root_ / "sounds" / "TONE.wav", 2, 48000, 2, 441, SF_FORMAT_PCM_16);
    paths::SetAssets(root_);
  }
  ~Audio() override { audio::Close(); }
  void Frames(int count) {
    for (int i = 0; i < count; i++) {
      // The clock moves first, so the audio step already sees the new time. One frame is 800
      // samples at 48000 Hz.
      TheClock().Advance(kFrame);
      audio::Step(kFrame);
    }
  }
  void Listen() { ASSERT_TRUE(audio::Record(root_ / "heard.wav")); }
  Heard StopListening() {
    // An empty name ends the recording; the file is read only after that.
    audio::Record("");
    SF_INFO info = {};
    SNDFILE* wav = sf_open((root_ / "heard.wav").c_str(), SFM_READ, &info);
    std::vector<int16_t> both(size_t(info.frames) * 2);
    sf_readf_short(wav, both.data(), info.frames);
    sf_close(wav);
    Heard heard;
    // Left and right alternate, so every second value is the left channel.
    for (size_t i = 0; i < both.size(); i += 2) heard.samples.push_back(both[i]);
    return heard;
  }
  // Must stand before root_, which is initialised from it. It is also destroyed after the
  // destructor body has closed the audio.
  const Folder folder_;
  const fs::path root_ = folder_.Path();
};

class EveryOutput : public Audio, public testing::WithParamInterface<audio::Output> {};
INSTANTIATE_TEST_SUITE_P(, EveryOutput,
                         testing::Values(audio::Output::kDevice, audio::Output::kLoopback, audio::Output::kSilent));

TEST_P(EveryOutput, ClipsRunByGameTime) {
  audio::Open(GetParam());
  AudioSource once, loop;
  once.SetClip("TONE");
  loop.SetClip("TONE");
  loop.SetLoop(true);
  EXPECT_DOUBLE_EQ(once.ClipLength(), 2);
  once.Play();
  loop.Play();
  Frames(60);
  once.Pause();
  EXPECT_FALSE(once.Playing());
  Frames(30);
  // 60 frames bring the clip to 1 s, and the 30 frames of pause add nothing. 59 more leave it one
  // frame short of its 2 s, and the next one ends it.
  EXPECT_NEAR(once.Position(), 1, 1e-6);
  once.Play();
  Frames(59);
  EXPECT_TRUE(once.Playing());
  Frames(1);
  EXPECT_FALSE(once.Playing());
  EXPECT_TRUE(loop.Playing());
  // The loop was never paused: 60 + 30 + 60 frames are 2.5 s, which is .5 s into its second round.
  EXPECT_NEAR(loop.Position(), .5, 1e-6);
}

TEST_F(Audio, FramesAreHeardToTheSampleAndWithoutClicks) {
  audio::Open(audio::Output::kLoopback);
  Listen();
  AudioSource source;
  source.SetClip("TONE");
  Frames(6);
  source.Play();
  Frames(6);
  source.SetMute(true);
  Frames(6);
  source.SetMute(false);
  Frames(6);
  source.Pause();
  Frames(6);
  source.Play();
  Frames(6);
  source.Stop();
  Frames(6);
  Heard heard = StopListening();
  ASSERT_EQ(heard.samples.size(), 42u * 800);
  for (size_t part = 0; part < 7; part++) {  // the first two frames of each part may fade
    // A part is 6 frames, or 4800 samples. Part 1 is measured from sample 6400 to 9600.
    int loudest = heard.Loudest((part * 6 + 2) * 800, (part + 1) * 6 * 800);
    // Even parts are silent (not begun, muted, paused, stopped), odd ones play.
    if (part % 2 == 0)
      EXPECT_LE(loudest, 2) << part;
    else
      EXPECT_NEAR(loudest, 16384, 200) << part;
  }
  EXPECT_GT(heard.Loudest(4800, 4880), 10000);  // from its first sample on; the limiter looks 1 ms ahead
  // The steepest step of the tone is 16384 * 2 * pi * 441 / 48000, about 945, so the limit leaves
  // little room for a click.
  EXPECT_LT(heard.HighestStep(), 1100);         // the tone itself has steps of 945
}

TEST_F(Audio, LongClipsLoopWithoutASeam) {
  // With whole waves the end joins the beginning smoothly, so a jump can only come from the
  // looping itself.
  Write(root_ / "long.wav", 2, 48000, 11, 441, SF_FORMAT_PCM_16);  // 4851 whole waves
  audio::Open(audio::Output::kLoopback);
  Listen();
  AudioSource source;
  source.SetClip(root_ / "long.wav");
  source.SetLoop(true);
  source.Play();
  // 24 s cover two full rounds of 11 s and 2 s of a third, so the seam is crossed twice.
  Frames(24 * 60);
  Heard heard = StopListening();
  EXPECT_LT(heard.HighestStep(), 1100);
  for (size_t second = 0; second < 24; second++) {
    EXPECT_NEAR(heard.Loudest(second * 48000, (second + 1) * 48000), 16384, 200) << second;
  }
}

TEST_F(Audio, ManySoundsAtOnceStayBelowTheLimit) {
  audio::Open(audio::Output::kLoopback);
  Listen();
  std::vector<AudioSource> crowd(300);  // more than there are voices
  for (AudioSource& source : crowd) {
    source.SetClip("TONE");
    source.Play();
  }
  Frames(30);
  // A 441 Hz tone at full 16-bit scale has steps of about 1890, which is well below this limit.
  EXPECT_LT(StopListening().HighestStep(), 4000);  // a wave that was cut off has steps of far more
}

TEST_F(Audio, StopsWithItsObject) {
  Object& object = Object::Create("bell");
  AudioSource& source = object.Add<AudioSource>();
  source.SetClip("TONE");
  source.Play();
  object.SetActive(false);
  EXPECT_FALSE(source.Playing());
  object.SetActive(true);
  source.Play();
  // The source is still playing when its object goes, so the next audio step must no longer reach
  // it.
  object.Destroy();
  scene::FreeDestroyed();
  Frames(1);  // touches nothing that is gone
}

TEST_F(Audio, LogTellsWhatBeganAndWhen) {
  audio::KeepLog();
  // The log may already hold entries from earlier tests, so the new ones are counted from here.
  size_t before = audio::Log().size();
  double now = TheClock().Now();
  AudioSource source;
  source.SetClip("TONE");
  source.Play();
  Frames(3);
  source.Pause();
  source.Play();  // goes on: no new start
  source.SetMute(true);
  source.Play();
  // The first Play and the muted one count; going on after Pause does not. The second start comes
  // 3 frames later, at 3 / 60 = .05 s.
  ASSERT_EQ(audio::Log().size(), before + 2);
  EXPECT_EQ(audio::Log()[before].name, "TONE");
  EXPECT_FALSE(audio::Log()[before].muted);
  EXPECT_NEAR(audio::Log()[before + 1].time, now + .05, 1e-9);
  EXPECT_TRUE(audio::Log()[before + 1].muted);
}

TEST_F(Audio, ReadsForeignFilesAndMissesOthersQuietly) {
  Write(root_ / "mono.wav", 1, 22050, 1, 441, SF_FORMAT_FLOAT);
  const AudioClip* clip = AudioClip::Find(root_ / "mono.wav");
  ASSERT_TRUE(clip);
  EXPECT_EQ(clip->Name(), "mono");
  std::vector<int16_t> samples = AudioReader(*clip, 0).Read(30000, false);
  // Fewer frames come back than the 30000 asked for, because the file ends at 22050. Its single
  // channel is returned as two.
  ASSERT_EQ(samples.size(), 2u * 22050);
  EXPECT_GT(*std::max_element(samples.begin(), samples.end()), 8000);

  AudioSource source;
  source.SetClip("NOT_THERE");
  source.Play();
  EXPECT_FALSE(source.Playing());
}

}  // namespace
}  // namespace engine
