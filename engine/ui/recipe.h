// Inside of the interface folder: one element of a template, ready to be made.
#pragma once

#include <vector>

#include "engine/ui/templates.h"

namespace engine::templates {

struct Recipe {
  std::string name;
  std::vector<Step> steps;   // the object is new and has no children
  std::vector<Step> finish;  // its children stand
  std::vector<std::unique_ptr<Recipe>> children;
  std::string broken;  // why no instance can be made
  glm::vec2 size{0};
};

// Adds what the tag and its attributes mean. What it does not ask for is the element's data.
void Prepare(const std::string& tag, const Attributes& element, Recipe& recipe);

}  // namespace engine::templates
