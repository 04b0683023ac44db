/*
 * Tests the rules of the level editor: swapping goals with other toys, naming unknown ids, and
 * refusing to save what could not be loaded again. The fixture supplies two fruits, two toys with
 * wheels and a hat without tags, so that likes and leftovers can be told apart.
 */
#include "game/state/entity_config.h"
#include "game/tools/editor/level_rules.h"
#include "world.h"

namespace {

class EditorRulesTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    WriteAsset("Configs/Entity", R"({"List":[{"id":"apple","Type":1,"Tags":["fruit"]},
      {"id":"pear","Type":1,"Tags":["fruit"]},{"id":"car","Type":1,"Tags":["wheels"]},
      {"id":"bus","Type":1,"Tags":["wheels"]},{"id":"hat","Type":1,"Tags":[]}],"Tags":["fruit","wheels"]})");
    EntityConfigMgr::Reload();
  }
  void TearDown() override {
    EntityConfigMgr::Reload();
    World::TearDown();
  }
};

TEST_F(EditorRulesTest, GoalsChangePlacesWithTheirLikes) {
  Orvane_LevelData level;
  level.Targets = {{"apple", 9}, {"hat", 6}};
  level.Items = {{"car", 3}, {"pear", 12}};
  EditorRules::SwapGoals(level);
  // Only the ids move, the counts stay in their places. Apple trades with pear, the other fruit;
  // hat has no like and takes the car that is left.
  EXPECT_EQ(level.Targets, (std::vector<Orvane_LevelEntityInfo>{{"pear", 9}, {"car", 6}}));
  EXPECT_EQ(level.Items, (std::vector<Orvane_LevelEntityInfo>{{"hat", 3}, {"apple", 12}}));

  // Three goals face two real toys, as a placeholder cannot become a goal. One goal must therefore
  // keep its place, whichever it is.
  level.Targets = {{"apple", 3}, {"car", 3}, {"hat", 3}};
  level.Items = {{"pear", 3}, {"bus", 3}, {"?", 3}};
  const auto before = level.Targets;
  EditorRules::SwapGoals(level);
  int kept = 0;
  for (size_t i = 0; i < before.size(); ++i) kept += level.Targets[i] == before[i];
  EXPECT_EQ(kept, 1);
}

TEST_F(EditorRulesTest, NamesWhatIsGone) {
  Orvane_LevelData level;
  level.Targets = {{"apple", 3}, {"!fruit", 3}, {"!gone", 3}};
  level.Items = {{"?", 3}, {"lost", 3}};
  // Placeholders count as known if they are open or their tag exists. Goals are named before
  // items.
  EXPECT_EQ(EditorRules::FindUnknown(level), "!gone, lost");
}

TEST_F(EditorRulesTest, NothingIsWrittenThatNobodyCouldRead) {
  Orvane_LevelData level;
  level.Targets = {{"apple", 3}};
  // Each case spoils its own copy, and counts as refused only if a reason is given as well. The
  // load at the end shows that the file saved first was not touched.
  auto refused = [&](auto spoil) {
    Orvane_LevelData spoiled = level;
    spoil(spoiled);
    std::string reason;
    return !LevelConfigLoader::SaveLevelData(spoiled, 0, 5, &reason) && !reason.empty();
  };
  ASSERT_TRUE(LevelConfigLoader::SaveLevelData(level, 0, 5));
  EXPECT_TRUE(refused([](auto& l) { l.Targets[0].Count = -3; }));
  EXPECT_TRUE(refused([](auto& l) { l.Targets[0].Count = 3000; }));
  EXPECT_TRUE(refused([](auto& l) { l.ModeScales = {1000}; }));
  EXPECT_TRUE(refused([](auto& l) { l.ModeScales = {std::numeric_limits<float>::infinity()}; }));
  EXPECT_EQ(LevelConfigLoader::LoadLevelData(5, 0), level);
}

TEST_F(EditorRulesTest, AFolderThatCannotBeWrittenIsAFailure) {
  // Plain files take the names of both folders, so the folders cannot be created and each writer
  // has to report it.
  Write("Levels", "a file where the folder should be");
  Write("Configs", "another one");
  EXPECT_FALSE(LevelConfigLoader::SaveLevelData({}, 0, 5));
  EXPECT_NE(LevelConfigLoader::ExportLevelSheet(), "");
  EXPECT_NE(EditorRules::ExportScaleSheet(), "");
  EXPECT_FALSE(EntityConfigMgr::AddToDeleteList("apple"));
}

}  // namespace
