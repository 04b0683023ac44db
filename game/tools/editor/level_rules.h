// What the level editor reckons and changes by itself.
#pragma once

#include <string>

#include "game/state/config_tools.h"

namespace EditorRules {

// What is drawn at a factor. Goals come as often as they are wanted, whatever the factor.
EntityConfigMgr::MeshSize CountEntityMesh(const Orvane_LevelEntityInfo& entity, float scale);
EntityConfigMgr::MeshSize CountLevelMesh(const Orvane_LevelData& level, float scale);

// Goals and other toys change places, if possible with one that has a tag in common; the counts stay. Of three goals
// and more one keeps its toy.
void SwapGoals(Orvane_LevelData& level);

// Toys and tags that the level names and nobody knows: "Food_apple, !fruit".
std::string FindUnknown(const Orvane_LevelData& level);

// Configs/ModeScales.xlsx: every level with its factors and what they cost. "" or what went wrong.
std::string ExportScaleSheet();

}  // namespace EditorRules
