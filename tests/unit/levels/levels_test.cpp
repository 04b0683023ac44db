/*
 * Makes levels twice from the same toys and compares them, then holds the shipped levels to the
 * odds and rules promised for them. LevelConfigLoader reads a level by its number, its goals and
 * other items are copied into a levels::Level, and GuessOdds tells how often a kind of player wins
 * it. Numbers beyond the last level with a file of its own must lead back to an earlier one. The
 * settings have to be read before the first level is loaded.
 */
#include <gmock/gmock.h>

#include "assetkit/levels/generate.h"
#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "game/state/level_config.h"

namespace {

using levels::Level;
using levels::Some;

// Puts seconds, goals and other toys into one line, so that a difference in any of them, or in
// their order, shows as different text. Goals come first: 90 seconds and six of Toys_3 begin with
// "90 Toys_36".
std::string Written(const levels::MadeLevel& made) {
  std::string text = std::to_string(made.level.seconds);
  for (const auto* list : {&made.level.goals, &made.level.others}) {
    for (const Some& some : *list) text += " " + some.toy + std::to_string(some.count);
  }
  return text;
}

TEST(Generator, SameToysGiveTheSameLevels) {
  levels::ToyBox box;
  for (int i = 0; i < 60; ++i) box.toys.push_back({"Toys_" + std::to_string(i), {i % 2 ? "odd" : "even"}, i % 10});
  auto first = levels::MakeLevels(box, 15), again = levels::MakeLevels(box, 15);
  for (size_t i = 0; i < first.size(); ++i) EXPECT_EQ(Written(first[i]), Written(again[i])) << i + 1;
}

// The levels that the game ships, as it reads them.
class ShippedLevels : public testing::Test {
 protected:
  static void SetUpTestSuite() { engine::settings::Read(engine::paths::Assets() + "/settings.json"); }
  // A level that cannot be read fails the test but gives an empty one back, so the loop goes on
  // and names every bad number.
  static Orvane_LevelData Load(int number) {
    auto level = LevelConfigLoader::LoadLevelData(number, 0);
    EXPECT_TRUE(level) << number;
    return level.value_or(Orvane_LevelData());
  }
  static int Last() {  // with a file of its own
    int last = 1;
    while (last < LevelConfigLoader::GetLevelMax() && !LevelConfigLoader::GetRepeatLevel(last + 1)) ++last;
    return last;
  }
};

TEST_F(ShippedLevels, AreAsHardAsTheySay) {
  // Indexed by the level's Difficulty, so the rows must keep the order of that enum. Both numbers
  // are odds of winning. Odds cannot pass 1, so 1.01 lets a normal level be won every time.
  const struct { double easiest, hardest; } promised[] = {{1.01, 0.8}, {0.9, 0.62}, {0.62, 0.3}};
  int hard = 0;
  for (int number = 1, last = Last(); number <= last; ++number) {
    Orvane_LevelData data = Load(number);
    Level level{.seconds = data.Duration};
    int things = 0;
    for (const auto& goal : data.Targets) level.goals.push_back({goal.Id, goal.Count});
    for (const auto& item : data.Items) level.others.push_back({item.Id, item.Count});
    for (const auto* list : {&level.goals, &level.others}) {
      for (const Some& some : *list) things += some.count;
    }
    EXPECT_LE(things, 190) << number;
    EXPECT_THAT(data.Targets.size(), testing::AllOf(testing::Ge(1u), testing::Le(4u))) << number;
    double won = levels::GuessOdds(levels::Player::kThoughtful, level, 0, 200, 1).won;
    // Early levels may be easier than their label, but none may be harder: the upper limit starts
    // at 25, the lower one holds from level 1.
    if (number >= 25) EXPECT_LE(won, promised[data.Difficulty].easiest) << number;  // 15 and 20 are steps up to it
    EXPECT_GE(won, promised[data.Difficulty].hardest) << number;
    // Who never looks ahead meets his first wall at the first hard level, and none in a normal one for long.
    double careless = levels::GuessOdds(levels::Player::kCareless, level, 0, 200, 1).won;
    if (number <= 60 && data.Difficulty == fl_Normal) EXPECT_GE(careless, number <= 12 ? 0.7 : 0.25) << number;
    // A normal level sets the count back to 0, any other adds one. Two hard ones side by side
    // would make it 2.
    hard = data.Difficulty == fl_Normal ? 0 : hard + 1;
    EXPECT_LE(hard, 1) << number;  // never two in a row
  }
}

TEST_F(ShippedLevels, TeachEachThingOnce) {
  Orvane_LevelData first = Load(1), undo = Load(9);
  EXPECT_EQ(first.LevelID, 0);
  EXPECT_GE(first.Targets.size(), 2u);
  EXPECT_GE(undo.Items.size(), 3u);  // the guide fills the bar with three that are no goals
  const int last = Last();
  EXPECT_GE(last, 200);
  for (int number = last + 1; number <= LevelConfigLoader::GetLevelMax(); ++number) {
    auto repeat = LevelConfigLoader::GetRepeatLevel(number);
    // Stops here if there is no repeat, because the lines below read it.
    ASSERT_TRUE(repeat) << number;
    // Levels 1 to 14 do not come back, and a repeat leads straight to a level with its own file,
    // so there is no chain to follow.
    EXPECT_THAT(repeat->Level, testing::AllOf(testing::Gt(14), testing::Le(last))) << number;
    EXPECT_EQ(repeat->Difficulty, Load(repeat->Level).Difficulty) << number;
  }
}

}  // namespace
