// The publisher's remote settings: merged over the shipped parameters, then the groups of running tests and the
// player's level are taken from them.
#pragma once

#include <string>

namespace PlatformMgr {

inline int VictoryQuitLevel = 0;
inline int UserLevelFloor = 0;  // the lowest user level that is reported

// useTestData: texts that a tester stored win.
void InitOnlineParams(bool useTestData);
std::string GetOnlineParam(const std::string& name, bool useTestData);

void UpdateUserLevel();
int GetLevelMode(int level);  // which variant of a level the publisher wants

}  // namespace PlatformMgr
