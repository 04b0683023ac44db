/*
 * Checks the reward helpers: the texts that show a count, the reading of rewards from pairs of
 * strings, the merging of equal kinds and the random picks. Fixed inputs are compared through
 * tables of cases. Random results are drawn many times and judged by what turns up, or made
 * repeatable with a seed.
 */
#include <gtest/gtest.h>

#include <map>

#include "game/core/prop_config.h"
#include "game/core/random_picks.h"
#include "game/core/reward_tables.h"

// GoogleTest finds PrintTo through the namespace of the type it prints, so this has to stand
// outside the unnamed namespace below.
void PrintTo(const Orvane_PropConfig& reward, std::ostream* out) { *out << NameOf(reward.type) << " " << reward.count; }

namespace {

// Endless kinds hold seconds, the others a plain count. Units that are zero are left out: 90000 =
// 86400 + 3600 gives 1d1h, and 172800 gives just 2d.
TEST(Rewards, CountTexts) {
  const std::pair<Orvane_PropConfig, const char*> cases[] = {
      {{fr_Coin, 2000}, "2000"},
      {{fr_InfinityLife, 900}, "15m"},
      {{fr_InfinityLife, 3600}, "1h"},
      {{fr_InfinityLife, 5400}, "1h30m"},
      {{fr_InfinityLife, 172800}, "2d"},
      {{fr_InfinityLife, 90000}, "1d1h"},
      {{fr_InfinityPreProp1, 900}, "∞15m"},
  };
  for (const auto& [reward, text] : cases) EXPECT_EQ(reward.GetCountText(), text);
}

// For life the size decides the kind: 299 is a number of lives, 300 is already a time in seconds.
// A name may also be a member's number, and upper and lower case differ.
TEST(Rewards, AreReadFromRemoteSettings) {
  const struct {
    const char *name, *count;
    Orvane_PropConfig reward;  // empty: refused
  } cases[] = {
      {"life", "299", {fr_Life, 299}},
      {"life", "300", {fr_InfinityLife, 300}},
      {"coin", "5000", {fr_Coin, 5000}},
      {"clock", "900", {fr_InfinityPreProp2, 900}},
      {"dualkey", "1", {fr_InfinityDoubleCollect, 1}},
      {"6", "2", {fr_Prop1, 2}},
      {"video", "5", {}},
      {"Coin", "5", {}},
      {"3", "5", {}},
      {"coin", "0", {}},
      {"coin", "5x", {}},
      {"coin", "99999999999", {}},
  };
  for (const auto& c : cases) {
    // Starts as a valid reward, so a refused one passes only if ParseReward clears it.
    Orvane_PropConfig reward{fr_Coin, 1};
    EXPECT_EQ(CommonUtil::ParseReward(c.name, c.count, &reward), c.reward.count > 0) << c.name << c.count;
    EXPECT_EQ(reward, c.reward);
  }
}

// The coins add up to 10 + 5 + 1 = 16 in the place of the first, and the order of the kinds stays.
TEST(Rewards, OfOneKindMergeAtTheFirst) {
  std::vector<Orvane_PropConfig> rewards = {{fr_Coin, 10}, {fr_Life, 1}, {fr_Coin, 5}, {fr_Coin, 1}};
  CommonUtil::MergeRewards(rewards);
  EXPECT_EQ(rewards, (std::vector<Orvane_PropConfig>{{fr_Coin, 16}, {fr_Life, 1}}));
}

TEST(Picks, FollowTheirWeights) {
  const std::vector<int> list = {10, 20, 30};
  // Draws 4000 times and counts how often each index came up; -1 stands for no pick, which goes
  // with the value 0.
  auto picks = [&](const std::vector<int>* weights, int limit = -1) {
    std::map<int, int> seen;
    for (int i = 0; i < 4000; ++i) {
      int index = 9;
      int value = CommonUtil::PickWeighted(list, weights, &index, limit);
      EXPECT_EQ(value, index < 0 ? 0 : list[index]);
      ++seen[index];
    }
    return seen;
  };
  std::vector<int> last = {0, 0, 5}, none = {0, 0}, one = {1}, mixed = {3, 1};
  EXPECT_EQ(picks(&last), (std::map<int, int>{{2, 4000}}));
  EXPECT_EQ(picks(&none), (std::map<int, int>{{-1, 4000}}));
  // Values beyond the end of the weights are not drawn.
  EXPECT_EQ(picks(&one), (std::map<int, int>{{0, 4000}}));
  // A weight of 3 out of 4 gives 3000 of 4000 draws. The standard deviation is about 27, so 150
  // leaves ample room for chance.
  EXPECT_NEAR(picks(&mixed)[0], 3000, 150);
  EXPECT_EQ(picks(nullptr, 2).size(), 2u);
  EXPECT_EQ(picks(nullptr, 0).begin()->first, -1);
}

// 200 boxes are enough to meet both the smallest and the largest size, and no empty reward may get
// into the result.
TEST(Picks, BoxesLeaveOutNothingAndSubsetsKeepTheirOrder) {
  size_t smallest = 9, largest = 0;
  for (int i = 0; i < 200; ++i) {
    auto rewards = CommonUtil::PickWeightedRewards(RewardTables::OpenBoxWeights0());
    smallest = std::min(smallest, rewards.size());
    largest = std::max(largest, rewards.size());
    for (const auto& reward : rewards) EXPECT_NE(reward.type, fr_None);
  }
  EXPECT_EQ(smallest, 1u);
  EXPECT_EQ(largest, 3u);
  std::vector<int> some = CommonUtil::PickRandomSubset<int>({1, 2, 3, 4, 5}, 3);
  EXPECT_EQ(some.size(), 3u);
  EXPECT_TRUE(std::is_sorted(some.begin(), some.end()));
  EXPECT_EQ(CommonUtil::PickRandomSubset<int>({1, 2}, 9).size(), 2u);
}

TEST(Picks, ASeedRepeatsAShuffle) {
  auto shuffled = [] {
    // Seeded on each call, so both shuffles start from the same state.
    engine::TheRandom().Seed(7);
    std::vector<int> list = {1, 2, 3, 4, 5, 6, 7, 8};
    CommonUtil::Shuffle(list);
    return list;
  };
  std::vector<int> list = shuffled();
  EXPECT_EQ(list, shuffled());
  EXPECT_FALSE(std::is_sorted(list.begin(), list.end()));
  std::sort(list.begin(), list.end());
  EXPECT_EQ(list, (std::vector<int>{1, 2, 3, 4, 5, 6, 7, 8}));
}

}  // namespace
