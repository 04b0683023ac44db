// For the level editor and the entity tool: levels, toys and their places as spreadsheets of the working folder, and
// what else only tools ask.
//
// An import that finds no sheet, no rows or a wrong cell says so and keeps what it did not reach. Each returns "" when
// it is done, else what went wrong.
#pragma once

#include <string>
#include <vector>

#include "engine/data/workbook.h"
#include "game/state/level_config.h"

std::string WriteSheet(const std::string& name, const engine::Table& sheet);  // Configs/NAME

namespace LevelConfigLoader {

std::string ImportLevelSheet();  // Configs/Levels.xlsx; writes only the levels that changed
std::string ExportLevelSheet();

}  // namespace LevelConfigLoader

namespace EntityConfigMgr {

std::string ImportEntitySheet();  // Configs/Entity.xlsx
std::string ExportEntitySheet();
std::string ImportAdjustSheet();  // Configs/AdjustEntity.xlsx
std::string ExportAdjustSheet();

// Puts toys that exist in the place of those that don't, if possible with a tag that the level's other toys have.
struct Repair {
  int replaced = 0, unresolved = 0;
};
Repair RepairLevelIds(Orvane_LevelData& level);

// Of the finest model; 0 and 0 for an unknown toy.
struct MeshSize {
  int vertices = 0, faces = 0;
};
MeshSize GetMeshInfo(const std::string& id);

// Toys that somebody wants removed: Configs/DeleteEntity.txt, one a line.
std::vector<std::string> GetDeleteList();
bool AddToDeleteList(const std::string& id);  // false when it cannot be written

}  // namespace EntityConfigMgr
