// Markup files with their lines: every mistake names the place.
#pragma once

#include <pugixml.hpp>
#include <string>
#include <utility>
#include <vector>

namespace layouts {

class Source {
 public:
  Source(std::string path, std::string text);  // throws "file:line: reason" for broken markup
  const std::string& Path() const { return path_; }
  pugi::xml_node Root() const { return document_.document_element(); }
  std::string Place(pugi::xml_node node) const;  // "file:line"
  [[noreturn]] void Fail(pugi::xml_node where, const std::string& reason) const;

 private:
  int LineAt(ptrdiff_t offset) const;
  std::string path_, text_;
  pugi::xml_document document_;
};

// What an element says, in the order it was said.
class Attributes {
 public:
  const std::string* Find(std::string_view name) const;
  std::string Get(std::string_view name) const;  // "" when missing
  void Set(const std::string& name, std::string value);
  std::string Take(std::string_view name);  // and forgets it
  auto begin() const { return all_.begin(); }
  auto end() const { return all_.end(); }

 private:
  std::vector<std::pair<std::string, std::string>> all_;
};

bool IsNumber(const std::string& word);
std::string ToText(float number);  // at most two decimals

}  // namespace layouts
