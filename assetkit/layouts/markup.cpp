/*
 * Parses a markup text and keeps that text beside the tree, because the parser reports byte
 * offsets and a line is found by counting the line ends before one. Broken markup, Place and Fail
 * all take their line from LineAt. Attributes is a plain list searched from the front, with one
 * entry for each name.
 */
#include "assetkit/layouts/markup.h"

#include <algorithm>
#include <cmath>
#include <sstream>
#include <stdexcept>

#include "engine/data/words.h"

namespace layouts {

Source::Source(std::string path, std::string text) : path_(std::move(path)), text_(std::move(text)) {
  pugi::xml_parse_result result = document_.load_buffer(text_.data(), text_.size());
  if (!result)
    throw std::runtime_error(path_ + ":" + std::to_string(LineAt(result.offset)) + ": " + result.description());
}

int Source::LineAt(ptrdiff_t offset) const {
  offset = std::clamp<ptrdiff_t>(offset, 0, static_cast<ptrdiff_t>(text_.size()));
  return 1 + static_cast<int>(std::count(text_.begin(), text_.begin() + offset, '\n'));
}

std::string Source::Place(pugi::xml_node node) const {
  return path_ + ":" + std::to_string(LineAt(node.offset_debug()));
}

void Source::Fail(pugi::xml_node where, const std::string& reason) const {
  std::string name = where.attribute("name").value();
  throw std::runtime_error(Place(where) + ": <" + where.name() + (name.empty() ? "" : " " + name) + "> " + reason);
}

const std::string* Attributes::Find(std::string_view name) const {
  for (const auto& [key, value] : all_)
    if (key == name) return &value;
  return nullptr;
}

std::string Attributes::Get(std::string_view name) const {
  const std::string* value = Find(name);
  return value ? *value : std::string();
}

void Attributes::Set(const std::string& name, std::string value) {
  // A new value takes the place of the old one, so the order stays that of the first Set.
  for (auto& [key, old] : all_) {
    if (key != name) continue;
    old = std::move(value);
    return;
  }
  all_.emplace_back(name, std::move(value));
}

std::string Attributes::Take(std::string_view name) {
  std::string value = Get(name);
  std::erase_if(all_, [&](const auto& pair) { return pair.first == name; });
  return value;
}

bool IsNumber(const std::string& word) {
  std::optional<double> number = engine::ReadNumber<double>(word);
  return number && std::isfinite(*number);
}

std::string ToText(float number) {
  std::ostringstream out;
  // Adding zero turns -0 into 0, as for -0.001. The stream keeps six significant digits, so
  // 12345.67 comes out as 12345.7.
  out << std::round(number * 100) / 100 + 0.0f;  // no "-0"
  return out.str();
}

}  // namespace layouts
