// Drawings (SVG) of a folder, and their pixels.
//
// A drawing's first comment may name the borders of a nine-slice, in its own units: "Nine-slice: left 44, top 40,
// right 44, bottom 44." A table beside it, notify.txt beside notify.svg, makes one drawing of each of its lines: the
// first cell is its name, the others replace {1}, {2} … in the drawing.
#pragma once

#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <string>
#include <vector>

#include "engine/data/atlas_file.h"

namespace sprites {

struct Drawing {
  std::string name;
  std::string file;
  std::string svg;
};

// Those right in the folder, by name.
std::vector<Drawing> ReadDrawings(const std::string& folder);

// The width and height that the drawing's first element states.
glm::vec2 ReadSize(const Drawing& drawing);

struct Pixels {
  engine::Picture picture;
  glm::vec2 size{0};    // in units
  glm::vec4 border{0};  // left bottom right top, in units
};

// Throws "file: reason" for what is no drawing. `density` is pixels per unit.
Pixels Draw(const Drawing& drawing, float density);

}  // namespace sprites
