// What the generator leaves behind: the levels' files, whose file each level after them plays, and a table for people.
#pragma once

#include <string>
#include <vector>

#include "assetkit/levels/generate.h"

namespace levels {

void WriteLevels(const std::vector<MadeLevel>& levels, const std::string& assets);
void WriteReport(const std::vector<MadeLevel>& levels, const std::string& file);  // below the line "## Figures"

}  // namespace levels
