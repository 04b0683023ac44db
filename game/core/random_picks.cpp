/*
 * Draws random vectors, places in weighted lists and rewards. PickIndex does the weighted draw,
 * and the reward functions and RandomBetweenPicked build on it, so its -1 for "nothing" has to be
 * handled or passed on by them. Adding, dropping or reordering a draw changes what a given seed
 * produces afterwards.
 */
#include "game/core/random_picks.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace CommonUtil {

glm::vec3 RandomVector3(float low, float high) {
  engine::Random& random = engine::TheRandom();
  // Separate variables fix the order of the draws as x, y, z.
  float x = random.Float(low, high), y = random.Float(low, high), z = random.Float(low, high);
  return {x, y, z};
}

glm::vec2 RandomVector2(float low, float high) {
  engine::Random& random = engine::TheRandom();
  float x = random.Float(low, high), y = random.Float(low, high);
  return {x, y};
}

glm::vec2 RandomDirection2() {
  float angle = engine::TheRandom().Float(0, 6.2831855f);
  return {std::cos(angle), std::sin(angle)};
}

int PickIndex(int count, const std::vector<int>* weights) {
  if (count <= 0) return -1;
  if (!weights) return engine::TheRandom().Int(0, count);
  int weighted = std::min(count, static_cast<int>(weights->size()));
  int total = std::accumulate(weights->begin(), weights->begin() + weighted, 0);
  // Walks the weights until the draw is used up. Weights 6, 3, 1 give a draw from 0 to 9; a 7
  // becomes 1, then -2, so index 1 is picked. A weight of 0 cannot push the rest below zero, so
  // its place is passed over.
  int rest = engine::TheRandom().Int(0, total);
  for (int i = 0; i < weighted; ++i) {
    rest -= (*weights)[i];
    if (rest < 0) return i;
  }
  return -1;
}

int RandomBetweenPicked(const std::vector<int>& values, const std::vector<int>& weights) {
  int index = -1;
  int value = PickWeighted(values, &weights, &index);
  // The last value has no successor and is returned as it is. Otherwise the + 1 lets the next
  // value itself come up: for 10, 20, 50 with 20 picked, the result is 20 to 50.
  if (index >= static_cast<int>(values.size()) - 1) return value;
  return engine::TheRandom().Int(value, values[index + 1] + 1);
}

Orvane_PropConfig PickWeightedReward(const std::vector<Orvane_PropConfigWeight>& outcomes) {
  std::vector<int> weights;
  for (const auto& outcome : outcomes) weights.push_back(outcome.weight);
  int picked = PickIndex(static_cast<int>(outcomes.size()), &weights);
  return picked < 0 ? Orvane_PropConfig() : Orvane_PropConfig{outcomes[picked].type, outcomes[picked].count};
}

std::vector<Orvane_PropConfig> PickWeightedRewards(const std::vector<std::vector<Orvane_PropConfigWeight>>& lists) {
  std::vector<Orvane_PropConfig> rewards;
  for (const auto& outcomes : lists) {
    Orvane_PropConfig reward = PickWeightedReward(outcomes);
    // Catches both a picked "nothing" outcome and a list without a chance, since both come back as
    // fr_None. Lists may give the same kind twice; it is not merged here.
    if (reward.type != fr_None) rewards.push_back(reward);
  }
  return rewards;
}

}  // namespace CommonUtil
