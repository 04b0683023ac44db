// A gift for each of seven days in a row; a missed day leads back to the first. The days are counted by
// Orvane_DailyMgr.
#pragma once

#include <vector>

#include "game/core/prop_config.h"

enum class SignDayState { kPast, kToday, kAhead };

namespace SignIn {

inline constexpr int kDays = 7;  // from 1 on

std::vector<Orvane_PropConfig> GiftOf(int day);
SignDayState StateOf(int day);
bool ClaimSignDay(int day);  // false: it is not that day's turn

}  // namespace SignIn
