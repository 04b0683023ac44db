// Sorting layers: the coarse order in which flat things (canvases, particles, trails) are drawn over each other; within
// a layer the sorting order decides, then the place in the tree. Ids grow in drawing order.
#pragma once

#include <string_view>

namespace engine {

// "ParticleBack", "Default", "Particle", "UI1" … "UI10", "Overlay"; an unknown name is "Default".
int SortingLayerByName(std::string_view name);

}  // namespace engine
