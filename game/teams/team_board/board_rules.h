// What the player may ask of his team, and what its board pays him.
#pragma once

#include <string>

#include "game/core/prop_config.h"

namespace BoardRules {

constexpr int kMostMails = 10;  // lives that wait for him: then he asks for no more
constexpr int kHelpCoins = 5;

// Every four hours, counted from a request that arrived.
double SecondsToNextRequest();  // 0 or less: he may ask
void RequestLives();

// Each pays in the frame of the deed, once for each message.
bool GiveLife(const std::string& message);  // true: he got his coins
// His share; fr_None for none. Its event is held back: whoever shows it tells the counters.
Orvane_PropConfig TakeGift(const std::string& message);

}  // namespace BoardRules
