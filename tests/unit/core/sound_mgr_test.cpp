/*
 * Plays the game's real clips through SoundMgr and looks at its list of players. Nothing moves by
 * itself: Frames advances the clock, the tick dispatcher, the tweens and the audio by the same
 * sixtieth of a second, and the tests count in such frames. The fixture is made anew for each test
 * and takes a new manager, since TearDown drops the old one. Saved settings are deleted there too,
 * so a mute switch does not reach the next test.
 */
#include "game/core/sound_mgr.h"

#include <gtest/gtest.h>

#include "engine/data/clock.h"
#include "engine/data/paths.h"
#include "engine/data/store.h"
#include "engine/scene/scene.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/res_mgr.h"

namespace {

// The clips are those of the game.
class SoundMgrTest : public testing::Test {
 protected:
  void TearDown() override {
    SoundMgr::DropInstance();
    TickDispatcher::DropInstance();
    engine::scene::FreeDestroyed();
    engine::store::DeleteAll();
  }
  void Frames(int count) {
    for (int i = 0; i < count; i++) {
      engine::TheClock().Advance(1 / 60.);
      TickDispatcher::GetInstance().Dispatch();
      engine::tweens::Advance(1 / 60.);
      engine::audio::Step(1 / 60.);
    }
  }
  // Counts players in use; those that have finished stay in Objects to be used again.
  int Playing() {
    int count = 0;
    for (const auto& object : mgr.Objects) count += object->IsPlaying;
    return count;
  }
  SoundMgr& mgr = SoundMgr::GetInstance();
};

TEST_F(SoundMgrTest, EverySoundHasItsClip) {
  for (const auto& [name, value] : Orvane_AudioNameMembers()) {
    if (value != o_None) EXPECT_TRUE(engine::AudioClip::Find(std::string(name))) << name;
  }
}

TEST_F(SoundMgrTest, EffectsStartOnceAFrameAndReuseTheirPlayers) {
  mgr.PlaySound(o_SOUND_COLLECT);
  // Same sound in the same frame, so it is ignored; two frames later it may start a second player.
  mgr.PlaySound(o_SOUND_COLLECT);
  EXPECT_EQ(Playing(), 1);
  Frames(2);
  mgr.PlaySound(o_SOUND_COLLECT);
  EXPECT_EQ(Playing(), 2);
  Frames(60);  // it lasts 0.6 s
  EXPECT_EQ(Playing(), 0);
  // With -1 the sound counts as running until it ends: 20 frames are 0.33 s of its 0.6 s, so the
  // next call is refused.
  mgr.PlaySound(o_SOUND_COLLECT, -1);
  Frames(20);
  mgr.PlaySound(o_SOUND_COLLECT);  // refused until the one before has ended
  EXPECT_EQ(Playing(), 1);
  // Four sounds were started or asked for after the first, yet two players were enough.
  EXPECT_EQ(mgr.Objects.size(), 2u);
}

TEST_F(SoundMgrTest, TheNewestMusicReplacesTheOld) {
  mgr.PlayMusic(o_SOUND_GAME_BG);
  Frames(10);
  EXPECT_EQ(mgr.GetCurrentMusic(), "SOUND_GAME_BG");
  mgr.PlayMusic(o_SOUND_GAME_BG);
  EXPECT_EQ(Playing(), 1);
  // The music starts over from the beginning in the one player.
  EXPECT_EQ(mgr.FindMusic()->Source.Position(), 0);
  mgr.PlayMusicByName("SOUND_WIN");
  EXPECT_EQ(mgr.GetCurrentMusic(), "SOUND_WIN");
  EXPECT_FALSE(mgr.FindPlaying(o_SOUND_GAME_BG));
  // 600 frames are 10 s, so music that still plays after them is looping.
  Frames(600);  // it lasts 4 s
  EXPECT_TRUE(mgr.FindMusic()->Source.Playing());
}

TEST_F(SoundMgrTest, SwitchesMuteTheirOwnKind) {
  // Saved before the music starts, which has to read the switch when it begins.
  PrefsStore::SetBool(cv_Z4K9MuteMusic, true);
  mgr.PlayMusic(o_SOUND_GAME_BG);
  mgr.PlaySound(o_SOUND_WIN);
  EXPECT_TRUE(mgr.FindMusic()->Source.Mute());
  EXPECT_FALSE(mgr.FindPlaying(o_SOUND_WIN)->Source.Mute());
  // The first argument picks the kind, true for music; the second says whether it is mute.
  mgr.SetMute(false, true);
  mgr.SetMute(true, false);
  EXPECT_FALSE(mgr.FindMusic()->Source.Mute());
  EXPECT_TRUE(mgr.FindPlaying(o_SOUND_WIN)->Source.Mute());
}

TEST_F(SoundMgrTest, FadesStayBelowTheirVolumeAndEnd) {
  mgr.PlayMusicFadeIn(o_SOUND_GAME_BG);
  EXPECT_EQ(mgr.FindMusic()->Source.Volume(), 0);
  Frames(15);
  // 15 frames are 0.25 s, half of the fade, so a fade takes 0.5 s. The 32 frames after the next
  // step are just over it.
  EXPECT_NEAR(mgr.FindMusic()->Source.Volume(), .5, .04);
  Frames(17);
  EXPECT_EQ(mgr.FindMusic()->Source.Volume(), 1);

  mgr.PlaySound(o_SOUND_WIN, .01f, .4f);
  mgr.FadeOutSound(o_SOUND_WIN);
  // The fade has to start from the sound's own 0.4, not from full volume.
  EXPECT_FLOAT_EQ(mgr.FindPlaying(o_SOUND_WIN)->Source.Volume(), .4f);
  Frames(32);
  EXPECT_FALSE(mgr.FindPlaying(o_SOUND_WIN));
}

TEST_F(SoundMgrTest, MusicThatBeginsWhileTheOldFadesOutStays) {
  mgr.PlayMusic(o_SOUND_GAME_BG);
  mgr.FadeOutSound(o_SOUND_GAME_BG);
  Frames(10);
  EXPECT_EQ(mgr.GetCurrentMusic(), "");
  mgr.PlayMusic(o_SOUND_GAME_BG);
  // Long enough for the old fade to end, which must neither stop the new music nor lower its
  // volume.
  Frames(60);
  EXPECT_EQ(mgr.GetCurrentMusic(), "SOUND_GAME_BG");
  EXPECT_EQ(mgr.FindMusic()->Source.Volume(), 1);
}

TEST_F(SoundMgrTest, PausedSoundsWait) {
  mgr.PlayMusic(o_SOUND_GAME_BG);
  mgr.PlaySound(o_SOUND_COLLECT);
  Frames(6);
  mgr.PauseSound(o_SOUND_COLLECT, true);
  mgr.PauseMusic(true);
  // Two seconds, far longer than the 0.6 s clip. The sound must still be found and go on from 0.1
  // s, where 6 frames had brought it.
  Frames(120);
  ASSERT_TRUE(mgr.FindPlaying(o_SOUND_COLLECT));
  mgr.PauseSound(o_SOUND_COLLECT, false);
  mgr.PauseMusic(false);
  EXPECT_NEAR(mgr.FindPlaying(o_SOUND_COLLECT)->Source.Position(), .1, 1e-6);
  EXPECT_NEAR(mgr.FindMusic()->Source.Position(), .1, 1e-6);
  EXPECT_TRUE(mgr.FindMusic()->Source.Playing());
}

TEST_F(SoundMgrTest, ExternalClipsTakeTheShippedOnesPlace) {
  Orvane_ResMgr& resources = Orvane_ResMgr::GetInstance();
  resources.ReplaceAudio("SOUND_COLLECT", engine::paths::Assets() + "/sounds/SOUND_WIN.wav");
  mgr.PlaySound(o_SOUND_COLLECT);
  Frames(60);  // the shipped one lasts 0.6 s
  // The clip put in its place lasts 4 s, so it still plays after one second.
  EXPECT_TRUE(mgr.FindPlaying(o_SOUND_COLLECT));
  // Drops the replacement along with the manager, or later tests would hear it.
  Orvane_ResMgr::DropInstance();
}

TEST_F(SoundMgrTest, UnknownSoundsAreLogged) {
  std::string log;
  GameLog::Enabled = true;
  GameLog::SetSink([&](GameLog::Level, const std::string& line) { log += line + "\n"; });
  mgr.PlaySound(o_None);
  // Effects and music report an unknown name with the same words; an empty name is passed over
  // without a line.
  mgr.PlayMusicByName("SOUND_NOISE");
  mgr.PlaySoundByName("");
  // The sink writes to the local log, so it must be gone before the test returns.
  GameLog::SetSink({});
  GameLog::Enabled = false;
  EXPECT_EQ(log,
            "SoundMgr.PlayMusic failed, invalid resName None\n"
            "SoundMgr.PlayMusic failed, invalid resName SOUND_NOISE\n");
  EXPECT_TRUE(mgr.Objects.empty());
}

}  // namespace
