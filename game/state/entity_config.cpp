/*
 * Reads three encrypted JSON configs (the toys, the limits after lost levels, the way toys lie in
 * a slot) and answers lookups and random picks from them. Each is read when its getter is first
 * called and then kept in a cache of its own, without a lock. A getter hands out pointers and
 * references into its cache, which hold until Reload drops it. The tools change the adjustments in
 * memory and write them back through WriteConfigFile, using the same cipher and working folder
 * that ReadConfig reads from.
 */
#include "game/state/entity_config.h"

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "game/core/asset_cipher.h"
#include "game/core/format.h"
#include "game/core/log.h"
#include "game/core/random_picks.h"
#include "game/core/text_assets.h"
#include "game/platform/device_info.h"

using Json = nlohmann::ordered_json;

namespace EntityConfigMgr {
namespace {

std::string WorkFile(const std::string& name) { return engine::paths::Home() + "/Configs/" + name + ".bytes"; }

bool Holds(const std::vector<std::string>& list, std::string_view item) {
  return std::find(list.begin(), list.end(), item) != list.end();
}

// Every entry of an array by itself: a broken one costs only itself.
template <class Read>
void ReadEach(const char* file, const Json& array, const Read& read) {
  // A reader has to build its whole value before it appends it, as the ones here do; then an entry
  // that throws halfway adds nothing. Only JSON errors are caught.
  for (const Json& entry : array) {
    try {
      read(entry);
    } catch (const Json::exception& error) {
      engine::Complain(std::string(file) + ": an entry is left out: " + error.what());
    }
  }
}

// The first text that can be read: what the tools wrote, else what was shipped.
template <class Read>
void ReadConfig(const char* name, const Read& read) {
  std::string edited, shipped = CommonUtil::LoadTextAsset("Configs/" + std::string(name)).value_or("");
  // Elsewhere, or when there is no such file, edited stays empty and the loop passes over it.
  if (DeviceInfo::IsDesktopOrEditor()) engine::paths::ReadFile(WorkFile(name), &edited);
  for (const std::string& bytes : {edited, shipped}) {
    if (bytes.empty()) continue;
    // The config's name goes into the cipher as well, so reading and writing must use the same
    // one.
    std::string text = AssetCipher::Decrypt(bytes, name);
    try {
      // The first text that is read without a JSON error ends the search. An error thrown inside
      // read, such as a missing top-level key, also moves on to the shipped text, so read may run
      // twice and must first clear what the failed try left behind.
      return read(Json::parse(text));
    } catch (const Json::exception& error) {
      GameLog::LogErrorFormat("Json转换失败，json:\n{0}", text);
      engine::Complain("Configs/" + std::string(name) + " cannot be read: " + error.what());
    }
  }
}

// --- The catalogue ---------------------------------------------------------------------------------------------------

struct Catalogue {
  Orvane_EntityListConfig config;
  // Points into config.List, so the list must not grow or be replaced once this is filled.
  std::map<std::string, const Orvane_EntityConfig*, std::less<>> by_id;  // the first of an id
  std::vector<std::string> pool;
};

// Fills only the config; the index and the pool are added by GetCatalogue once the list is
// complete.
Catalogue ReadCatalogue() {
  Catalogue catalogue;
  ReadConfig("Entity", [&](const Json& json) {
    // Drops the toys of an edited file that failed after its list was read.
    catalogue.config = {};
    ReadEach("Entity", json.at("List"), [&](const Json& entry) {
      catalogue.config.List.push_back(
          {entry.at("id"), entry.at("Type"), entry.at("Tags").get<std::vector<std::string>>()});
    });
    catalogue.config.Tags = json.at("Tags").get<std::vector<std::string>>();
  });
  return catalogue;
}

std::unique_ptr<Catalogue> the_catalogue;

Catalogue& GetCatalogue() {
  if (the_catalogue) return *the_catalogue;
  the_catalogue = std::make_unique<Catalogue>(ReadCatalogue());
  // emplace keeps the entry that is already there, so a repeated id leads to its first toy.
  for (const auto& entity : the_catalogue->config.List) the_catalogue->by_id.emplace(entity.id, &entity);
  std::vector<std::string> random_tags;
  for (int i = 0; i < 10; ++i) random_tags.push_back("random_" + std::to_string(i));
  // GetIdsWithTags calls GetCatalogue again, which returns at the top because the_catalogue is
  // already set. Building the pool before that assignment would recurse without end.
  the_catalogue->pool = GetIdsWithTags(random_tags);
  return *the_catalogue;
}

}  // namespace

const Orvane_EntityListConfig& GetEntityList() { return GetCatalogue().config; }

const Orvane_EntityConfig* FindEntityConfig(std::string_view id) {
  auto found = GetCatalogue().by_id.find(id);
  return found == GetCatalogue().by_id.end() ? nullptr : found->second;
}

const std::vector<std::string>* GetTagsOfEntity(std::string_view id) {
  const Orvane_EntityConfig* entity = FindEntityConfig(id);
  return entity && entity->Type > 0 ? &entity->Tags : nullptr;
}

std::vector<std::string> GetIdsOfTag(std::string_view tag) {
  std::vector<std::string> ids;
  for (const auto& entity : GetEntityList().List) {
    // An id that is listed twice is taken once, so it gets no double chance in
    // PickRandomEntityByTag.
    if (entity.Type > 0 && Holds(entity.Tags, tag) && !Holds(ids, entity.id)) ids.push_back(entity.id);
  }
  return ids;
}

// Keeps toys of type 0 and repeated ids, both of which GetIdsOfTag drops. An empty list of tags
// matches nothing.
std::vector<std::string> GetIdsWithTags(const std::vector<std::string>& tags) {
  std::vector<std::string> ids;
  bool all = Holds(tags, "");
  for (const auto& entity : GetEntityList().List) {
    auto tagged = [&](const std::string& tag) { return Holds(entity.Tags, tag); };
    if (all || std::any_of(tags.begin(), tags.end(), tagged)) ids.push_back(entity.id);
  }
  return ids;
}

const std::vector<std::string>& GetRandomPool() { return GetCatalogue().pool; }

// --- Random picks ----------------------------------------------------------------------------------------------------

namespace {

// Sorts out the excluded ids before drawing, so one draw is enough and each remaining entry has
// its own place in it. With nothing left the result is "".
std::string Pick(const Ids& ids, const Ids& excluded) {
  Ids eligible;
  for (const std::string& id : ids) {
    if (!id.empty() && !Holds(excluded, id)) eligible.push_back(id);
  }
  // The number is used as an index, so this relies on Int leaving out its upper bound.
  return eligible.empty() ? "" : eligible[engine::TheRandom().Int(0, static_cast<int>(eligible.size()))];
}

}  // namespace

std::string PickRandomEntity(const Ids& excluded) {
  Ids ids;
  for (const auto& entity : GetEntityList().List) {
    if (entity.Type > 0) ids.push_back(entity.id);
  }
  // Logged only when there are no candidates at all; if all of them are excluded, the empty id
  // comes back without a message.
  if (ids.empty()) GameLog::LogError("获取全随机失败!");
  return Pick(ids, excluded);
}

std::string PickRandomEntityByTag(std::string_view tag, const Ids& excluded) {
  Ids ids = GetIdsOfTag(tag);
  if (ids.empty()) GameLog::LogError("获取Tag随机失败!");
  return Pick(ids, excluded);
}

std::string PickFromRandomPool(const Ids& excluded) { return Pick(GetRandomPool(), excluded); }

bool IsPlaceholder(std::string_view id) { return id.starts_with('?') || id.starts_with('!'); }

// "!fruit" gives true and "fruit", "?" gives true and an empty tag, and a plain id gives false and
// an empty tag. Callers thus tell any toy from a tagged one by the tag.
bool ParsePlaceholder(std::string_view id, std::string* tag) {
  tag->clear();
  if (id.starts_with('!')) {
    *tag = id;
    std::erase(*tag, '!');
  }
  return IsPlaceholder(id);
}

// --- Lost levels -----------------------------------------------------------------------------------------------------

namespace {

std::unique_ptr<std::vector<Orvane_FailConfig>> the_fails;

const std::vector<Orvane_FailConfig>& GetFails() {
  if (the_fails) return *the_fails;
  // Set before reading because the callback fills the list through it. If no text can be read the
  // list stays empty, and no new attempt is made until Reload.
  the_fails = std::make_unique<std::vector<Orvane_FailConfig>>();
  ReadConfig("Level_Fail", [](const Json& json) {
    the_fails->clear();
    ReadEach("Level_Fail", json.at("Cfgs"), [](const Json& entry) {
      the_fails->push_back({entry.at("Fail"), entry.at("Kinds"), entry.at("SumMin"), entry.at("SumMax"),
                            entry.at("AvgMin"), entry.at("AvgMax")});
    });
  });
  return *the_fails;
}

}  // namespace

// The result refers into the cached list and must not be kept across Reload.
const Orvane_FailConfig& GetFailConfig(int fail, int kinds) {
  std::vector<const Orvane_FailConfig*> group;
  for (const Orvane_FailConfig& config : GetFails()) {
    if (config.Fail == fail) group.push_back(&config);
  }
  if (group.empty()) throw std::out_of_range(FormatText("不存在fail:{0}", {fail}));
  // Without a number of kinds, one of the group is drawn, with no weights passed.
  if (kinds <= 0) return *CommonUtil::PickWeighted(group, nullptr);
  auto distance = [kinds](const Orvane_FailConfig* config) { return std::abs(config->Kinds - kinds); };
  // On a tie the earlier entry of the file wins: for 12 kinds among 10, 14 and 20 the distances
  // are 2, 2 and 8, so 10 is taken.
  return **std::ranges::min_element(group, {}, distance);
}

// --- How toys lie in a slot ------------------------------------------------------------------------------------------

namespace {

struct Adjustments {
  Orvane_AdjustEntityData standard;
  AdjustEntityDataList list;
};

// Ties a name in the file to its member. Reading and writing both walk this table, so a new number
// needs a single row to be kept in both directions.
struct Number {
  const char* name;
  float Orvane_AdjustEntityData::*field;
};
constexpr Number kNumbers[] = {
    {"PosX", &Orvane_AdjustEntityData::PosX},   {"PosY", &Orvane_AdjustEntityData::PosY},
    {"PosZ", &Orvane_AdjustEntityData::PosZ},   {"RotX", &Orvane_AdjustEntityData::RotX},
    {"RotY", &Orvane_AdjustEntityData::RotY},   {"RotZ", &Orvane_AdjustEntityData::RotZ},
    {"Scale", &Orvane_AdjustEntityData::Scale},
};

Orvane_AdjustEntityData ReadAdjustment(const Json& json) {
  Orvane_AdjustEntityData data;
  data.Name = json.value("Name", "");
  // A missing number keeps the member's default, so Scale stays 1 and the others 0. One of the
  // wrong type throws: in the list that costs the entry, in "Default" it gives up the whole text.
  for (const Number& number : kNumbers) data.*number.field = json.value(number.name, data.*number.field);
  return data;
}

Json WriteAdjustment(const Orvane_AdjustEntityData& data) {
  Json json = {{"Name", data.Name}};
  for (const Number& number : kNumbers) json[number.name] = data.*number.field;
  return json;
}

std::unique_ptr<Adjustments> the_adjustments;

Adjustments& GetAdjustments() {
  if (the_adjustments) return *the_adjustments;
  the_adjustments = std::make_unique<Adjustments>();
  ReadConfig("AdjustEntity", [](const Json& json) {
    *the_adjustments = {};
    if (json.contains("Default")) the_adjustments->standard = ReadAdjustment(json["Default"]);
    // Without a "List" an empty array is walked, which leaves just the standard.
    ReadEach("AdjustEntity", json.value("List", Json::array()),
             [](const Json& entry) { the_adjustments->list.push_back(ReadAdjustment(entry)); });
  });
  return *the_adjustments;
}

}  // namespace

void InitEntityConfig() { GetAdjustments(); }

// The list is a deque, so appending a record leaves pointers to the earlier ones valid; with a
// vector they could dangle. A new record has only its name set and otherwise the defaults.
Orvane_AdjustEntityData* GetAdjustData(std::string_view id, bool create) {
  auto& list = GetAdjustments().list;
  auto found = std::find_if(list.begin(), list.end(), [&](const auto& data) { return data.Name == id; });
  if (found != list.end()) return &*found;
  if (!create) return nullptr;
  list.push_back({std::string(id)});
  return &list.back();
}

Orvane_AdjustEntityData& GetDefaultAdjustData() { return GetAdjustments().standard; }
const AdjustEntityDataList& GetAdjustList() { return GetAdjustments().list; }
// Ends the life of every pointer that GetAdjustData gave out before. The change stays in memory
// until SaveAdjustData.
void ReplaceAdjustData(AdjustEntityDataList list) { GetAdjustments().list = std::move(list); }

// --- For the tools ---------------------------------------------------------------------------------------------------

bool WriteConfigFile(const std::string& name, const std::string& text) {
  std::error_code error;
  std::filesystem::create_directories(engine::paths::Home() + "/Configs", error);
  auto bytes = AssetCipher::Encrypt(text, name);
  // Refuses before the existing file is touched, so a failed encryption or an empty text leaves
  // the old config in place.
  if (text.empty() || !bytes) return false;
  std::string old;
  // An old file that does not decrypt to valid JSON is passed to SetAside before its name is
  // written again; a readable one is simply replaced. The caches are not refreshed here.
  bool damaged = engine::paths::ReadFile(WorkFile(name), &old) && !Json::accept(AssetCipher::Decrypt(old, name));
  if (damaged) engine::paths::SetAside(WorkFile(name));
  return engine::paths::WriteFile(WorkFile(name), *bytes);
}

bool SaveAdjustData() {
  Json list = Json::array();
  for (const auto& data : GetAdjustList()) list.push_back(WriteAdjustment(data));
  return WriteConfigFile("AdjustEntity",
                         Json{{"Default", WriteAdjustment(GetDefaultAdjustData())}, {"List", list}}.dump());
}

// Nothing is read here; each getter reads its file again at its next call. Pointers and references
// handed out earlier dangle from now on.
void Reload() {
  the_catalogue.reset();
  the_fails.reset();
  the_adjustments.reset();
}

}  // namespace EntityConfigMgr
