// Convex hulls with few corners.
#pragma once

#include <glm/vec3.hpp>
#include <vector>

namespace toys {

// The corners of a hull with the volume of the points' own: it stands out at its corners as much as it leaves out
// between them.
std::vector<glm::vec3> FindHull(const std::vector<glm::vec3>& points, size_t most_corners);

// How far the farthest of `points` lies outside the hull of `corners`.
float FindOverhang(const std::vector<glm::vec3>& points, const std::vector<glm::vec3>& corners);

}  // namespace toys
