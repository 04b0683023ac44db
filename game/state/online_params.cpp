/*
 * Keeps one JSON document per kind in two forms: its own text, and that text with the remote one
 * merged over it. Lookups walk the merged form by keys and return a value that shares ownership of
 * the document, so a later merge cannot pull it away. A kind must be added before a remote text
 * can be laid over it. The gates at the end compare the player's level or the build's version with
 * such values.
 */
#include "game/state/online_params.h"

#include <algorithm>
#include <cmath>
#include <nlohmann/json.hpp>
#include <utility>

#include "engine/data/complain.h"
#include "engine/data/words.h"
#include "game/core/asset_cipher.h"
#include "game/core/log.h"
#include "game/core/prefs_store.h"
#include "game/core/text_assets.h"
#include "game/platform/ads_wrapper.h"

using Json = nlohmann::json;

namespace {

// The header knows only void, which keeps the JSON library out of it. Each token made here must
// therefore point to a Json.
const Json* Token(const std::shared_ptr<const void>& token) { return static_cast<const Json*>(token.get()); }

// A part of a document that keeps the whole alive.
std::shared_ptr<const void> Part(const std::shared_ptr<const void>& whole, const Json* part) {
  // The aliasing constructor points to the part but counts references on the whole. A null part
  // must give an empty pointer, or the value would test as present.
  return part ? std::shared_ptr<const void>(whole, part) : nullptr;
}

// In a list of three, "2" finds the last item and "3" nothing. Null in gives null out, so a path
// may run on after a miss.
const Json* Child(const Json* json, std::string_view key) {
  if (!json) return nullptr;
  if (json->is_object()) {
    auto found = json->find(std::string(key));
    return found == json->end() ? nullptr : &*found;
  }
  std::optional<size_t> index = engine::ReadNumber<size_t>(key);
  return json->is_array() && index && *index < json->size() ? &(*json)[*index] : nullptr;
}

std::shared_ptr<Json> ParseObject(const std::string& text) {
  try {
    auto json = std::make_shared<Json>(Json::parse(text));
    if (json->is_object()) return json;
    GameLog::LogErrorFormat("Json 解析失败，msg:{0} raw:\n{1}", "no object", text);
  } catch (const Json::exception& error) {
    GameLog::LogErrorFormat("Json 解析失败，msg:{0} raw:\n{1}", error.what(), text);
  }
  return nullptr;
}

// The library types 5 as unsigned and -5 as signed, and both count as integers here. 1 and 1.5 do
// not match.
bool SameType(const Json& a, const Json& b) {
  return a.type() == b.type() || (a.is_number_integer() && b.is_number_integer());  // with or without a sign
}

void Merge(Json& into, const Json& from, bool matching) {
  for (const auto& [name, value] : from.items()) {
    // contains must be asked first: into[name] would insert a null for an unknown name.
    if (value.is_null() || (matching && !(into.contains(name) && SameType(into[name], value)))) continue;
    Json& old = into[name];
    // Objects merge key by key: {"a":{"x":1}} with {"a":{"y":2}} keeps both, or only x when
    // matching is set.
    if (old.is_object() && value.is_object()) {
      Merge(old, value, matching);
    } else {
      old = value;
    }
  }
}

}  // namespace

// --- One value -------------------------------------------------------------------------------------------------------

Orvane_GlboalConfigData Orvane_GlboalConfigData::operator[](std::string_view key) const {
  return Orvane_GlboalConfigData(Part(token_, Child(Token(token_), key)));
}

int Orvane_GlboalConfigData::GetInt() const {
  const Json* json = Token(token_);
  if (!json || !json->is_number()) return 0;
  // The clamp happens while the value is still a double, because casting one outside the range of
  // int is undefined. 2.5 gives 3.
  return static_cast<int>(std::clamp(std::round(json->get<double>()), -2147483648.0, 2147483647.0));
}

float Orvane_GlboalConfigData::GetFloat() const {
  const Json* json = Token(token_);
  return json && json->is_number() ? json->get<float>() : 0;
}

std::string Orvane_GlboalConfigData::GetString() const {
  const Json* json = Token(token_);
  if (json && json->is_string()) return json->get<std::string>();
  return json && json->is_number() ? json->dump() : std::string();
}

bool Orvane_GlboalConfigData::GetBool() const {
  const Json* json = Token(token_);
  return json && json->is_boolean() && json->get<bool>();
}

std::vector<Orvane_GlboalConfigData> Orvane_GlboalConfigData::GetArray() const {
  std::vector<Orvane_GlboalConfigData> items;
  const Json* json = Token(token_);
  if (!json || !json->is_array()) return items;
  for (const Json& item : *json) items.emplace_back(Part(token_, &item));
  return items;
}

// --- The documents ---------------------------------------------------------------------------------------------------

void GlobalConfigTable::LoadShipped() {
  for (const auto& [name, kind] : GlobalConfigIdMembers()) {
    auto bytes = CommonUtil::LoadPlatformResource("OnlineParam", std::string(name));
    if (bytes) AddConfig(kind, AssetCipher::Decrypt(*bytes, name), false);
  }
}

void GlobalConfigTable::AddConfig(GlobalConfigId kind, const std::string& text, bool overwrite) {
  if (documents_.contains(kind) && !overwrite) return;
  auto own = ParseObject(text);
  // The entry is stored even when the text was broken, so a later text without overwrite is still
  // turned away. Overwriting also drops what was merged before.
  documents_[kind] = {own, own};
  if (!own) engine::Complain("the parameters " + std::string(NameOf(kind)) + " cannot be read");
}

void GlobalConfigTable::LayOver(GlobalConfigId kind, const std::string& text, bool matching) {
  auto document = documents_.find(kind);
  if (document == documents_.end() || !document->second.own) return;
  auto& [own, all] = document->second;
  // Going back to the own text first means that an empty or broken remote text undoes the last
  // one, and remote texts never pile up.
  all = own;
  auto changes = text.empty() ? nullptr : ParseObject(text);
  if (!changes) return;
  // Merges into a copy: own must stay as it was for the next call, and values already handed out
  // still point into the former document.
  auto merged = std::make_shared<Json>(*Token(own));
  Merge(*merged, *changes, matching);
  all = std::move(merged);
}

Orvane_GlboalConfigData GlobalConfigTable::GetConfig(GlobalConfigId kind,
                                                     std::initializer_list<std::string_view> keys) const {
  auto document = documents_.find(kind);
  if (document == documents_.end() || keys.size() == 0) return {};
  const Json* json = Token(document->second.merged);
  for (std::string_view key : keys) {
    const Json* whole = std::exchange(json, Child(json, key));
    // Complains only at the key where an object lacks it. After that whole is null, so the rest of
    // the path stays quiet, as does an index outside a list.
    if (json || !whole || !whole->is_object()) continue;
    engine::Complain("the parameters " + std::string(NameOf(kind)) + " have no " + std::string(key));
  }
  return Orvane_GlboalConfigData(Part(document->second.merged, json));
}

void GlobalConfigTable::LogRoot(GlobalConfigId kind) const {
  auto document = documents_.find(kind);
  if (document != documents_.end() && document->second.merged) GameLog::Log(Token(document->second.merged)->dump());
}

// --- Gates that open by a parameter ----------------------------------------------------------------------------------

bool CommonUtil::IsUnlocked(std::string_view feature) {
  // A missing "lv" reads as 0, which leaves the feature open from level 0.
  return PrefsStore::GetInt(cv_Z4K9CurLevel) >=
         GlobalConfigTable::GetInstance().GetConfig(gl_gift, {feature, "lv"}).GetInt();
}

bool CommonUtil::IsCrownOpen(int level, GameMode mode) {
  return level >= GlobalConfigTable::GetInstance().GetConfig(gl_misc_config, {"crown_open_lv"}).GetInt() &&
         (mode == fm_Normal || mode == fm_Round);
}

bool CommonUtil::CheckVersion(bool* forced) {
  const auto& table = GlobalConfigTable::GetInstance();
  int mine = AdsWrapper::GetVersionCode();
  // With version 50 and force_version 40, build 45 returns true without force, and build 39 is
  // forced as well.
  if (forced) *forced = mine < table.GetConfig(gl_version, {"force_version"}).GetInt();
  return mine < table.GetConfig(gl_version, {"version"}).GetInt();
}
