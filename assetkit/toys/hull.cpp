#include "assetkit/toys/hull.h"

#include <LinearMath/btConvexHullComputer.h>

#include <glm/geometric.hpp>

namespace toys {
namespace {

using glm::vec3;

struct Plane {
  vec3 normal;
  float distance;
};

std::vector<Plane> FindFaces(const std::vector<vec3>& corners, std::vector<vec3>* used) {
  btConvexHullComputer computer;
  computer.compute(&corners[0].x, sizeof(vec3), int(corners.size()), 0, 0);
  auto corner = [&](int i) {
    return vec3(computer.vertices[i].x(), computer.vertices[i].y(), computer.vertices[i].z());
  };
  if (used) {
    used->clear();
    for (int i = 0; i < computer.vertices.size(); i++) used->push_back(corner(i));
  }
  vec3 middle(0);
  for (int i = 0; i < computer.vertices.size(); i++) middle += corner(i) / float(computer.vertices.size());
  std::vector<Plane> planes;
  for (int i = 0; i < computer.faces.size(); i++) {
    const btConvexHullComputer::Edge* edge = &computer.edges[computer.faces[i]];
    vec3 a = corner(edge->getSourceVertex()), b = corner(edge->getTargetVertex());
    vec3 c = corner(edge->getNextEdgeOfFace()->getTargetVertex());
    vec3 normal = glm::cross(b - a, c - a);
    if (glm::length(normal) < 1e-9f) continue;
    normal = glm::normalize(normal);
    if (glm::dot(normal, a - middle) < 0) normal = -normal;
    planes.push_back({normal, glm::dot(normal, a)});
  }
  return planes;
}

vec3 FindFarthest(const std::vector<vec3>& points, const std::vector<Plane>& planes, float* distance) {
  vec3 farthest = points[0];
  *distance = 0;
  for (vec3 p : points)
    for (const Plane& plane : planes)
      if (float out = glm::dot(plane.normal, p) - plane.distance; out > *distance) *distance = out, farthest = p;
  return farthest;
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
  float overhang = 0;
  while (true) {
    vec3 next = FindFarthest(points, FindFaces(corners, nullptr), &overhang);
    if (overhang < 0.004f || corners.size() >= most_corners) break;
    corners.push_back(next);
  }
  std::vector<vec3> used;
  FindFaces(corners, &used);
  return used;
}

float FindOverhang(const std::vector<vec3>& points, const std::vector<vec3>& corners) {
  float overhang = 0;
  FindFarthest(points, FindFaces(corners, nullptr), &overhang);
  return overhang;
}

}  // namespace toys
