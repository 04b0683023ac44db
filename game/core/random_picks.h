// Chance, as the game's rules use it. All of it draws from the one random source, in the order written here, so a seed
// repeats a game.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <utility>
#include <vector>

#include "engine/data/random.h"
#include "game/core/prop_config.h"

namespace CommonUtil {

glm::vec3 RandomVector3(float low, float high);
glm::vec2 RandomVector2(float low, float high);
glm::vec2 RandomDirection2();  // of length 1

// Not a fair shuffle: every place swaps with any place. Levels rely on it.
template <class T>
void Shuffle(std::vector<T>& list) {
  int count = static_cast<int>(list.size());
  for (int i = 0; i < count; ++i) {
    int j = engine::TheRandom().Int(0, count);
    if (j != i) std::swap(list[i], list[j]);
  }
}

// A place among the first `count`: by weight, or any when there are no weights. A place without a weight counts 0; -1
// when nothing has a chance.
int PickIndex(int count, const std::vector<int>* weights = nullptr);

// An element of the list, or of its first `limit` elements; an empty T, and index -1, when nothing has a chance.
template <class T>
T PickWeighted(const std::vector<T>& list, const std::vector<int>* weights, int* index = nullptr, int limit = -1) {
  int count = static_cast<int>(list.size());
  int picked = PickIndex(limit >= 0 && limit < count ? limit : count, weights);
  if (index) *index = picked;
  return picked < 0 ? T() : list[picked];
}

// A whole number from the picked value up to the value after it.
int RandomBetweenPicked(const std::vector<int>& values, const std::vector<int>& weights);

// Any n elements, in their old order.
template <class T>
std::vector<T> PickRandomSubset(std::vector<T> source, int n) {
  while (!source.empty() && static_cast<int>(source.size()) > n) {
    source.erase(source.begin() + engine::TheRandom().Int(0, static_cast<int>(source.size())));
  }
  return source;
}

Orvane_PropConfig PickWeightedReward(const std::vector<Orvane_PropConfigWeight>& outcomes);
// One pick from each list, without those that give nothing.
std::vector<Orvane_PropConfig> PickWeightedRewards(const std::vector<std::vector<Orvane_PropConfigWeight>>& lists);

}  // namespace CommonUtil
