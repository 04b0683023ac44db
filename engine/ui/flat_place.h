// For the engine's own drawing: how a plane of the interface's world lies on the screen.
#pragma once

#include <algorithm>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>

#include "engine/draw/device.h"
#include "engine/draw/draw_list.h"
#include "engine/ui/canvas.h"

namespace engine {

struct FlatPlace {
  glm::vec2 x{1, 0}, y{0, 1}, origin{0};  // pixels

  static FlatPlace Of(const Object& object);
  glm::vec2 ToPixel(glm::vec2 local) const { return origin + x * local.x + y * local.y; }
  bool ToLocal(glm::vec2 pixel, glm::vec2* local) const;  // false when the plane is seen from its edge
  glm::vec4 Bounds(glm::vec2 min, glm::vec2 max) const;   // left bottom right top
};

// When a root canvas of that stage is drawn.
inline device::Stage TurnOf(Canvas::Stage stage) {
  return stage == Canvas::Stage::kBack     ? device::Stage::kBack
         : stage == Canvas::Stage::kMiddle ? device::Stage::kMiddle
                                           : device::Stage::kRoot;
}

inline glm::vec4 Overlap(const glm::vec4& a, const glm::vec4& b) {
  return {std::max(a.x, b.x), std::max(a.y, b.y), std::min(a.z, b.z), std::min(a.w, b.w)};
}
inline bool Empty(const glm::vec4& box) { return box.x >= box.z || box.y >= box.w; }
inline bool Inside(const glm::vec4& box, glm::vec2 point) {
  return point.x >= box.x && point.y >= box.y && point.x <= box.z && point.y <= box.w;
}

}  // namespace engine
