/*
 * Turns spreadsheets into level, toy and placement configuration and back, and holds helpers for
 * repairing levels and listing toys to delete. Imports read a sheet with ReadSheet and pick cells
 * by position; exports build a table and hand it to WriteSheet. In the level and placement imports
 * a wrong number throws inside the row and becomes a message with the row's number. Levels are
 * saved row by row, while toys and placements are collected in full before anything is replaced.
 */
#include "game/state/config_tools.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "engine/data/mesh_file.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/words.h"
#include "game/core/format.h"
#include "game/core/log.h"
#include "game/core/res_mgr.h"
#include "game/state/entity_config.h"

namespace {

using Row = std::vector<std::string>;

// The error is ignored on purpose of the signature: this overload doesn't throw, and a folder that
// couldn't be made is left for the caller's own read or write to meet.
std::string ConfigFile(const std::string& name) {
  std::string folder = engine::paths::Home() + "/Configs/";
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  return folder + name;
}

// The rows after the header; an empty sheet is a mistake too.
std::string ReadSheet(const std::string& name, engine::Table* sheet) {
  std::string error;
  // On success the sheet has a header and at least one more row, which is why the callers use
  // sheet[0] unchecked. This counts on ReadWorkbook filling the error whenever it returns nothing.
  auto read = engine::ReadWorkbook(ConfigFile(name), &error);
  if (read && read->size() < 2) error = name + " has no rows";
  if (error.empty()) *sheet = std::move(*read);
  return error;
}

// Rows may be shorter than the header; a cell beyond the end reads as empty.
std::string Cell(const Row& row, size_t column) { return column < row.size() ? row[column] : std::string(); }

// Only an empty cell gets the default. With a default of 60, an empty cell gives 60, but "abc"
// throws, so a typing mistake never turns silently into a default.
template <class T>
T Read(const std::string& text, T if_empty) {
  if (text.empty()) return if_empty;
  std::optional<T> number = engine::ReadNumber<T>(text);
  if (!number) throw std::invalid_argument("no number: " + text);
  return *number;
}

std::string Number(float value) { return FormatText("{0}", {value}); }

}  // namespace

std::string WriteSheet(const std::string& name, const engine::Table& sheet) {
  return engine::WriteWorkbook(ConfigFile(name), sheet) ? "" : name + " cannot be written";
}

// --- Levels ----------------------------------------------------------------------------------------------------------

namespace LevelConfigLoader {
namespace {

constexpr size_t kFirstScale = 6;  // after ID, Versioin, Difficulty, Duration, Assist and Ease

// How often the columns of a numbered group stand in the header.
size_t CountColumns(const Row& header, const char* name, const char* second = nullptr) {
  auto stands = [&](const char* column, int n) {
    return std::ranges::find(header, FormatText(column, {n})) != header.end();
  };
  // Counts from 1 up to the first gap: with ModeScale_1, ModeScale_2 and ModeScale_4 the result is
  // 2. For a pair, both columns of a number must be there.
  int n = 1;
  while (stands(name, n) && (!second || stands(second, n))) ++n;
  return static_cast<size_t>(n - 1);
}

// A pair lacking its id or its number is left out. The export fills unused places with an empty id
// and "0", so these disappear again on import.
std::vector<Orvane_LevelEntityInfo> ReadPairs(const Row& row, size_t first, size_t count) {
  std::vector<Orvane_LevelEntityInfo> list;
  for (size_t column = first; column < first + 2 * count; column += 2) {
    std::string id = Cell(row, column), number = Cell(row, column + 1);
    if (!id.empty() && !number.empty()) list.push_back({id, Read(number, 0)});
  }
  return list;
}

void ImportRow(const Row& row, size_t scales, size_t targets, size_t items) {
  std::string id = Cell(row, 0);
  // "12_3" gives level 12, variant 3. In "12" there is no line, so both positions are cut to the
  // length 2 and the variant is read from an empty text as 0; without the cut, substr would throw.
  size_t line = std::min(id.find('_'), id.size());
  int number = Read(id.substr(0, line), 0), variant = Read(id.substr(std::min(line + 1, id.size())), 0);

  Orvane_LevelData level;
  level.LevelID = number;
  level.Versioin = Cell(row, 1);
  // An empty difficulty counts as Normal, but an unknown name stops the import.
  auto difficulty = DifficultyFromName(Cell(row, 2).empty() ? "Normal" : Cell(row, 2));
  if (!difficulty) throw std::invalid_argument("no difficulty: " + Cell(row, 2));
  level.Difficulty = *difficulty;
  level.Duration = Read(Cell(row, 3), 60);
  level.Assist = Read(Cell(row, 4), 0);
  level.Ease = Read(Cell(row, 5), 0);
  for (size_t column = kFirstScale; column < kFirstScale + scales; ++column) {
    if (!Cell(row, column).empty()) level.ModeScales.push_back(Read(Cell(row, column), 0.0f));
  }
  // The groups must stand in the order scales, targets, items, since only their counts are taken
  // from the header. With 4 scales and 2 targets, the targets fill columns 10 to 13 and the items
  // begin at column 14, counted from 0.
  level.Targets = ReadPairs(row, kFirstScale + scales, targets);
  level.Items = ReadPairs(row, kFirstScale + scales + 2 * targets, items);

  auto old = LoadLevelData(number, variant);
  // Has to happen before the comparison below, or this level would count as changed at every
  // import.
  if (old && old->LevelID == 0) level.LevelID = 0;  // the first level of all stays what it is
  std::string reason;
  // An empty optional differs from any level, so one that wasn't found is saved as new, while an
  // equal one isn't written.
  if (old != level && !SaveLevelData(level, variant, number, &reason)) throw std::runtime_error(reason);
}

}  // namespace

std::string ImportLevelSheet() {
  engine::Table sheet;
  if (std::string error = ReadSheet("Levels.xlsx", &sheet); !error.empty()) return error;
  size_t scales = CountColumns(sheet[0], "ModeScale_{0}");
  size_t targets = CountColumns(sheet[0], "Targets_{0}_Type", "Targets_{0}_Num");
  size_t items = CountColumns(sheet[0], "Items_{0}_Type", "Items_{0}_Num");
  for (size_t row = 1; row < sheet.size(); ++row) {
    if (Cell(sheet[row], 0).empty()) continue;
    try {
      ImportRow(sheet[row], scales, targets, items);
    } catch (const std::exception& error) {
      // Stops at the first bad row; levels saved from earlier rows stay saved. The index counts
      // from 0 and spreadsheets from 1, so index 1 is reported as row 2.
      return FormatText("导出第{0}行时候出现错误，msg:{1}", {row + 1, error.what()});
    }
  }
  return "";
}

std::string ExportLevelSheet() {
  // A first pass finds the longest list of each kind, so that every row can be filled up to the
  // same columns.
  size_t scales = 0, targets = 0, items = 0;
  ForEachLevel([&](int, int, const Orvane_LevelData& level) {
    scales = std::max(scales, level.ModeScales.size());
    targets = std::max(targets, level.Targets.size());
    items = std::max(items, level.Items.size());
  });
  // Without this, a set of levels that has no scales would give a sheet with no column to enter
  // one.
  if (scales == 0) scales = 4;

  engine::Table sheet = {{"ID", "Versioin", "Difficulty", "Duration", "Assist", "Ease"}};
  // Writes all columns of number 1, then those of number 2, so type and count stand side by side
  // as ReadPairs expects.
  auto head = [&](size_t count, std::initializer_list<const char*> columns) {
    for (size_t n = 1; n <= count; ++n) {
      for (const char* column : columns) sheet[0].push_back(FormatText(column, {n}));
    }
  };
  head(scales, {"ModeScale_{0}"});
  head(targets, {"Targets_{0}_Type", "Targets_{0}_Num"});
  head(items, {"Items_{0}_Type", "Items_{0}_Num"});

  ForEachLevel([&](int number, int variant, const Orvane_LevelData& level) {
    // Variant 0 has no suffix: level 12 is written as "12" and its variant 3 as "12_3", the form
    // that ImportRow takes apart.
    Row row = {std::to_string(number) + (variant > 0 ? "_" + std::to_string(variant) : ""),
               level.Versioin,
               std::string(NameOf(level.Difficulty)),
               std::to_string(level.Duration),
               std::to_string(level.Assist),
               std::to_string(level.Ease)};
    for (size_t i = 0; i < scales; ++i) {
      // A negative scale is written as an empty cell, just like one that the level doesn't have.
      bool set = i < level.ModeScales.size() && level.ModeScales[i] >= 0;
      row.push_back(set ? Number(level.ModeScales[i]) : "");
    }
    auto add = [&](const std::vector<Orvane_LevelEntityInfo>& list, size_t count) {
      for (size_t i = 0; i < count; ++i) {
        row.push_back(i < list.size() ? list[i].Id : "");
        row.push_back(i < list.size() ? std::to_string(list[i].Count) : "0");
      }
    };
    add(level.Targets, targets);
    add(level.Items, items);
    sheet.push_back(row);
  });
  return WriteSheet("Levels.xlsx", sheet);
}

}  // namespace LevelConfigLoader

// --- Toys ------------------------------------------------------------------------------------------------------------

namespace EntityConfigMgr {

std::string ImportEntitySheet() {
  engine::Table sheet;
  if (std::string error = ReadSheet("Entity.xlsx", &sheet); !error.empty()) return error;
  constexpr size_t kFirstTag = 3;  // after Id, picture and type
  // The min keeps the range valid when the header has fewer than three columns; there are then no
  // tags.
  Row tags(sheet[0].begin() + static_cast<ptrdiff_t>(std::min(kFirstTag, sheet[0].size())), sheet[0].end());
  auto list = nlohmann::ordered_json::array();
  std::set<std::string> ids;
  for (size_t number = 1; number < sheet.size(); ++number) {
    const Row& row = sheet[number];
    std::string id = Cell(row, 0);
    if (id.empty()) continue;
    // The first row with an id wins; later ones are logged and skipped without stopping the
    // import.
    if (!ids.insert(id).second) {
      GameLog::LogFormat("第{0}行，重复ID {1}", number + 1, id);
      continue;
    }
    Row own;
    for (size_t i = 0; i < tags.size(); ++i) {
      // Any text in the cell sets the tag, and its name comes from the header: "x" in column 4,
      // counted from 0, gives tags[1].
      if (!Cell(row, kFirstTag + i).empty()) own.push_back(tags[i]);
    }
    // Unlike Read, atoi reports nothing: an empty type or one that isn't a number becomes 0.
    list.push_back({{"id", id}, {"Type", std::atoi(Cell(row, 2).c_str())}, {"Tags", own}});
  }
  if (list.empty()) return "Entity.xlsx names no toy";
  std::string text = nlohmann::ordered_json{{"List", list}, {"Tags", tags}}.dump();
  GameLog::Log(text);
  if (!WriteConfigFile("Entity", text)) return "Configs/Entity.bytes cannot be written";
  // The file is written first, so the reload brings the new toys into the running tool. An earlier
  // return leaves the loaded list as it was.
  Reload();
  return "";
}

std::string ExportEntitySheet() {
  const auto& tags = GetEntityList().Tags;
  Row used = LevelConfigLoader::GetEntityIdsFromLevel(1);
  engine::Table sheet = {{"Id", "图片", "类型"}};
  sheet[0].insert(sheet[0].end(), tags.begin(), tags.end());
  for (const std::string& id : Orvane_ResMgr::GetInstance().AllEntityIds()) {
    // The picture stays empty, and the type is worked out from the used ids rather than copied
    // from the configuration. A toy without configuration still gets its row, with no tags set.
    Row row = {id, "", std::ranges::find(used, id) != used.end() ? "1" : "0"};
    const Orvane_EntityConfig* entity = FindEntityConfig(id);
    for (const std::string& tag : tags) {
      row.push_back(entity && std::ranges::find(entity->Tags, tag) != entity->Tags.end() ? tag : "");
    }
    sheet.push_back(row);
  }
  return WriteSheet("Entity.xlsx", sheet);
}

std::string ImportAdjustSheet() {
  engine::Table sheet;
  if (std::string error = ReadSheet("AdjustEntity.xlsx", &sheet); !error.empty()) return error;
  AdjustEntityDataList list;
  for (size_t i = 1; i < sheet.size(); ++i) {
    const Row& row = sheet[i];
    if (Cell(row, 0).empty()) continue;
    // Missing positions and rotations count as 0, but a missing scale as 1, so that an empty cell
    // doesn't shrink the toy to nothing.
    auto number = [&](size_t column, float if_empty = 0) { return Read(Cell(row, column), if_empty); };
    try {
      list.push_back({row[0], number(1), number(2), number(3), number(4), number(5), number(6), number(7, 1)});
    } catch (const std::invalid_argument& error) {
      return FormatText("AdjustEntity.xlsx, row {0}: {1}", {i + 1, error.what()});
    }
  }
  if (list.empty()) return "AdjustEntity.xlsx names no toy";
  // Reached only when every row could be read, so a wrong cell leaves the old placements
  // untouched.
  ReplaceAdjustData(std::move(list));
  return SaveAdjustData() ? "" : "Configs/AdjustEntity.bytes cannot be written";
}

std::string ExportAdjustSheet() {
  engine::Table sheet = {{"Name", "PosX", "PosY", "PosZ", "RotX", "RotY", "RotZ", "Scale"}};
  for (const auto& data : GetAdjustList()) {
    sheet.push_back({data.Name, Number(data.PosX), Number(data.PosY), Number(data.PosZ), Number(data.RotX),
                     Number(data.RotY), Number(data.RotZ), Number(data.Scale)});
  }
  return WriteSheet("AdjustEntity.xlsx", sheet);
}

// --- Repairs ---------------------------------------------------------------------------------------------------------

Repair RepairLevelIds(Orvane_LevelData& level) {
  // The first pass collects the existing toys, their tags and pointers to the unknown ids; the
  // second writes replacements through those pointers. They stay valid because neither list
  // changes its size in between. Tags are kept with repeats, so one that two toys share is twice
  // as likely to be drawn.
  Ids known, tags;
  std::vector<std::string*> unknown;
  for (auto* list : {&level.Targets, &level.Items}) {
    for (auto& entry : *list) {
      if (!FindEntityConfig(entry.Id)) {
        unknown.push_back(&entry.Id);
        continue;
      }
      known.push_back(entry.Id);
      const auto* own = GetTagsOfEntity(entry.Id);
      if (own) tags.insert(tags.end(), own->begin(), own->end());
    }
  }
  // Every unknown id starts as unresolved and is moved over when replaced. With three unknown ids,
  // one of them a placeholder, and two replacements found, the result is 2 replaced and 1
  // unresolved.
  Repair repair{0, static_cast<int>(unknown.size())};
  for (auto id = unknown.rbegin(); id != unknown.rend(); ++id) {
    if (IsPlaceholder(**id)) continue;
    std::string found;
    if (!tags.empty()) {
      found = PickRandomEntityByTag(tags[engine::TheRandom().Int(0, static_cast<int>(tags.size()))], known);
    }
    // The general pool is asked when there are no tags or the drawn tag gave nothing. If that
    // fails too, the id stays as it is.
    if (found.empty()) found = PickFromRandomPool(known);
    if (found.empty()) continue;
    **id = found;
    known.push_back(found);
    ++repair.replaced;
    --repair.unresolved;
  }
  return repair;
}

MeshSize GetMeshInfo(const std::string& id) {
  std::string error;
  auto mesh = engine::ReadMesh(engine::paths::Assets() + "/toys/" + id + ".mesh", &error);
  if (!mesh || mesh->levels.empty()) {
    GameLog::LogFormat("未找到元素{0}的Mesh信息", id);
    return {};
  }
  // Three indices make a face: 300 solid and 60 clear ones give 120.
  return {static_cast<int>(mesh->vertices.size()),
          static_cast<int>((mesh->levels[0].solid.count + mesh->levels[0].clear.count) / 3)};
}

std::vector<std::string> GetDeleteList() {
  std::string text;
  // The result isn't checked: a file that doesn't exist leaves the text empty, and so the list.
  engine::paths::ReadFile(ConfigFile("DeleteEntity.txt"), &text);
  std::erase(text, '\r');
  std::vector<std::string> ids;
  for (size_t start = 0, end = 0; start < text.size(); start = end + 1) {
    // The min lets the last line count without a line break at its end. Empty lines are skipped:
    // "a", a blank line and "b" give two ids.
    end = std::min(text.find('\n', start), text.size());
    if (end > start) ids.push_back(text.substr(start, end - start));
  }
  return ids;
}

bool AddToDeleteList(const std::string& id) {
  Ids ids = GetDeleteList();
  if (std::ranges::find(ids, id) != ids.end()) return true;
  std::string text;
  for (const std::string& each : ids) text += each + "\n";
  // Writes the whole file anew, with no line break after the last id.
  return engine::paths::WriteFile(ConfigFile("DeleteEntity.txt"), text + id);
}

}  // namespace EntityConfigMgr
