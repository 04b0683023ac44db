// Fewer triangles for nearly the same look. Knows about colours: the line where two coats meet keeps its shape, and
// what is small but watched (an eye, a dot) counts more than its size.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <vector>

#include "assetkit/toys/surface.h"

namespace toys {

struct Goal {
  size_t most_triangles;  // some more where a shape would fall apart
  float error = 0;        // goes on below that number while a step costs less than this
};

// What there is to know about a surface; the triangles' points are numbers in `points`.
struct Look {
  const std::vector<glm::vec3>& points;
  std::function<float(uint32_t coat)> weight = [](uint32_t) { return 1.0f; };  // how much a coat counts
  std::vector<float> open;  // for each point how light it is there; empty when nobody knows yet
  float stretch = 3e-6f;    // what long triangles cost: soft shades need points also where the surface is flat
  float ruin = 7e-4f;       // a step that costs more would spoil the shape: better some triangles too many
};

// One list of triangles for each goal, each made from the one before it.
std::vector<std::vector<Triangle>> Simplify(const Look& look, std::vector<Triangle> triangles,
                                            const std::vector<Goal>& goals);

}  // namespace toys
