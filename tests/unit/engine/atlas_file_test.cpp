#include "engine/data/atlas_file.h"

#include <gmock/gmock.h>

#include "engine/data/paths.h"
#include "tests/unit/folder.h"

namespace engine {
namespace {

using testing::EndsWith;
using testing::HasSubstr;

struct AtlasFile : testing::Test {
  const Folder place;
  const std::string folder = place.Path() + "/";
  std::string error;
};

TEST_F(AtlasFile, PictureComesBackAndDamageIsNoticed) {
  Picture picture{3, 2, {}};
  for (int i = 0; i < 24; i++) picture.rgba.push_back(static_cast<uint8_t>(i * 37));
  ASSERT_TRUE(WritePicture(folder + "a.picture", picture, &error));
  auto again = ReadPicture(folder + "a.picture", &error);
  ASSERT_TRUE(again) << error;
  EXPECT_EQ(again->width, 3);
  EXPECT_EQ(again->rgba, picture.rgba);

  std::string bytes;
  paths::ReadFile(folder + "a.picture", &bytes);
  paths::WriteFile(folder + "b.picture", bytes.substr(0, bytes.size() - 3));
  EXPECT_FALSE(ReadPicture(folder + "b.picture", &error));
  EXPECT_THAT(error, HasSubstr("b.picture"));
}

TEST_F(AtlasFile, IndexesOfAFolderAreReadTogetherAndNameTheirErrors) {
  AtlasSprite panel{"panel", "common-1.picture", 4, 8, 96, 96, {64, 64}, {20, 24, 20, 20}};
  AtlasSprite coin{"ui_icon_coin", "home-1.picture", 0, 0, 192, 192, {128, 128}, {}};
  ASSERT_TRUE(WriteAtlasIndex(folder + "common.index", {panel}, &error));
  ASSERT_TRUE(WriteAtlasIndex(folder + "home.index", {coin}, &error));
  AtlasIndex index;
  ASSERT_TRUE(index.Read(folder, &error)) << error;
  ASSERT_TRUE(index.Find("panel"));
  EXPECT_EQ(index.Find("panel")->border, glm::vec4(20, 24, 20, 20));
  ASSERT_TRUE(index.Find("UI_ICON_COIN"));
  EXPECT_EQ(index.Find("UI_ICON_COIN")->page, "home-1.picture");
  EXPECT_FALSE(index.Find("coin"));

  ASSERT_TRUE(WriteAtlasIndex(folder + "level.index", {coin, panel}, &error));
  EXPECT_FALSE(AtlasIndex().Read(folder, &error));
  EXPECT_THAT(error, EndsWith("level.index:1: ui_icon_coin is there twice"));
  panel.border.x = 60;
  EXPECT_FALSE(WriteAtlasIndex(folder + "level.index", {panel}, &error));
}

}  // namespace
}  // namespace engine
