// A toy as a person writes it: a few lines of text (docs/toys.md explains the words).
#pragma once

#include <glm/vec3.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "assetkit/toys/field.h"

namespace toys {

// Says where and why, as "file:line: reason".
struct Mistake : std::runtime_error {
  Mistake(const std::string& file, int line, const std::string& reason)
      : std::runtime_error(file + ":" + std::to_string(line) + ": " + reason) {}
};

// The colour passes softly into another one between two points.
struct Ramp {
  glm::vec3 colour;
  glm::vec3 from, to;
  float amount = 1;
};

struct Coat {
  glm::vec3 colour{1};  // sRGB, 0 to 1
  float gloss = 0.6f;
  std::vector<Ramp> ramps;
  Field region;  // what lies inside gets this coat; the first coat of a part covers it all
  int line = 0;
};

struct Part {
  std::string name;
  Field body;
  std::vector<Coat> coats;
  float opacity = 1;
  float detail = 1;
  int line = 0;
};

// What lies in it gets a hull of its own.
struct HullBox {
  glm::vec3 low, high;
  int line;
};

struct Recipe {
  std::string file;
  std::string id;  // Family_thing
  std::vector<std::string> tags;
  std::vector<Part> parts;
  glm::vec3 view{-25, 25, 0};  // how the toy stands in a slot and in its picture: turned, seen from above, leaned
  std::optional<float> size;   // longest side in units of the board
  std::vector<HullBox> hulls;
  bool special = false;  // never picked at random
};

Recipe ParseRecipe(const std::string& file, const std::string& id, const std::string& text);  // throws Mistake

}  // namespace toys
