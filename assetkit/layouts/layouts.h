// assets/ui: screens as text. docs/layouts.md says how they are written.
#pragma once

#include <string>

namespace layouts {

// `assets` is the folder of all assets, since layouts show sprites and texts; `build` the build folder. Writes
// build/assets/layouts/TEMPLATE.xml and, for each file, build/generated/ui/FILE_binding.h.
void BuildLayouts(const std::string& assets, const std::string& build);

}  // namespace layouts
