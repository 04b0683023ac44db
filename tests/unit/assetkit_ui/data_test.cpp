/*
 * Runs the data build on a small source tree and checks what comes out and what it refuses. The
 * first half builds valid tables and compares the levels, lists and configuration with the
 * expected bytes. The second half breaks one thing after another in the same tree, so each step
 * depends on the files left by the steps before, and ends with a valid build that clears away
 * stale output.
 */
#include "assetkit/data/data.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "assetkit/files.h"
#include "engine/data/settings.h"
#include "game/core/asset_cipher.h"
#include "tests/unit/folder.h"

namespace data {
namespace {

namespace fs = std::filesystem;

TEST(Data, TablesAreCheckedEncipheredAndFoundByName) {
  const Folder folder;
  std::string root = folder.Path(), assets = root + "/source", built = root + "/build/data";
  for (const char* part : {"/source/levels", "/source/lists", "/build/toys"}) fs::create_directories(root + part);
  WriteChanged(assets + "/settings.json", R"({"ciphers": {"assetFiller": "0123456789abcdef"}})");
  // The comment and the line breaks must be gone from the built level, which is compared below as
  // compact JSON.
  WriteChanged(assets + "/levels/z4k9_1.json", R"({
  // the first
  "LevelID": 0, "Duration": 9, "Targets": [{"Id": "!fruit", "Count": 3}]
})");
  WriteChanged(assets + "/lists/BlackListSym.txt", "one\ntwo\n");
  WriteChanged(assets + "/lists/names_bin.txt", "Ann\nJosé\n");
  WriteChanged(assets + "/lists/level_config.json", R"({"level_repeat": 1})");
  WriteChanged(root + "/build/toys/Entity.json", R"({"List":[{"id":"a","Type":1,"Tags":["fruit"]}]})");
  BuildData(assets, built);
  std::string level = ReadText(built + "/Levels_1/z4k9_1");
  EXPECT_EQ(level.find("LevelID"), std::string::npos);
  EXPECT_EQ(AssetCipher::Decrypt(level, "z4k9_1"),
            R"({"LevelID":0,"Duration":9,"Targets":[{"Id":"!fruit","Count":3}]})");
  EXPECT_EQ(ReadText(built + "/BlackListSym"), "one\ntwo\n");
  // A four-byte count, then each name after a two-byte length, low byte first. José takes 5 bytes,
  // as é is two in UTF-8. The length 16 is given because the zero bytes would otherwise end the
  // string.
  EXPECT_EQ(ReadText(built + "/names_bin"), std::string("\2\0\0\0\3\0Ann\5\0José", 16));
  EXPECT_TRUE(fs::exists(built + "/Configs/Entity"));

  fs::remove(assets + "/lists/BlackListSym.txt");
  WriteChanged(assets + "/levels/z4k9_2.json", "{\n\"A\": 1,\n}");
  // Gives the message of a failed build, or an empty string if it succeeds, which no check below
  // accepts.
  auto mistake = [&]() -> std::string {
    try {
      BuildData(assets, built);
    } catch (const std::exception& mistake) {
      return mistake.what();
    }
    return "";
  };
  EXPECT_THAT(mistake(), testing::HasSubstr("z4k9_2.json:3: "));
  WriteChanged(assets + "/levels/z4k9_2.json", "{}");
  // Level 2 now exists while level_repeat still says 1. The next step tries the opposite, a
  // level_repeat beyond the last level.
  EXPECT_THAT(mistake(), testing::HasSubstr("z4k9_2.json: lists/level_config.json ends at 1"));
  WriteChanged(assets + "/lists/level_config.json", R"({"level_repeat": 3})");
  EXPECT_THAT(mistake(), testing::HasSubstr("level_config.json: level_repeat needs levels/z4k9_3.json"));
  WriteChanged(assets + "/lists/level_config.json", R"({"level_repeat": 2})");
  WriteChanged(assets + "/levels/z4k9_2.json", R"({"Duration": 9, "Targets": [{"Id": "b", "Count": 4}]})");
  // One build must report all three: the missing LevelID, read as 0, the unknown toy and the count
  // of 4.
  EXPECT_THAT(mistake(), testing::AllOf(testing::HasSubstr("z4k9_2.json: LevelID is 0"),
                                        testing::HasSubstr("no toy \"b\""), testing::HasSubstr("multiple of 3")));
  fs::remove(assets + "/levels/z4k9_2.json");
  WriteChanged(assets + "/lists/level_config.json", R"({"level_repeat": 1})");
  BuildData(assets, built);
  EXPECT_FALSE(fs::exists(built + "/BlackListSym"));
  // The settings outlive this test within the process, so they are cleared for the tests that
  // follow.
  engine::settings::Clear();
}

}  // namespace
}  // namespace data
