/*
 * Takes levels through a spreadsheet and back, imports toy placements and the toy list from
 * others, and repairs levels whose toys are gone. The sheet tests write or edit a workbook under
 * home, import it, and look at both the returned message and the data loaded afterwards. An empty
 * message means success.
 */
#include "game/state/config_tools.h"

#include "engine/data/workbook.h"
#include "game/state/entity_config.h"
#include "world.h"

namespace {

using namespace LevelConfigLoader;

class ConfigToolsTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    WriteAsset("Configs/Entity", R"({"List":[{"id":"apple","Type":1,"Tags":["fruit"]},
      {"id":"pear","Type":1,"Tags":["fruit"]},{"id":"car","Type":1,"Tags":["random_1"]}],"Tags":["fruit"]})");
    // The toy tables live outside the fixture, so they must be reloaded once the asset is written,
    // or the test would see what was read earlier.
    EntityConfigMgr::Reload();
  }
  void TearDown() override {
    EntityConfigMgr::Reload();
    World::TearDown();
  }
};

TEST_F(ConfigToolsTest, LevelsGoThroughASpreadsheetAndBack) {
  const Orvane_LevelData tutorial{0, "1", fl_Normal, 300, 0, 0, {{"apple", 3}}, {}, {}};
  const Orvane_LevelData second{2, "a b", fl_Hard, 90, 20, 2, {{"apple", 6}, {"?", 3}}, {{"car", 9}}, {0.5f, 1}};
  WriteAsset("Levels_1/z4k9_1", WriteLevelText(tutorial));
  WriteAsset("Levels_1/z4k9_2", WriteLevelText(second));
  WriteAsset("Levels_1/z4k9_2_1", WriteLevelText(tutorial));
  ASSERT_EQ(ExportLevelSheet(), "");
  EXPECT_EQ(ImportLevelSheet(), "");
  EXPECT_FALSE(std::filesystem::exists(home + "/Levels"));  // nothing changed

  std::string file = home + "/Configs/Levels.xlsx", error;
  engine::Table sheet = *engine::ReadWorkbook(file, &error);
  ASSERT_EQ(sheet.size(), 4u);
  EXPECT_EQ(sheet[3][0], "2_1");
  // Column 3 is the duration. Row by row this tries a new value, an empty cell, which becomes 60,
  // and a word. The word spoils just its own row: the message counts the heading as row 1, so
  // sheet[3] is row 4, and level 2_1 stays as it was.
  sheet[1][3] = "120";
  sheet[2][3] = "";
  sheet[3][3] = "soon";
  ASSERT_TRUE(engine::WriteWorkbook(file, sheet));
  EXPECT_EQ(ImportLevelSheet(), "导出第4行时候出现错误，msg:no number: soon");
  EXPECT_EQ(LoadLevelData(1, 0)->Duration, 120);
  EXPECT_EQ(LoadLevelData(1, 0)->LevelID, 0);
  EXPECT_EQ(LoadLevelData(2, 0)->Duration, 60);
  EXPECT_EQ(LoadLevelData(2, 0)->Items, second.Items);
  EXPECT_EQ(LoadLevelData(2, 1), tutorial);

  Write("Configs/Levels.xlsx", "no workbook");
  EXPECT_NE(ImportLevelSheet(), "");
}

TEST_F(ConfigToolsTest, AWrongCellMakesNoToyVanish) {
  std::filesystem::create_directories(home + "/Configs");
  std::string file = home + "/Configs/AdjustEntity.xlsx";
  // Unlike levels, placements are taken whole or not at all: pear's bad cell keeps apple out too.
  // In the good sheet the scale is left empty and reads as 1, since 0 would shrink the toy to
  // nothing.
  ASSERT_TRUE(engine::WriteWorkbook(file, {{"Name"}, {"apple", "0.5"}, {"pear", "", "", "", "", "", "", "big"}}));
  EXPECT_EQ(EntityConfigMgr::ImportAdjustSheet(), "AdjustEntity.xlsx, row 3: no number: big");
  EXPECT_EQ(EntityConfigMgr::GetAdjustData("apple"), nullptr);
  ASSERT_TRUE(engine::WriteWorkbook(file, {{"Name"}, {"apple", "0.5"}}));
  EXPECT_EQ(EntityConfigMgr::ImportAdjustSheet(), "");
  EXPECT_EQ(EntityConfigMgr::GetAdjustData("apple")->Scale, 1);
}

TEST_F(ConfigToolsTest, AnEmptySheetReplacesNothing) {
  EXPECT_NE(EntityConfigMgr::ImportEntitySheet(), "");
  std::filesystem::create_directories(home + "/Configs");
  // The only row has no id, so there is nothing to import and the three old toys stay.
  ASSERT_TRUE(engine::WriteWorkbook(home + "/Configs/Entity.xlsx", {{"Id", "", "", "fruit", "red"}, {"", "x"}}));
  EXPECT_NE(EntityConfigMgr::ImportEntitySheet(), "");
  EXPECT_EQ(EntityConfigMgr::GetEntityList().List.size(), 3u);
  // Tags are named in the heading and marked with an x below. Of the two plum rows the first wins,
  // and the import replaces the old list instead of adding to it.
  ASSERT_TRUE(engine::WriteWorkbook(home + "/Configs/Entity.xlsx",
                                    {{"Id", "", "", "fruit", "red"}, {"plum", "", "1", "", "x"}, {"plum", "", "0"}}));
  EXPECT_EQ(EntityConfigMgr::ImportEntitySheet(), "");
  EXPECT_EQ(*EntityConfigMgr::GetTagsOfEntity("plum"), std::vector<std::string>{"red"});
  EXPECT_EQ(EntityConfigMgr::GetEntityList().List.size(), 1u);
}

TEST_F(ConfigToolsTest, LostToysAreReplacedByTheirLikes) {
  Orvane_LevelData level;
  level.Targets = {{"apple", 3}, {"gone", 3}, {"?", 3}};
  level.Items = {{"lost", 3}, {"missing", 3}};
  auto [replaced, unresolved] = EntityConfigMgr::RepairLevelIds(level);
  EXPECT_EQ(replaced, 2);
  EXPECT_EQ(unresolved, 2);
  // Apple is already a goal, so the like that goes in here is pear.
  EXPECT_EQ(level.Items[1].Id, "pear");
  EXPECT_EQ(level.Items[0].Id, "car");
  EXPECT_EQ(level.Targets[1].Id, "gone");
}

}  // namespace
