// Who may come into a team, and when.
#pragma once

#include <string>

#include "engine/app/task.h"

struct Team;

namespace TeamRules {

int OpenLevel();                // from which level there are teams
int LevelCap();                 // the highest entry level that the player may ask of others; his next one lies
constexpr int kLevelStep = 50;  // so much above it
constexpr int kFee = 100;       // coins for founding one
constexpr size_t kShortestName = 3;

double SecondsBarred(const std::string& team);  // below 0: he may come, or come back
const char* WhyNot(const Team& team);           // the key of a hint; null for one that he may join
engine::Task Leave();                           // and bars him for half an hour, if he is out then

}  // namespace TeamRules
