// Inside of the draw folder: what is active in the scene and concerns the picture, in the order it became so.
#pragma once

#include <vector>

namespace engine {

class Camera;
class Light;
class MeshRenderer;

struct WorldLists {
  static inline std::vector<Camera*> cameras;
  static inline std::vector<Light*> lights;
  static inline std::vector<MeshRenderer*> renderers;
};

}  // namespace engine
