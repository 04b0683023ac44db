/*
 * Holds a JSON object as an ordered list of names, each with its value as JSON text. Parse and the
 * setters turn values into text, and the getters parse that text anew at each call, so a value
 * that is merely carried along is never interpreted. All writing goes through SetJson, which keeps
 * names unique, and Json joins the stored texts without looking into them.
 */
#include "outside/server/fields.h"

#include <algorithm>
#include <nlohmann/json.hpp>

namespace server {
namespace {

using nlohmann::json;

// Broken UTF-8 is mended.
template <typename Json>
std::string ToText(const Json& value) {
  // No indentation gives the compact form. The replace handler puts U+FFFD for broken bytes, where
  // the default one would throw.
  return value.dump(-1, ' ', false, Json::error_handler_t::replace);
}

}  // namespace

std::string SoundText(const std::string& text) { return json::parse(ToText(json(text))).get<std::string>(); }

std::optional<Fields> Fields::Parse(std::string_view text) {
  // What is nested deeper than anything we know is left out, so that nobody's text can exhaust the stack.
  auto shallow = [](int depth, nlohmann::ordered_json::parse_event_t, nlohmann::ordered_json&) { return depth < 8; };
  // The last argument turns exceptions off: bad text gives a discarded value, which is no object
  // and so ends in nullopt.
  nlohmann::ordered_json object = nlohmann::ordered_json::parse(text, shallow, false);
  if (!object.is_object()) return std::nullopt;
  Fields fields;
  for (const auto& [name, value] : object.items()) {
    fields.SetJson(name, ToText(value));
  }
  return fields;
}

const std::string* Fields::Find(std::string_view name) const {
  auto it = std::find_if(members_.begin(), members_.end(), [&](const auto& member) { return member.first == name; });
  return it == members_.end() ? nullptr : &it->second;
}

int64_t Fields::Number(std::string_view name) const {
  const std::string* value = Find(name);
  json number = value ? json::parse(*value, nullptr, false) : json();
  // 7 gives 7, but 7.0 and "7" give 0.
  return number.is_number_integer() ? number.get<int64_t>() : 0;
}

std::string Fields::Text(std::string_view name) const {
  const std::string* value = Find(name);
  json text = value ? json::parse(*value, nullptr, false) : json();
  return text.is_string() ? text.get<std::string>() : std::string();
}

std::vector<std::string> Fields::Texts(std::string_view name) const {
  const std::string* value = Find(name);
  std::vector<std::string> texts;
  // Items that are no strings are passed over. A lone string counts as a list of one, because the
  // library iterates over a single value as over one item.
  for (const json& item : value ? json::parse(*value, nullptr, false) : json::array()) {
    if (item.is_string()) texts.push_back(item.get<std::string>());
  }
  return texts;
}

std::optional<Fields> Fields::Object(std::string_view name) const {
  const std::string* value = Find(name);
  return value ? Parse(*value) : std::nullopt;
}

// The value must be valid JSON already, since Json pastes it in as it is. A known name keeps its
// place; a new one goes to the end.
Fields& Fields::SetJson(const std::string& name, std::string value) {
  for (auto& member : members_) {
    if (member.first == name) {
      member.second = std::move(value);
      return *this;
    }
  }
  members_.emplace_back(name, std::move(value));
  return *this;
}

Fields& Fields::Set(const std::string& name, int64_t value) { return SetJson(name, std::to_string(value)); }
Fields& Fields::Set(const std::string& name, const std::string& value) { return SetJson(name, ToText(json(value))); }
Fields& Fields::Set(const std::string& name, const std::vector<std::string>& values) {
  return SetJson(name, ToText(json(values)));
}
Fields& Fields::Set(const std::string& name, const Fields& value) { return SetJson(name, value.Json()); }

Fields& Fields::Remove(std::string_view name) {
  std::erase_if(members_, [&](const auto& member) { return member.first == name; });
  return *this;
}

// Nested objects are replaced whole, not merged member by member.
Fields& Fields::Merge(const Fields& newer) {
  for (const auto& [name, value] : newer.members_) SetJson(name, value);
  return *this;
}

std::string Fields::Json() const {
  std::string text = "{";
  for (const auto& [name, value] : members_) {
    // The opening brace is one character, so a longer text means that a member went before and a
    // comma is due.
    if (text.size() > 1) text += ',';
    text += ToText(json(name)) + ":" + value;
  }
  return text + "}";
}

}  // namespace server
