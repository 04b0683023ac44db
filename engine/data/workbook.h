// Spreadsheets (.xlsx) for tables that people edit: the first sheet of a workbook, as rows of texts. Formulas and looks
// are not read.
#pragma once

#include <optional>
#include <string>
#include <vector>

namespace engine {

using Table = std::vector<std::vector<std::string>>;

// None, and why, for a file that is missing or no workbook. Rows are as long as their last cell.
std::optional<Table> ReadWorkbook(const std::string& path, std::string* error);
// Plain numbers become numbers, and read as they were written. The old file stays when the new one cannot be written.
bool WriteWorkbook(const std::string& path, const Table& sheet);

}  // namespace engine
