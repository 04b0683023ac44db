/*
 * Checks sound making at two levels. The Clip tests take a sound in memory through reading,
 * mixing, trimming, mastering and measuring, and compare the numbers with limits. The SoundBuild
 * tests write text recipes into an input folder, run the whole build and look at the WAV files it
 * leaves: their bytes, their write times and whether they exist.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "assetkit/sounds/measure.h"
#include "assetkit/sounds/mix.h"
#include "assetkit/sounds/sounds.h"
#include "engine/data/paths.h"
#include "tests/unit/folder.h"

namespace sounds {
namespace {

namespace fs = std::filesystem;

TEST(Clip, LoudnessAgreesWithTheStandard) {
  // EBU Tech 3341, case 1: a stereo sine of 1 kHz at -23 dB has -23 LUFS.
  Stereo sine{Samples(5 * 48000), {}};
  // 48 samples are one turn of 1 kHz at 48000 samples a second. Taking i modulo 48 keeps the angle
  // below one turn, so float precision does not fade as i grows.
  for (size_t i = 0; i < sine.Size(); i++) sine.left[i] = Gain(-23) * std::sin(kTurn * float(i % 48) / 48);
  sine.right = sine.left;
  EXPECT_NEAR(Loudness(sine, true), -23, .1);
  Measures measures = Measure(sine, false);
  EXPECT_NEAR(measures.peak, -23, .1);
  // The loudness is on target here, yet a pure tone must still be reported.
  EXPECT_THAT(Misses(measures, -23), testing::Contains(testing::HasSubstr("a beep")));
}

TEST(Clip, LoopHasItsBarsLengthAndRingsIntoItsBeginning) {
  // At tempo 240 a beat lasts .25 s, so one bar is 1 s or 48000 samples. The bell starts .1 s
  // before the end, so its ringing must wrap round to be heard in the first 4800 samples.
  Recipe recipe = ReadRecipe("a.txt", "clip loop=1 bars=1 tempo=240\n0.9 bell F4 vel=.8\n");
  Stereo sound = Mix(recipe);
  ASSERT_EQ(sound.Size(), 48000u);
  EXPECT_GT(std::abs(*std::max_element(sound.left.begin(), sound.left.begin() + 4800)), .05f);
  EXPECT_LT(Measure(sound, true).edge, .03f);
}

TEST(Clip, ReachesItsLoudnessBelowThePeakLimit) {
  Recipe recipe = ReadRecipe("a.txt", "clip loud=-12\n0 box 200 vel=.9\n0 marimba F4 n=9 over=.4 to=F6\n");
  Stereo sound = Mix(recipe);
  Trim(sound, recipe);
  Master(sound, recipe);
  Measures measures = Measure(sound, false);
  EXPECT_NEAR(measures.loudness, -12, .5);
  EXPECT_LT(*std::max_element(sound.left.begin(), sound.left.end()), .8f);
  EXPECT_EQ(measures.edge, 0);
}

class SoundBuild : public testing::Test {
 protected:
  SoundBuild() { fs::create_directories(root_ / "in"); }

  void Write(const std::string& name, const std::string& text) {
    ASSERT_TRUE(engine::paths::WriteFile(root_ / "in" / name, text));
  }
  void Run() { Build(root_ / "in", root_ / "out"); }
  std::string Clip(const std::string& name) {
    std::string bytes;
    // The result is not looked at: a clip that was not made comes back as an empty string, which
    // the last test relies on.
    engine::paths::ReadFile(root_ / "out" / name, &bytes);
    return bytes;
  }
  fs::file_time_type Time(const std::string& name) { return fs::last_write_time(root_ / "out" / name); }

  // Must stay above root_, since members are initialised in the order they are declared.
  const Folder folder_;
  const fs::path root_ = folder_.Path();
};

TEST_F(SoundBuild, OnlyWhatChangedIsMadeAgainAndAlwaysAlike) {
  const std::string many = "clip loud=-20\n0 marimba F4 n=100 over=.5 to=F6 mix=1 side=.5\n0 clay F5\n";
  Write("A.txt", many);
  Write("B.txt", "clip loud=-24 vary=.02\n0 clay F5\n0 wood C5\n");
  Run();
  std::string a = Clip("A.wav");
  auto b_time = Time("B.wav");
  ASSERT_GT(a.size(), 48000u);
  EXPECT_THAT(Clip("B.wav"), testing::HasSubstr("vary=0.02 "));

  Write("A.txt", many + "0.1 clay F5\n");
  Run();
  EXPECT_NE(Clip("A.wav"), a);
  EXPECT_EQ(Time("B.wav"), b_time);

  // Back to the first text: the bytes must equal the first build's, so nothing random may depend
  // on the run.
  Write("A.txt", many);
  fs::remove(root_ / "in" / "B.txt");
  Run();
  EXPECT_EQ(Clip("A.wav"), a);
  EXPECT_FALSE(fs::exists(root_ / "out" / "B.wav"));
}

TEST_F(SoundBuild, TellsAllMistakesAtOnce) {
  Write("A.txt", "0 marimbo F4\n");
  Write("B.txt", "0 clay F5\n0 wood C5\n");
  Write("C.txt", "clip loud=-6\n0 clay F5\n");
  try {
    Run();
    FAIL();
  } catch (const std::runtime_error& mistakes) {
    EXPECT_THAT(mistakes.what(), testing::HasSubstr("A.txt:1: unknown instrument 'marimbo'"));
    EXPECT_THAT(mistakes.what(), testing::HasSubstr("C.txt: the loudness is off by"));
  }
  // A good recipe is still built beside bad ones, while a clip that misses its loudness leaves no
  // file.
  EXPECT_FALSE(Clip("B.wav").empty());
  EXPECT_TRUE(Clip("C.wav").empty());
}

}  // namespace
}  // namespace sounds
