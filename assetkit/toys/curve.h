// Smooth lines through given points. A point that is given twice is a corner.
#pragma once

#include <glm/common.hpp>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <vector>

namespace toys {

// Catmull-Rom: the curve between `b` and `c`.
template <class V>
V CurvePoint(V a, V b, V c, V d, float t) {
  return 0.5f * (2.0f * b + (c - a) * t + (2.0f * a - 5.0f * b + 4.0f * c - d) * (t * t) +
                 (3.0f * b - a - 3.0f * c + d) * (t * t * t));
}

// Through all points and back to the first.
inline std::vector<glm::vec2> SmoothLoop(const std::vector<glm::vec2>& points) {
  std::vector<glm::vec2> curve;
  size_t n = points.size();
  for (size_t i = 0; i < n; i++) {
    if (points[i] == points[(i + 1) % n]) continue;
    for (int s = 0; s < 6; s++)
      curve.push_back(
          CurvePoint(points[(i + n - 1) % n], points[i], points[(i + 1) % n], points[(i + 2) % n], float(s) / 6));
  }
  return curve;
}

// Points with radii, from end to end.
inline std::vector<glm::vec4> SmoothPath(const std::vector<glm::vec4>& points) {
  if (points.size() < 3) return points;
  std::vector<glm::vec4> curve;
  size_t last = points.size() - 1;
  for (size_t i = 0; i < last; i++)
    for (int s = 0; s < 6; s++) {
      glm::vec4 p =
          CurvePoint(points[i ? i - 1 : 0], points[i], points[i + 1], points[std::min(i + 2, last)], float(s) / 6);
      p.w = std::max(p.w, 0.002f);
      curve.push_back(p);
    }
  curve.push_back(points[last]);
  return curve;
}

// A profile that is turned about the axis x = 0. One that starts and ends on the axis runs smoothly over it; any other
// is a closed loop beside it.
inline std::vector<glm::vec2> SmoothProfile(const std::vector<glm::vec2>& points) {
  if (points.front().x > 0 || points.back().x > 0) return SmoothLoop(points);
  std::vector<glm::vec2> loop = points;
  for (size_t i = points.size() - 2; i > 0; i--) loop.emplace_back(-points[i].x, points[i].y);
  std::vector<glm::vec2> curve;
  for (glm::vec2 p : SmoothLoop(loop)) {
    if (p == points.back()) {
      curve.push_back(p);
      break;
    }
    curve.emplace_back(std::max(p.x, 0.0f), p.y);
  }
  return curve;
}

}  // namespace toys
