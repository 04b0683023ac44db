// Figures with bones: checked, and taken over as they are written.
#pragma once

#include <string>

namespace figures {

void BuildFigures(const std::string& assets, const std::string& output);

}  // namespace figures
