// Which attributes an element may have, and how their values look.
#pragma once

#include <string>

#include "assetkit/layouts/markup.h"

namespace layouts {

// What is wrong with the attributes of such an element; "" when nothing is. Numbers come out with single blanks.
std::string FindFault(const std::string& tag, Attributes& attributes);

// Attributes that name a descendant by path.
bool NamesDescendant(const std::string& attribute);

}  // namespace layouts
