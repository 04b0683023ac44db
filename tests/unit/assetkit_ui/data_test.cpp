#include "assetkit/data/data.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "assetkit/files.h"
#include "engine/data/settings.h"
#include "game/core/asset_cipher.h"

namespace data {
namespace {

namespace fs = std::filesystem;

TEST(Data, TablesAreCheckedEncipheredAndFoundByName) {
  std::string root = testing::TempDir() + "data_test", assets = root + "/source", built = root + "/build/data";
  fs::remove_all(root);
  for (const char* folder : {"/source/levels", "/source/lists", "/build/toys"}) fs::create_directories(root + folder);
  WriteChanged(assets + "/settings.json", R"({"ciphers": {"assetFiller": "0123456789abcdef"}})");
  WriteChanged(assets + "/levels/z4k9_1.json", "{\n  // the first\n  \"LevelID\": 0, \"A\": [1, 2]\n}");
  WriteChanged(assets + "/lists/BlackListSym.txt", "one\ntwo\n");
  WriteChanged(root + "/build/toys/Entity.json", "{}");
  BuildData(assets, built);
  std::string level = ReadText(built + "/Levels_1/z4k9_1");
  EXPECT_EQ(level.find("LevelID"), std::string::npos);
  EXPECT_EQ(AssetCipher::Decrypt(level, "z4k9_1"), R"({"LevelID":0,"A":[1,2]})");
  EXPECT_EQ(ReadText(built + "/BlackListSym"), "one\ntwo\n");
  EXPECT_TRUE(fs::exists(built + "/Configs/Entity"));

  fs::remove(assets + "/lists/BlackListSym.txt");
  WriteChanged(assets + "/levels/z4k9_2.json", "{\n\"A\": 1,\n}");
  std::string error;
  try {
    BuildData(assets, built);
  } catch (const std::exception& mistake) {
    error = mistake.what();
  }
  EXPECT_THAT(error, testing::HasSubstr("z4k9_2.json:3: "));
  fs::remove(assets + "/levels/z4k9_2.json");
  BuildData(assets, built);
  EXPECT_FALSE(fs::exists(built + "/BlackListSym"));
  fs::remove_all(root);
  engine::settings::Clear();
}

}  // namespace
}  // namespace data
