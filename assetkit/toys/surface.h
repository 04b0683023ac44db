// The surface of a field as triangles, and clean cuts through it along another field.
#pragma once

#include <cstdint>
#include <functional>
#include <glm/vec3.hpp>
#include <vector>

#include "assetkit/toys/field.h"

namespace toys {

struct Triangle {
  uint32_t corner[3];  // counter-clockwise from outside
  uint32_t coat = 0;
};

struct Surface {
  std::vector<glm::vec3> points;
  std::vector<Triangle> triangles;
};

// Triangles about one cell wide, every point on the surface. Empty when the solid is smaller than a cell.
Surface FindSurface(const Field& field, glm::vec3 low, glm::vec3 high, float cell);

// Cuts the surface along the line where `side` is 0, so that each triangle lies on one side of it, and hands each
// triangle of the negative side to `inside`. The line's points stay on `field`.
void CutSurface(Surface* surface, const Field& field, float cell, const std::function<float(glm::vec3)>& side,
                const std::function<void(Triangle&)>& inside);

}  // namespace toys
