/*
 * Fills the external folders under a test's home with sound and broken files, runs the loader's
 * task frame by frame, and reads the results back through the loader's getters and the resource
 * manager. The files must be written before Load, which runs the whole loading.
 */
#include "game/state/external_config.h"

#include "engine/app/task.h"
#include "engine/data/png_file.h"
#include "game/core/res_mgr.h"
#include "world.h"

namespace {

class ExternalConfigTest : public World {
 protected:
  void TearDown() override {
    Orvane_ResMgr::DropInstance();
    World::TearDown();
  }
  void Load() {
    engine::TaskHost host;
    host.Start(ExternalConfigLoader::LoadAll());
    // At most 100 frames of 0.01 s, so a load that hangs fails the check below instead of blocking
    // the run.
    for (int frame = 0; ExternalConfigLoader::IsLoading && frame < 100; ++frame) {
      engine::TheClock().Advance(0.01);
      engine::tasks::Resume();
    }
    EXPECT_FALSE(ExternalConfigLoader::IsLoading);
  }
};

TEST_F(ExternalConfigTest, FilesOfTheWorkingFolderReplaceWhatTheGameShips) {
  std::filesystem::create_directories(home + "/ExternalEntitySprite/fruit");
  ASSERT_TRUE(
      engine::WritePng(home + "/ExternalEntitySprite/fruit/Food_mango.PNG", {2, 3, std::vector<uint8_t>(24, 255)}));
  Write("ExternalPic/FLOOR.jpg", "no picture");
  const unsigned char tune[] =
      "RIFF\x28\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\4\0\0\0\1\0\1";
  // The tune contains zero bytes, so the string is built from both ends of the array.
  Write("ExternalAudio/SOUND_GAME_BG.wav", std::string(std::begin(tune), std::end(tune)));
  Write("ExternalAudio/SOUND_SPIN.wav", "no sound");
  Write("ExternalConfig/a/values.json", R"({"seven":7,"half":0.5,"yes":true,"text":"8"})");
  Write("ExternalConfig/b/values.json", R"({"seven":8})");
  Write("ExternalConfig/torn.json", R"({"seven":)");
  Load();
  using namespace ExternalConfigLoader;
  // 7 from the first values.json plus the text "8" read as a number; 16 would mean that the second
  // file had won.
  EXPECT_EQ(GetInt("values", "seven") + GetInt("values", "text"), 15);
  EXPECT_EQ(GetFloat("values", "half"), 0.5f);
  EXPECT_TRUE(GetBool("values", "yes"));
  EXPECT_EQ(GetInt("values", "none") + GetInt("torn", "seven"), 0);
  EXPECT_NE(log.find("加载外部配置错误, 文件名:torn"), log.npos);
  auto& resources = Orvane_ResMgr::GetInstance();
  ASSERT_NE(resources.GetEntitySprite("Food_mango"), nullptr);
  EXPECT_EQ(resources.GetEntitySprite("Food_mango")->size, glm::vec2(2, 3));
  EXPECT_EQ(*resources.GetAudio(o_SOUND_GAME_BG), home + "/ExternalAudio/SOUND_GAME_BG.wav");
  EXPECT_EQ(*resources.GetAudio(o_SOUND_SPIN), "SOUND_SPIN");
}

}  // namespace
