// What the device speaks.
#pragma once

#include <string>

namespace engine {

// The player's first language and country, such as "en_US" or "zh_TW"; "" when the system tells nothing.
std::string SystemLocale();

}  // namespace engine
