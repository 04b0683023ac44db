/*
 * Tests the lookup of toys, of the limits for lost levels and of toy placements. The fixture's
 * list holds a broken entry, a repeated id and a toy of type 0, so the tests also show what
 * loading leaves out. Reload makes the tables follow the files and must come after each write.
 */
#include "game/state/entity_config.h"

#include <set>

#include "world.h"

namespace {

using namespace EntityConfigMgr;

class EntityConfigTest : public World {
 protected:
  void SetUp() override {
    World::SetUp();
    WriteAsset("Configs/Entity", R"({"List":[
      {"id":"a","Type":1,"Tags":["fruit","random_0"]},
      {"id":"b","Type":1,"Tags":["fruit"]},
      {"id":"broken","Type":"one"},
      {"id":"c","Type":0,"Tags":["fruit","random_9"]},
      {"id":"a","Type":1,"Tags":["second"]}],"Tags":["fruit","random_0","random_9"]})");
    WriteAsset("Configs/AdjustEntity", R"({"Default":{"Scale":0.6},"List":[{"Name":"a","PosX":1,"Scale":0.5}]})");
    Reload();
  }
  void TearDown() override {
    Reload();
    World::TearDown();
  }
};

TEST_F(EntityConfigTest, PicksAnyEligibleToy) {
  std::set<std::string> any, fruit, pool;
  // Picks are random, so a hundred rounds make it all but certain that each eligible toy turns up.
  for (int i = 0; i < 100; ++i) {
    any.insert(PickRandomEntity({"b"}));
    fruit.insert(PickRandomEntityByTag("fruit", {}));
    pool.insert(PickFromRandomPool({}));
  }
  EXPECT_EQ(any, (std::set<std::string>{"a"}));
  EXPECT_EQ(fruit, (std::set<std::string>{"a", "b"}));
  // Type 0 keeps c out of the other picks, but its random_9 tag still puts it in this pool.
  EXPECT_EQ(pool, (std::set<std::string>{"a", "c"}));
  EXPECT_EQ(PickRandomEntity({"a", "b"}), "");
  EXPECT_EQ(PickRandomEntityByTag("metal", {}), "");
  // Two tags show that the first entry for a counts; the repeated one has a single tag.
  EXPECT_EQ(GetTagsOfEntity("a")->size(), 2u);
  EXPECT_EQ(GetTagsOfEntity("c"), nullptr);
  EXPECT_EQ(FindEntityConfig("broken"), nullptr);

  std::string tag = "old";
  // An open placeholder must clear the tag, or the caller would go on with the old one.
  EXPECT_TRUE(ParsePlaceholder("?", &tag));
  EXPECT_EQ(tag, "");
  EXPECT_TRUE(ParsePlaceholder("!fruit", &tag));
  EXPECT_EQ(tag, "fruit");
  EXPECT_FALSE(ParsePlaceholder("apple", &tag));
}

TEST_F(EntityConfigTest, LostLevelsAreFoundByTheNearestNumberOfKinds) {
  EXPECT_THROW(GetFailConfig(3, 5), std::out_of_range);
  WriteAsset("Configs/Level_Fail", R"({"Cfgs":[
      {"Fail":3,"Kinds":2,"SumMin":1,"SumMax":2,"AvgMin":0.5,"AvgMax":1},
      {"Fail":3,"Kinds":4,"SumMin":3,"SumMax":4,"AvgMin":0.5,"AvgMax":1},
      {"Fail":3,"Kinds":6,"SumMin":5,"SumMax":6,"AvgMin":0.5,"AvgMax":1},
      {"Fail":4,"Kinds":5,"SumMin":7,"SumMax":8,"AvgMin":0.5,"AvgMax":1}]})");
  Reload();
  // Kinds 4 and 6 are equally near to 5, and 4 is taken. The exact match belongs to another number
  // of fails and must not be used.
  EXPECT_EQ(GetFailConfig(3, 5).SumMin, 3);
  EXPECT_EQ(GetFailConfig(3, 99).SumMin, 5);
  EXPECT_EQ(GetFailConfig(3, 0).Fail, 3);
}

TEST_F(EntityConfigTest, EditedPlacesWinUntilTheyAreDamaged) {
  EXPECT_EQ(GetAdjustData("a")->Scale, 0.5f);
  EXPECT_EQ(GetAdjustData("b"), nullptr);
  EXPECT_EQ(GetDefaultAdjustData().Scale, 0.6f);
  // Passing true creates the missing entry. Saving and reloading then prove that it came from the
  // file, and that a's placement was written along with it.
  GetAdjustData("b", true)->RotX = 30;
  ASSERT_TRUE(SaveAdjustData());
  Reload();
  EXPECT_EQ(GetAdjustData("b")->RotX, 30);
  EXPECT_EQ(GetAdjustData("a")->PosX, 1);
  // With the edited file unreadable, the placements come from the asset again: b is gone and a is
  // back at its own.
  Write("Configs/AdjustEntity.bytes", "{ torn");
  Reload();
  EXPECT_EQ(GetAdjustData("b"), nullptr);
  EXPECT_EQ(GetAdjustData("a")->Scale, 0.5f);
}

}  // namespace
