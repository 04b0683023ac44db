// Tables of the game (levels, entities, online parameters), as it loads them by name.
//
// assets/levels and assets/parameters become Levels_1/ and OnlineParam/, assets/configs and what the toys' recipes say
// about entities becomes Configs/: all enciphered. assets/lists goes to the top as it stands, or packed if it is called
// …_bin. Names lose their extension. JSON is checked, and comments in it go.
#pragma once

#include <string>

namespace data {

void BuildData(const std::string& assets, const std::string& output);

}  // namespace data
