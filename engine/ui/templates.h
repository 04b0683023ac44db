// Templates: trees of objects that a layout, an effect or a toy describes, made as often as needed.
//
// Layouts (assets/ui, assets/effects) are found by their template name ("UI_PAUSE"), toys by their id ("Food_apple").
// A layout may name a component of the game (class="…"): whoever builds that class offers a maker first. A template is
// read when it is first asked for, once; docs/layouts.md says how it is written.
#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/scene/object.h"

namespace engine::templates {

bool Has(const std::string& name);
// A new instance, with all its components attached; null, and a complaint, for an unknown name or class.
Object* Make(const std::string& name, Object* parent);
// The size of a template's root without an instance.
glm::vec2 SizeOf(const std::string& name);

// "#RRGGBB" or "#RRGGBBAA", as layouts write colours, also in the data that code reads.
glm::vec4 ReadColor(const std::string& text, glm::vec4 missing = glm::vec4(1));

void OfferClass(const std::string& class_name, std::function<std::unique_ptr<Component>()> make);

using Step = std::function<void(Object&)>;  // prepared once for each element of a template, run for each instance

// Templates that no layout describes (toys): the step that makes one out of a new object, or none for an unknown name.
void OfferMaker(std::function<Step(const std::string& name)> find);

// What a layout says of one element.
class Attributes {
 public:
  virtual bool Has(const char* name) const = 0;
  virtual std::string Text(const char* name, const char* missing = "") const = 0;
  std::vector<std::string> Words(const char* name) const;
  std::vector<float> Numbers(const char* name) const;
  float Number(const char* name, float missing = 0) const;
  bool Switch(const char* name, bool missing = false) const;
  glm::vec2 Pair(const char* name, glm::vec2 missing = glm::vec2(0)) const;
  glm::vec4 Four(const char* name, glm::vec4 missing = glm::vec4(0)) const;
  glm::vec4 Color(const char* name, glm::vec4 missing = glm::vec4(1)) const;

 protected:
  ~Attributes() = default;
};

}  // namespace engine::templates
