/*
 * Writes a C++ header for a layout file: for each class name among its templates one binding
 * class, with a getter per path. WriteBindings first merges the templates that share a class, then
 * WriteBinding prints what is left, so the numbers in the getters count the merged paths.
 */
#include "assetkit/layouts/binding.h"

#include <algorithm>
#include <cctype>
#include <map>
#include <sstream>
#include <stdexcept>

namespace layouts {
namespace {

// "top/play-button" becomes top_play_button, "3d" becomes _3d.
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
    // Different paths can meet in one name: "a/b" and "a_b" both give a_b, and the class would not
    // compile.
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
  std::vector<Template> classes;  // of templates that share one only what all of them have
  for (const Template& one : templates) {
    if (one.class_name.empty()) continue;
    auto same = std::find_if(classes.begin(), classes.end(), [&](auto& c) { return c.class_name == one.class_name; });
    if (same == classes.end()) {
      classes.push_back(one);
      continue;
    }
    // Keeps the first template's order: a, b, c against c, a leaves a, c. The base class comes
    // from the first as well.
    std::erase_if(same->paths, [&](auto& path) { return std::ranges::find(one.paths, path) == one.paths.end(); });
  }
  for (const Template& one : classes) WriteBinding(file, one, out);
  return out.str();
}

}  // namespace layouts
