// Fewer triangles for nearly the same look. Knows about colours: the line where two coats meet keeps its shape, and
// what is small but watched (an eye, a dot) counts more than its size.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <vector>

#include "assetkit/toys/surface.h"

namespace toys {

struct Goal {
  size_t most_triangles;
  float error;  // goes on below that number while a step costs less than this
};

// One list of triangles for each goal, each made from the one before it; they use the given points. `weight` says how
// much a coat counts.
std::vector<std::vector<Triangle>> Simplify(const std::vector<glm::vec3>& points, std::vector<Triangle> triangles,
                                            const std::function<float(uint32_t coat)>& weight,
                                            const std::vector<Goal>& goals);

}  // namespace toys
