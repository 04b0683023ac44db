/*
 * Writes level files as assets and as edited copies in the Levels folder, then loads them by
 * number. Level builds data that differ by id, so a comparison shows which file was used.
 */
#include "game/state/level_config.h"

#include "game/core/asset_cipher.h"
#include "world.h"

namespace {

using namespace LevelConfigLoader;

class LevelConfigTest : public World {};

Orvane_LevelData Level(int id, Difficulty difficulty = fl_Normal) {
  return {id, "a", difficulty, 90, 2, 3, {{"Food_apple", 6}, {"!fruit", 3}}, {{"?", 9}}, {1, -1, 0.5f}};
}

TEST_F(LevelConfigTest, HighLevelsPlayTheFilesOfOthers) {
  Write("level_config.json", R"({"level_repeat":100,"level_max":103})");
  // The empty line and the one with x take no number: 101 plays 12, 102 plays 40 and 103 plays 7.
  // The second column gives the difficulty, and a third does no harm.
  Write("repeat_level.txt", "12\r\n\r\nx,1\r\n40,1\r\n7,2,9\r\n");
  for (int file : {7, 12, 40, 100, 104})
    WriteAsset("Levels_1/z4k9_" + std::to_string(file), WriteLevelText(Level(file)));
  EXPECT_EQ(GetLevelMax(), 103);
  const struct {
    int level, file;
    Difficulty difficulty;
  } cases[] = {
      {100, 100, fl_Normal}, {101, 12, fl_Normal}, {102, 40, fl_Hard}, {103, 7, fl_ExtremeHard}, {104, 104, fl_Normal}};
  for (const auto& c : cases) {
    // The data keep the file's own fl_Normal; the difficulty from the list shows in
    // GetLevelDifficulty.
    EXPECT_EQ(GetLevelData(c.level), Level(c.file)) << c.level;
    EXPECT_EQ(GetLevelDifficulty(c.level), c.difficulty) << c.level;
  }
  EXPECT_EQ(GetLevelData(105), std::nullopt);
}

TEST_F(LevelConfigTest, EditedLevelsWinAndDamagedOnesCostNothingElse) {
  WriteAsset("Levels_1/z4k9_1", *AssetCipher::Encrypt(WriteLevelText(Level(1)), "z4k9_1"));
  WriteAsset("Levels_1/z4k9_1_1", WriteLevelText(Level(11)));
  WriteAsset("Levels_1/z4k9_2", WriteLevelText(Level(2)));
  // Level 3 is absent, so ForEachLevel ends after 2 and does not reach this one.
  WriteAsset("Levels_1/z4k9_4", WriteLevelText(Level(4)));
  SaveLevelData(Level(2, fl_Hard), 0);
  EXPECT_EQ(LoadLevelData(2, 0), Level(2, fl_Hard));
  // An Id must be a text. This edited file is refused and the asset of level 2 is used.
  Write("Levels/z4k9_2.bytes", R"({"Targets":[{"Id":7}]})");
  std::vector<int> seen;
  ForEachLevel([&](int level, int variant, const Orvane_LevelData& data) {
    EXPECT_EQ(data, Level(variant ? 11 : level));
    seen.push_back(level * 10 + variant);
  });
  EXPECT_EQ(seen, (std::vector{10, 11, 20}));
  EXPECT_NE(log.find("读取关卡2失败"), log.npos);
  EXPECT_EQ(GetEntityIdsFromLevel(1), (std::vector<std::string>{"Food_apple", "!fruit", "?"}));
  SaveLevelData(Level(2, fl_Hard), 0);
  EXPECT_TRUE(std::filesystem::exists(home + "/Levels/z4k9_2.bytes.damaged-1"));
  Write("Levels/z4k9_2.bytes", R"({"Targets":[{"Id":"a","Count":2000000000}]})");
  EXPECT_EQ(LoadLevelData(2, 0), Level(2));
  // Nulls and an unknown key do not make a file damaged: 60 comes from here, the asset has 90.
  Write("Levels/z4k9_2.bytes", R"({"LevelID":3,"Versioin":null,"Duration":60,"Items":null})");
  EXPECT_EQ(LoadLevelData(2, 0)->Duration, 60);
}

}  // namespace
