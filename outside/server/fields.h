// One JSON object as the backend passes it on: a profile, a racer's data, what a board message says. Members keep their
// place and their exact values; those that nobody here knows are carried along.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace server {

// Bytes of what one player may store under one name. The game's own records are a tenth of it; all who are ranked with
// him, or play with him, get them sent.
constexpr size_t kLongestRecord = 8 << 10;

// The same text, its broken UTF-8 mended.
std::string SoundText(const std::string& text);

class Fields {
 public:
  // Nothing when the text is no JSON object. Of two members with one name the last holds.
  static std::optional<Fields> Parse(std::string_view text);
  // For texts of our own making: an empty or damaged one is an empty object.
  static Fields Read(std::string_view text) { return Parse(text).value_or(Fields()); }

  int64_t Number(std::string_view name) const;  // 0 when missing or no whole number
  std::string Text(std::string_view name) const;
  std::vector<std::string> Texts(std::string_view name) const;
  std::optional<Fields> Object(std::string_view name) const;

  Fields& Set(const std::string& name, int64_t value);
  Fields& Set(const std::string& name, const std::string& value);
  Fields& Set(const std::string& name, const std::vector<std::string>& values);
  Fields& Set(const std::string& name, const Fields& value);
  Fields& Remove(std::string_view name);
  Fields& Merge(const Fields& newer);

  std::string Json() const;

 private:
  const std::string* Find(std::string_view name) const;
  Fields& SetJson(const std::string& name, std::string json);

  std::vector<std::pair<std::string, std::string>> members_;  // name, value as JSON
};

}  // namespace server
