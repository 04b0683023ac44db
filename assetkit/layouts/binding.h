// The class between a layout and the code of its view: one getter for each element that has a name.
#pragma once

#include <string>
#include <vector>

#include "assetkit/layouts/compile.h"

namespace layouts {

// The header with the bindings of a file's templates; those without a class have none. Throws when two paths would give
// the same getter.
std::string WriteBindings(const std::string& file, const std::vector<Template>& templates);

}  // namespace layouts
