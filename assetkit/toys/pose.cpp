#include "assetkit/toys/pose.h"

#include <algorithm>
#include <cmath>
#include <glm/common.hpp>
#include <glm/ext/matrix_transform.hpp>
#include <glm/geometric.hpp>
#include <glm/mat4x4.hpp>
#include <glm/matrix.hpp>
#include <glm/trigonometric.hpp>

namespace toys {
namespace {

using glm::mat3;
using glm::vec2;
using glm::vec3;

// Slots are 0.77 apart; on the screen a toy may take this much.
constexpr vec2 kSlotRoom(0.70f, 0.80f);
constexpr float kSink = 0.06f;    // the lowest point may dip into the bar's surface: it looks softer
constexpr float kMiddle = -0.1f;  // of the slot's picture, up the board from the slot's point

struct Extent {
  vec3 low{1e9f}, high{-1e9f};
  vec3 Middle() const { return (low + high) * 0.5f; }
  vec3 Sides() const { return high - low; }
};

// Of the turned mesh, along three given axes.
Extent Measure(const engine::MeshData& mesh, const mat3& turn, vec3 a, vec3 b, vec3 c) {
  Extent extent;
  const engine::MeshLevel& level = mesh.levels[0];
  for (engine::IndexRange range : {level.solid, level.clear})
    for (uint32_t i = range.first; i < range.first + range.count; i++) {
      vec3 p = turn * mesh.vertices[mesh.indices[i]].Position();
      vec3 measured(glm::dot(p, a), glm::dot(p, b), glm::dot(p, c));
      extent.low = glm::min(extent.low, measured), extent.high = glm::max(extent.high, measured);
    }
  return extent;
}

}  // namespace

mat3 FindTurn(vec3 view) {
  glm::mat4 m(1);  // right, up, to the viewer
  m = glm::rotate(m, glm::radians(view.z), vec3(0, 0, 1));
  m = glm::rotate(m, glm::radians(view.y), vec3(1, 0, 0));
  m = glm::rotate(m, glm::radians(view.x), vec3(0, 1, 0));
  mat3 towards_viewer(1);
  towards_viewer[2][2] = -1;  // a mesh counts z away from him
  return mat3(kScreenRight, kScreenUp, kToViewer) * mat3(m) * towards_viewer;
}

Picture PaintPortrait(const engine::MeshData& mesh, vec3 view, int side) {
  mat3 turn = FindTurn(view);
  Extent extent = Measure(mesh, turn, kScreenRight, kScreenUp, kToViewer);
  float room = float(side) - 4;
  float scale = room / std::max(extent.Sides().x, extent.Sides().y);
  return Paint({{&mesh, 0, turn, vec3(0)}}, side, side, scale, vec2(extent.Middle().x, extent.Middle().y));
}

SlotPose FindSlotPose(const engine::MeshData& mesh, vec3 view) {
  const vec3 bar_x(1, 0, 0), bar_y(0, 0, 1), bar_z(0, -1, 0);  // in the world
  mat3 turn = FindTurn(view);
  SlotPose pose;
  Extent seen = Measure(mesh, turn, kScreenRight, kScreenUp, bar_z);
  pose.scale = std::min(kSlotRoom.x / seen.Sides().x, kSlotRoom.y / seen.Sides().y);
  pose.offset.z = kSink - seen.high.z * pose.scale;
  pose.offset.x = -seen.Middle().x * pose.scale;
  // Raising a thing moves it up the screen: take that back along the bar.
  float lift = -pose.offset.z * kScreenUp.y;
  pose.offset.y = kMiddle - (seen.Middle().y * pose.scale + lift) / kScreenUp.z;

  mat3 r = glm::transpose(mat3(bar_x, bar_y, bar_z)) * turn;  // r[column][row]
  float x = std::asin(std::clamp(-r[2][1], -1.0f, 1.0f));
  bool upright = std::abs(r[2][1]) > 0.9999f;
  float y = upright ? std::atan2(-r[0][2], r[0][0]) : std::atan2(r[2][0], r[2][2]);
  float z = upright ? 0 : std::atan2(r[0][1], r[1][1]);
  pose.degrees = glm::degrees(vec3(x, y, z));
  return pose;
}

}  // namespace toys
