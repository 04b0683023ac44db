// How a toy stands where it must be read at a glance: in a slot of the bar, and in its picture.
#pragma once

#include <glm/mat3x3.hpp>
#include <glm/vec3.hpp>

#include "assetkit/toys/picture.h"
#include "engine/data/mesh_file.h"

namespace toys {

// From the toy's axes to the world's for a recipe's view: turned about its own height, seen so many degrees from above,
// leaned in the picture.
glm::mat3 FindTurn(glm::vec3 view);

// A square picture that the toy fills.
Picture PaintPortrait(const engine::MeshData& mesh, glm::vec3 view, int side);

// In the bar's own axes (x right, y up the board, z into it) against the slot's point. Angles turn about these fixed
// axes: z, then x, then y.
struct SlotPose {
  glm::vec3 offset;
  glm::vec3 degrees;
  float scale;
};
SlotPose FindSlotPose(const engine::MeshData& mesh, glm::vec3 view);

}  // namespace toys
