// Tables of the game (levels, entities, online parameters), as it loads them by name.
//
// assets/levels, assets/configs and assets/parameters become Levels_1/, Configs/ and OnlineParam/ and are enciphered;
// assets/lists goes to the top as it stands. What the toys' recipes say about entities joins Configs/. Names lose their
// extension. JSON is checked, and comments in it go.
#pragma once

#include <string>

namespace data {

void BuildData(const std::string& assets, const std::string& output);

}  // namespace data
