/*
 * Writes a reward as its kind's name and its count with a colon between, and reads it back.
 */
#include "game/core/stored_rewards.h"

#include "engine/data/words.h"
#include "game/core/format.h"

std::string CommonUtil::WriteReward(const Orvane_PropConfig& reward) {
  return FormatText("{0}:{1}", {NameOf(reward.type), reward.count});
}

std::optional<Orvane_PropConfig> CommonUtil::ReadReward(std::string_view word) {
  // The first colon divides, and an unknown kind or unreadable count makes the whole word void.
  size_t colon = word.find(':');
  if (colon == std::string_view::npos) return std::nullopt;
  auto type = ResKindFromName(word.substr(0, colon));
  auto count = engine::ReadNumber<int>(word.substr(colon + 1));
  if (!type || !count) return std::nullopt;
  return Orvane_PropConfig{*type, *count};
}
