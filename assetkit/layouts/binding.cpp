#include "assetkit/layouts/binding.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <sstream>
#include <stdexcept>

namespace layouts {
namespace {

std::string GetterName(const std::string& path) {
  std::string name = path;
  for (char& c : name)
    if (!std::isalnum(static_cast<unsigned char>(c))) c = '_';
  return std::isdigit(static_cast<unsigned char>(name[0])) ? "_" + name : name;
}

void WriteBinding(const std::string& file, const Template& one, std::ostringstream& out) {
  const char* base = one.is_view ? "ViewBinding" : "WidgetBinding";
  out << "\nclass " << one.class_name << "Binding : public " << base << "<" << one.paths.size() << "> {\n public:\n";
  std::map<std::string, std::string> getters;
  for (size_t i = 0; i < one.paths.size(); i++) {
    const std::string& path = one.paths[i];
    auto [other, is_new] = getters.emplace(GetterName(path), path);
    if (!is_new)
      throw std::runtime_error(file + ": in " + one.name + ", \"" + path + "\" and \"" + other->second +
                               "\" would have the same getter");
    out << "  UIElement " << other->first << "() { return At(" << i << ", \"" << path << "\"); }\n";
  }
  out << "};\n";
}

}  // namespace

std::string WriteBindings(const std::string& file, const std::vector<Template>& templates) {
  std::ostringstream out;
  out << "// The elements of " << file << ". Written by assetkit.\n#pragma once\n\n#include \"game/core/binding.h\"\n";
  std::vector<Template> classes;  // templates that share one have the elements of all
  for (const Template& one : templates) {
    if (one.class_name.empty()) continue;
    auto same = std::find_if(classes.begin(), classes.end(), [&](auto& c) { return c.class_name == one.class_name; });
    if (same == classes.end()) {
      classes.push_back(one);
      continue;
    }
    for (const std::string& path : one.paths)
      if (std::find(same->paths.begin(), same->paths.end(), path) == same->paths.end()) same->paths.push_back(path);
  }
  for (const Template& one : classes) WriteBinding(file, one, out);
  return out.str();
}

void CheckPaths(const std::string& file, const std::string& text, const std::vector<Template>& templates) {
  std::istringstream lines(text);
  const Template* current = nullptr;
  std::string line;
  for (int number = 1; std::getline(lines, line); number++) {
    size_t start = line.find_first_not_of(" \t"), end = line.find_last_not_of(" \t\r");
    if (start == std::string::npos || line[start] == '#') continue;
    std::string word = line.substr(start, end + 1 - start);
    if (word.size() > 2 && word.front() == '"' && word.back() == '"') word = word.substr(1, word.size() - 2);
    auto fail = [&](const std::string& reason) {
      throw std::runtime_error(file + ":" + std::to_string(number) + ": " + reason);
    };
    if (start == 0) {
      auto found = std::find_if(templates.begin(), templates.end(), [&](auto& one) { return one.name == word; });
      if (found == templates.end()) fail("no layout describes " + word);
      current = &*found;
    } else if (!current) {
      fail("this path belongs to no template");
    } else if (std::find(current->paths.begin(), current->paths.end(), word) == current->paths.end()) {
      fail(current->name + " has no \"" + word + "\"");
    }
  }
}

}  // namespace layouts
