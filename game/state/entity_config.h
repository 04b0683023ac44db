// What is known of the toys besides their models: tags by which levels ask for them, and how each lies in a slot.
//
// The catalogue comes from the toys' recipes. On desktops a file that the tools wrote into the working folder wins.
// What is missing or broken is complained about once, and the game goes on without it: picks give an empty id.
#pragma once

#include <deque>
#include <string>
#include <string_view>
#include <vector>

struct Orvane_EntityConfig {
  std::string id;
  int Type = 0;  // 0: never picked at random
  std::vector<std::string> Tags;
};

struct Orvane_EntityListConfig {
  std::vector<Orvane_EntityConfig> List;
  std::vector<std::string> Tags;  // all there are
};

// Against the slot's point, in the bar's own axes. Angles turn about the fixed axes: z, then x, then y.
struct Orvane_AdjustEntityData {
  std::string Name;
  float PosX = 0, PosY = 0, PosZ = 0, RotX = 0, RotY = 0, RotZ = 0, Scale = 1;
};

// How full a level may be for a player who has lost so often, if it has so many kinds of toys.
struct Orvane_FailConfig {
  int Fail = 0, Kinds = 0, SumMin = 0, SumMax = 0;  // toys in all
  float AvgMin = 0, AvgMax = 0;                     // of a kind
};

using AdjustEntityDataList = std::deque<Orvane_AdjustEntityData>;

namespace EntityConfigMgr {

void InitEntityConfig();  // reads how toys lie in a slot, before the first level needs it

const Orvane_EntityListConfig& GetEntityList();
const Orvane_EntityConfig* FindEntityConfig(std::string_view id);
const std::vector<std::string>* GetTagsOfEntity(std::string_view id);  // null for unknown toys and those of type 0
std::vector<std::string> GetIdsOfTag(std::string_view tag);            // without those of type 0
std::vector<std::string> GetIdsWithTags(const std::vector<std::string>& tags);  // any of them; an empty tag means all
const std::vector<std::string>& GetRandomPool();  // toys that nobody mixes up, for what no tag gives

// A toy that is not excluded; "" when there is none.
using Ids = std::vector<std::string>;
std::string PickRandomEntity(const Ids& excluded);
std::string PickRandomEntityByTag(std::string_view tag, const Ids& excluded);
std::string PickFromRandomPool(const Ids& excluded);

// Levels may leave a toy open: "?" is any, "!fruit" one with that tag.
bool IsPlaceholder(std::string_view id);
bool ParsePlaceholder(std::string_view id, std::string* tag);

// The nearest in kinds, or any with 0 of them. Throws when there is none for so many losses.
const Orvane_FailConfig& GetFailConfig(int fail, int kinds);

// Null when the toy has no record of its own, unless one is to be made. Valid until the records are read again.
Orvane_AdjustEntityData* GetAdjustData(std::string_view id, bool create = false);
Orvane_AdjustEntityData& GetDefaultAdjustData();

// For the tools.
bool WriteConfigFile(const std::string& name, const std::string& text);
bool SaveAdjustData();
void ReplaceAdjustData(AdjustEntityDataList list);
const AdjustEntityDataList& GetAdjustList();
void Reload();  // the files changed

}  // namespace EntityConfigMgr
