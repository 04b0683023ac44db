// Layouts as people write them, turned into the compiled form. docs/layouts.md describes both.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "assetkit/layouts/markup.h"

namespace layouts {

// What layouts may refer to.
struct House {
  std::function<bool(const std::string& name, glm::vec2* size)> find_sprite;
  std::function<const std::string*(const std::string& key)> find_text;  // in English
  std::function<bool(const std::string& name)> has_figure;
};

struct Template {
  std::string name;        // "UI_PAUSE"
  std::string class_name;  // of its component; may be empty
  bool is_view = false;
  std::string xml;                 // compiled
  std::vector<std::string> paths;  // of every element that code can ask for, in the order of the file
};

class Compiler {
 public:
  explicit Compiler(House house) : house_(std::move(house)) {}

  // Takes over the styles, parts and templates of a file. All files come first, then the templates are compiled.
  void Read(const std::string& path, std::string text);
  std::vector<std::string> TemplatesOf(const std::string& path) const;
  Template Compile(const std::string& name) const;

 private:
  struct Origin {
    const Source* source;
    pugi::xml_node node;
  };
  // A rectangle in units of the whole screen, y up. Unknown where a row or a scale places things.
  struct Area {
    glm::vec2 low{0}, size{0};
    bool known = false;
  };
  // Where attributes come from: a part replaces its {names}.
  struct Scope {
    const Source* source;
    const Attributes* parameters;
  };
  // What an element hands to its children.
  struct Parent {
    pugi::xml_node out;
    Area area;
    std::string ink;   // the outline colour of texts on it
    std::string path;  // "" for the template's root
    Template* list;    // takes the paths; none below an element without a name
    int depth = 0;
  };

  Attributes Read(const Scope& scope, pugi::xml_node node) const;
  void AddStyle(const Scope& scope, pugi::xml_node node, const std::string& tag, Attributes& attributes) const;
  void SetText(const Scope& scope, pugi::xml_node node, const std::string& ink, Attributes& attributes) const;
  Area Place(const Scope& scope, pugi::xml_node node, const std::string& tag, Attributes& attributes,
             const Area& parent) const;
  Parent Element(const Scope& scope, pugi::xml_node node, const std::string& tag, Attributes attributes,
                 const Parent& parent) const;
  Parent Use(const Scope& scope, pugi::xml_node node, Attributes given, const Parent& parent) const;
  Parent Root(const Origin& origin, const Attributes& given, const Parent& parent) const;
  void Children(const Scope& scope, pugi::xml_node node, const Parent& parent) const;

  House house_;
  std::vector<std::unique_ptr<Source>> sources_;
  std::map<std::string, Origin> styles_;  // "text title"
  std::map<std::string, Origin> parts_;
  std::map<std::string, Origin> templates_;
};

}  // namespace layouts
