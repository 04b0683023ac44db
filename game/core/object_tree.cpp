/*
 * Multiplies scales on the way up from an object, and gathers the world bounds of the meshes in a
 * tree.
 */
#include "game/core/object_tree.h"

#include <glm/common.hpp>
#include <limits>

glm::vec3 CommonUtil::GetScaleRelativeTo(const engine::Object& object, const engine::Object* ancestor) {
  glm::vec3 scale(1);
  // The ancestor's own scale stays out: a scale of 2 within one of 3 gives 6. With a null ancestor
  // the root's scale counts too.
  for (const engine::Object* o = &object; o && o != ancestor; o = o->Parent()) scale *= o->LocalScale();
  return scale;
}

std::optional<engine::Mesh::Bounds> ObjectUtil::GetMeshBounds(const engine::Object& root) {
  constexpr float kFar = std::numeric_limits<float>::max();
  // Starts inside out, so the first point replaces both ends.
  engine::Mesh::Bounds all{glm::vec3(kFar), glm::vec3(-kFar)};
  bool found = false;
  for (const auto* renderer : root.GetAllBelow<engine::MeshRenderer>()) {
    if (!renderer->GetMesh()) continue;
    found = true;
    engine::Mesh::Bounds own = renderer->GetMesh()->GetBounds();
    for (int axis = 0; axis < 3; ++axis) {
      for (const glm::vec3& end : {own.min, own.max}) {
        // One end of one axis, with the other two coordinates at 0: a min.x of -1 gives (-1, 0,
        // 0). Each mesh thus adds six points.
        glm::vec3 point(0);
        point[axis] = end[axis];
        point = renderer->GetObject().ToWorld(point);
        all.min = glm::min(all.min, point);
        all.max = glm::max(all.max, point);
      }
    }
  }
  if (!found) return std::nullopt;
  return all;
}
