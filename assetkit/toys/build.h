// "assetkit toys": recipes in, meshes, pictures and the catalogue of the toys out.
//
//   OUTPUT/Food_apple.mesh          engine/data/mesh_file.h
//   OUTPUT/pictures/Food_apple.png  256 x 256
//   OUTPUT/Entity.json              ids, types and tags
//   OUTPUT/AdjustEntity.json        how each lies in a slot
#pragma once

#include <string>

namespace toys {

// Uses all cores; makes only what changed, and the same bytes each time. Throws with all mistakes of all recipes.
void BuildToys(const std::string& source, const std::string& output);

}  // namespace toys
