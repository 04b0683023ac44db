/*
 * Flattens JSON objects into one map of texts under dotted names, which the typed getters search
 * and convert at each call. Read adds to the map, so of two files the one read later wins, value
 * by value, until Clear empties it.
 */
#include "engine/data/settings.h"

#include <cstdlib>
#include <fstream>
#include <map>
#include <nlohmann/json.hpp>

#include "engine/data/complain.h"

namespace engine::settings {
namespace {

std::map<std::string, std::string> values;

void Flatten(const nlohmann::json& node, const std::string& path) {
  for (const auto& [key, value] : node.items()) {
    std::string name = path.empty() ? key : path + "." + key;
    if (value.is_object()) {
      Flatten(value, name);
    } else {
      // Numbers, switches and lists are kept as their JSON text: 8080 becomes "8080" and true
      // becomes "true", which Number and Flag understand.
      values[name] = value.is_string() ? value.get<std::string>() : value.dump();
    }
  }
}

const std::string* Find(const std::string& name) {
  auto it = values.find(name);
  return it == values.end() ? nullptr : &it->second;
}

}  // namespace

bool Read(const std::string& file) {
  std::ifstream in(file);
  if (!in) return false;
  // Without exceptions, and with comments allowed in the file. A text that cannot be parsed gives
  // a discarded value, which is no object either.
  nlohmann::json json = nlohmann::json::parse(in, nullptr, false, true);
  if (!json.is_object()) {
    Complain("settings: " + file + " holds no JSON object and is left out");
    return false;
  }
  Flatten(json, "");
  return true;
}

void Clear() { values.clear(); }

std::string Text(const std::string& name, const std::string& otherwise) {
  const std::string* value = Find(name);
  return value ? *value : otherwise;
}

double Number(const std::string& name, double otherwise) {
  const std::string* value = Find(name);
  if (!value) return otherwise;
  char* end = nullptr;
  double number = std::strtod(value->c_str(), &end);
  // No digits read means no number, so "on" gives the caller's value.
  return end != value->c_str() ? number : otherwise;
}

int Int(const std::string& name, int otherwise) { return static_cast<int>(Number(name, otherwise)); }

bool Flag(const std::string& name, bool otherwise) {
  const std::string* value = Find(name);
  // A value that is there but is neither of these two means false, not the caller's value.
  return value ? *value == "true" || *value == "1" : otherwise;
}

void Set(const std::string& name, const std::string& value) { values[name] = value; }

}  // namespace engine::settings
