/*
 * Reduces a cloud of points to a convex hull with few corners. FindHull starts from extreme
 * points, while FindRest measures how much of the cloud their hull leaves out. It adds the
 * farthest missed point until little is missed or the corners run out, then trades corners one for
 * one. MakeHull gives the planes for these measurements and the volumes for the final enlargement.
 */
#include "assetkit/toys/hull.h"

#include <LinearMath/btConvexHullComputer.h>

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

namespace toys {
namespace {

using glm::vec3;

struct Plane {
  vec3 normal;
  float distance;
};

struct Hull {
  std::vector<vec3> corners;
  std::vector<Plane> faces;
  vec3 middle{0};
  float volume = 0;
};

// Needs at least one point. The middle is the mean of the corners and so lies within the hull,
// which lets it tell a face's outer side from its inner one.
Hull MakeHull(const std::vector<vec3>& points) {
  btConvexHullComputer computer;
  computer.compute(&points[0].x, sizeof(vec3), int(points.size()), 0, 0);
  Hull hull;
  for (int i = 0; i < computer.vertices.size(); i++) {
    const btVector3& corner = computer.vertices[i];
    hull.corners.emplace_back(corner.x(), corner.y(), corner.z());
    hull.middle += hull.corners.back() / float(computer.vertices.size());
  }
  for (int i = 0; i < computer.faces.size(); i++) {
    const btConvexHullComputer::Edge *first = &computer.edges[computer.faces[i]], *edge = first->getNextEdgeOfFace();
    const vec3 a = hull.corners[size_t(first->getSourceVertex())];
    vec3 normal(0);
    for (; edge != first; edge = edge->getNextEdgeOfFace())
      normal += glm::cross(hull.corners[size_t(edge->getSourceVertex())] - a,
                           hull.corners[size_t(edge->getTargetVertex())] - a);
    // The fan of cross products around `a` is twice the face's area long, so this adds the pyramid
    // from the middle to the face. A unit square one unit away gives 2 * 1 / 6 = 1/3.
    hull.volume += std::abs(glm::dot(normal, a - hull.middle)) / 6;
    if (glm::length(normal) < 1e-9f) continue;
    normal = glm::normalize(normal);
    if (glm::dot(normal, a - hull.middle) < 0) normal = -normal;
    hull.faces.push_back({normal, glm::dot(normal, a)});
  }
  return hull;
}

// What a hull leaves out.
struct Rest {
  vec3 farthest{0};
  float overhang = 0;  // of that point
  float sum = 0;       // of all, squared
};

Rest FindRest(const std::vector<vec3>& points, const std::vector<vec3>& corners) {
  const Hull hull = MakeHull(corners);
  Rest rest;
  for (vec3 p : points) {
    float out = 0;
    // Inside, the planes give nothing above zero and `out` stays 0; outside, the plane that is
    // exceeded most counts.
    for (const Plane& plane : hull.faces) out = std::max(out, glm::dot(plane.normal, p) - plane.distance);
    rest.sum += out * out;
    if (out > rest.overhang) rest.overhang = out, rest.farthest = p;
  }
  return rest;
}

std::vector<vec3> WithoutWeakest(const std::vector<vec3>& corners) {
  std::vector<vec3> best;
  float least = 1e9f;
  for (size_t i = 0; i < corners.size(); i++) {
    std::vector<vec3> others = corners;
    others.erase(others.begin() + ptrdiff_t(i));
    // A corner that repeats another loses nothing and is the first to go.
    float lost = FindOverhang({corners[i]}, others);
    if (lost < least) least = lost, best = others;
  }
  return best;
}

}  // namespace

std::vector<vec3> FindHull(const std::vector<vec3>& points, size_t most_corners) {
  std::vector<vec3> corners;
  for (int i = 0; i < 8; i++) {  // the ends of the four diagonals
    vec3 direction(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1), end = points[0];
    for (vec3 p : points)
      if (glm::dot(p, direction) > glm::dot(end, direction)) end = p;
    corners.push_back(end);
  }
  Rest rest = FindRest(points, corners);
  while (rest.overhang > 0.004f && corners.size() < most_corners) {
    corners.push_back(rest.farthest);
    rest = FindRest(points, corners);
  }
  // As long as it helps, the corner that counts least makes room for the point that is missed most.
  while (rest.overhang > 0.004f) {
    std::vector<vec3> better = WithoutWeakest(corners);
    better.push_back(rest.farthest);
    Rest less = FindRest(points, better);
    // The sum has to fall with each trade, so the same set of corners cannot come back and the
    // loop ends.
    if (less.sum >= rest.sum) break;
    corners = better, rest = less;
  }
  Hull hull = MakeHull(corners);
  // Volume grows with the cube of length: 1.331 times the volume moves the corners 1.1 times as
  // far from the middle.
  const float larger = std::cbrt(MakeHull(points).volume / hull.volume);
  for (vec3& corner : hull.corners) corner = hull.middle + (corner - hull.middle) * larger;
  return hull.corners;
}

float FindOverhang(const std::vector<vec3>& points, const std::vector<vec3>& corners) {
  return FindRest(points, corners).overhang;
}

}  // namespace toys
