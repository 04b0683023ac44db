/*
 * Reckons what a level costs to draw, trades its goals for other toys, and looks for names that
 * the configuration lacks. The costs build on each other: the sheet asks for whole levels, a level
 * adds up its entries, and an entry multiplies the size of one model, which is looked up once and
 * then kept. Only SwapGoals changes the level it is given.
 */
#include "game/tools/editor/level_rules.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/data/random.h"
#include "game/core/format.h"
#include "game/state/entity_config.h"

namespace EditorRules {
namespace {

using EntityConfigMgr::MeshSize;

// Models do not change while the game runs.
MeshSize MeshOf(const std::string& id) {
  static std::map<std::string, MeshSize> known;
  auto found = known.find(id);
  if (found == known.end()) {
    // A placeholder names no model yet, so it counts as nothing instead of being looked up.
    MeshSize size = EntityConfigMgr::IsPlaceholder(id) ? MeshSize{} : EntityConfigMgr::GetMeshInfo(id);
    found = known.emplace(id, size).first;
  }
  return found->second;
}

bool ShareTag(const std::string& one, const std::string& other) {
  const auto *tags = EntityConfigMgr::GetTagsOfEntity(one), *others = EntityConfigMgr::GetTagsOfEntity(other);
  // A toy without a tag list shares nothing, not even with another such toy.
  return tags && others && std::ranges::find_first_of(*tags, *others) != tags->end();
}

}  // namespace

MeshSize CountEntityMesh(const Orvane_LevelEntityInfo& entity, float scale) {
  MeshSize one = MeshOf(entity.Id);
  // Only whole triples count, and they are scaled as triples: 10 toys make 3, a factor of 1.5
  // gives 4.5, which becomes 4, so 12 toys are reckoned.
  int triples = static_cast<int>(std::nearbyint(static_cast<float>(entity.Count / 3) * scale));  // halves to even
  return {3 * triples * one.vertices, 3 * triples * one.faces};
}

MeshSize CountLevelMesh(const Orvane_LevelData& level, float scale) {
  MeshSize all;
  auto add = [&all](const std::vector<Orvane_LevelEntityInfo>& list, float factor) {
    for (const auto& entity : list) {
      MeshSize size = CountEntityMesh(entity, factor);
      all.vertices += size.vertices;
      all.faces += size.faces;
    }
  };
  add(level.Targets, 1);
  add(level.Items, scale);
  return all;
}

void SwapGoals(Orvane_LevelData& level) {
  engine::Random& random = engine::TheRandom();
  // Pointers into the level's own lists. They stay valid because only ids are exchanged and
  // neither list grows or shrinks.
  std::vector<Orvane_LevelEntityInfo*> goals, free;
  for (auto& goal : level.Targets) goals.push_back(&goal);
  for (auto& item : level.Items) free.push_back(&item);
  if (goals.size() > 2) goals.erase(goals.begin() + random.Int(0, static_cast<int>(goals.size())));
  for (Orvane_LevelEntityInfo* goal : goals) {
    // With fewer other toys than goals, the goals left over keep theirs.
    if (free.empty()) return;
    auto item = std::ranges::find_if(free, [&](auto* other) { return ShareTag(goal->Id, other->Id); });
    if (item == free.end()) item = free.begin() + random.Int(0, static_cast<int>(free.size()));
    std::swap(goal->Id, (*item)->Id);
    // A used entry now holds the goal's former toy; left in the list, it could be handed to the
    // next goal.
    free.erase(item);
  }
}

std::string FindUnknown(const Orvane_LevelData& level) {
  std::string unknown;
  const auto& tags = EntityConfigMgr::GetEntityList().Tags;
  for (const auto* list : {&level.Targets, &level.Items}) {
    for (const auto& [id, count] : *list) {
      std::string tag;
      bool open = EntityConfigMgr::ParsePlaceholder(id, &tag);
      // A placeholder without a tag is open to any toy and therefore always known; one with a tag
      // needs that tag in the list.
      bool known = open ? tag.empty() || std::ranges::find(tags, tag) != tags.end()
                        : EntityConfigMgr::FindEntityConfig(id) != nullptr;
      if (!known) unknown += (unknown.empty() ? "" : ", ") + id;
    }
  }
  return unknown;
}

std::string ExportScaleSheet() {
  constexpr int kScales = 4;
  engine::Table sheet = {{"关卡"}};
  for (int i = 1; i <= kScales; ++i) {
    for (const char* column : {"系数_{0}", "总定点数_{0}", "总面数_{0}"}) sheet[0].push_back(FormatText(column, {i}));
  }
  LevelConfigLoader::ForEachLevel([&](int number, int variant, const Orvane_LevelData& level) {
    if (variant > 0) return;
    std::vector<std::string>& row = sheet.emplace_back();
    row.push_back(std::to_string(number));
    for (size_t i = 0; i < kScales; ++i) {
      bool set = i < level.ModeScales.size();
      // A level may have fewer than four factors. A missing one leaves its cell empty, but the
      // costs are still reckoned at 1, so the columns stay in line with the headings.
      MeshSize size = CountLevelMesh(level, set ? level.ModeScales[i] : 1);
      row.push_back(set ? FormatText("{0}", {level.ModeScales[i]}) : "");
      row.push_back(std::to_string(size.vertices));
      row.push_back(std::to_string(size.faces));
    }
  });
  return WriteSheet("ModeScales.xlsx", sheet);
}

}  // namespace EditorRules
