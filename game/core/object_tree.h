// Measures of objects together with what they hang in, or what hangs in them.
#pragma once

#include <glm/vec3.hpp>
#include <optional>

#include "engine/draw/mesh.h"
#include "engine/scene/object.h"

namespace CommonUtil {

// How much larger the object is shown than in the ancestor, or than at the root when it does not hang in there.
glm::vec3 GetScaleRelativeTo(const engine::Object& object, const engine::Object* ancestor);

}  // namespace CommonUtil

namespace ObjectUtil {

// The room that the meshes of the tree take in the world, measured along the axes of each; none without a mesh.
std::optional<engine::Mesh::Bounds> GetMeshBounds(const engine::Object& root);

}  // namespace ObjectUtil
