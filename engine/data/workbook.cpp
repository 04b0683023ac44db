/*
 * Unpacks the XML parts of a zip archive and lays the cells of the first sheet out as rows of
 * texts; writing goes through libxlsxwriter instead. For reading, shared texts are collected
 * first, because cells refer to them by index, then the sheet is found through the workbook's
 * links and its cells are put where their references say. The archive has one current file at a
 * time, so each part is read to its end before the next.
 */
#include "engine/data/workbook.h"

#include <minizip/unzip.h>
#include <xlsxwriter.h>

#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <memory>
#include <pugixml.hpp>

namespace engine {
namespace {

// Rows and columns beyond these are skipped, so one far reference cannot make the table huge.
constexpr size_t kLargestPart = 64 << 20, kMostRows = 100'000, kMostColumns = 1'000;

// One file of the archive; "" when it is not there.
std::string ReadPart(unzFile archive, const std::string& name) {
  std::string text;
  // The 2 tells minizip to ignore case in the name.
  if (unzLocateFile(archive, name.c_str(), 2) != UNZ_OK || unzOpenCurrentFile(archive) != UNZ_OK) return text;
  char piece[1 << 16];
  for (int read = 0; text.size() < kLargestPart && (read = unzReadCurrentFile(archive, piece, sizeof piece)) > 0;) {
    text.append(piece, static_cast<size_t>(read));
  }
  unzCloseCurrentFile(archive);
  return text;
}

pugi::xml_document ParsePart(unzFile archive, const std::string& name) {
  pugi::xml_document document;
  std::string text = ReadPart(archive, name);
  // pugixml copies the buffer here, so the text may go afterwards. The second flag keeps a text
  // that is a single blank, which would otherwise be dropped.
  document.load_buffer(text.data(), text.size(), pugi::parse_default | pugi::parse_ws_pcdata_single);
  return document;
}

// The sheet that stands first, whatever its file is called.
std::string FindFirstSheet(unzFile archive) {
  // Missing nodes are empty in pugixml, so a broken chain ends as "xl/" and the caller then finds
  // no sheet.
  auto workbook = ParsePart(archive, "xl/workbook.xml"), links = ParsePart(archive, "xl/_rels/workbook.xml.rels");
  auto id = workbook.child("workbook").child("sheets").child("sheet").attribute("r:id");
  std::string target = links.child("Relationships")
                           .find_child_by_attribute("Relationship", "Id", id.value())
                           .attribute("Target")
                           .value();
  // "worksheets/a.xml" counts from xl/; "/xl/worksheets/a.xml" counts from the root, and names in
  // the archive have no leading slash.
  return target.starts_with('/') ? target.substr(1) : "xl/" + target;
}

// A text may stand in several runs.
std::string TextOf(pugi::xml_node item) {
  std::string text = item.child("t").text().get();
  for (auto run : item.children("r")) text += run.child("t").text().get();
  return text;
}

// "C7": the third column.
size_t ColumnOf(const char* place) {
  size_t column = 0;
  for (; *place >= 'A' && *place <= 'Z' && column < kMostColumns; ++place) {
    // "AB7": A gives 1, then B gives 1 * 26 + 2 = 28, and the digit ends it. No capitals give 0,
    // which the caller skips.
    column = column * 26 + static_cast<size_t>(*place - 'A' + 1);
  }
  return column;
}

}  // namespace

std::optional<Table> ReadWorkbook(const std::string& path, std::string* error) {
  std::unique_ptr<void, int (*)(void*)> archive(unzOpen(path.c_str()), unzClose);
  if (!archive) {
    *error = path + " is missing, or no workbook";
    return std::nullopt;
  }
  std::vector<std::string> texts;
  auto shared = ParsePart(archive.get(), "xl/sharedStrings.xml");
  for (auto item : shared.child("sst").children("si")) texts.push_back(TextOf(item));
  auto document = ParsePart(archive.get(), FindFirstSheet(archive.get()));
  auto rows = document.child("worksheet").child("sheetData");
  if (!rows) {
    *error = path + " has no sheet";
    return std::nullopt;
  }
  Table sheet;
  for (auto row : rows.children("row")) {
    // A row without a number follows the last one. After 2 rows, number 5 makes rows 3 and 4
    // empty.
    size_t number = row.attribute("r").as_ullong(sheet.size() + 1);
    if (number == 0 || number > kMostRows) continue;
    if (sheet.size() < number) sheet.resize(number);
    auto& cells = sheet[number - 1];
    for (auto cell : row.children("c")) {
      size_t column = cell.attribute("r") ? ColumnOf(cell.attribute("r").value()) : cells.size() + 1;
      if (column == 0 || column > kMostColumns) continue;
      if (cells.size() < column) cells.resize(column);
      std::string value = cell.child("v").text().get();
      if (std::strcmp(cell.attribute("t").value(), "s") == 0) {
        // For this type the value is an index into the shared texts, not the text itself.
        size_t index = std::strtoull(value.c_str(), nullptr, 10);
        value = index < texts.size() ? texts[index] : "";
      }
      cells[column - 1] = cell.child("is") ? TextOf(cell.child("is")) : value;
    }
  }
  return sheet;
}

bool WriteWorkbook(const std::string& path, const Table& sheet) {
  // The rename comes only after the new file was closed without an error, so a failure before it
  // leaves the old file alone.
  std::string fresh = path + ".new";
  lxw_workbook* workbook = workbook_new(fresh.c_str());
  lxw_worksheet* worksheet = workbook_add_worksheet(workbook, nullptr);
  for (size_t row = 0; row < sheet.size(); ++row) {
    for (size_t column = 0; column < sheet[row].size(); ++column) {
      const std::string& text = sheet[row][column];
      if (text.empty()) continue;
      auto r = static_cast<lxw_row_t>(row);
      auto c = static_cast<lxw_col_t>(column);
      double number = std::strtod(text.c_str(), nullptr);
      char written[32];
      // Only a text that prints back exactly becomes a number: "1.5" does, while "007" would
      // return as "7" and so stays a text.
      std::snprintf(written, sizeof written, "%.15g", number);
      text == written ? worksheet_write_number(worksheet, r, c, number, nullptr)
                      : worksheet_write_string(worksheet, r, c, text.c_str(), nullptr);
    }
  }
  return workbook_close(workbook) == LXW_NO_ERROR && std::rename(fresh.c_str(), path.c_str()) == 0;
}

}  // namespace engine
