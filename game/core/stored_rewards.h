// Rewards as the game stores them, a word each: "Coin:1000".
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "game/core/prop_config.h"

namespace CommonUtil {

std::string WriteReward(const Orvane_PropConfig& reward);
std::optional<Orvane_PropConfig> ReadReward(std::string_view word);

}  // namespace CommonUtil
