// From a recipe to the mesh that the game loads.
#pragma once

#include "assetkit/toys/recipe.h"
#include "engine/data/mesh_file.h"

namespace toys {

struct Model {
  engine::MeshData mesh;
  engine::MeshData fine;  // one level with several times the triangles, for the toy's picture
};

Model BuildModel(const Recipe& recipe);  // throws Mistake when a part has no surface

}  // namespace toys
