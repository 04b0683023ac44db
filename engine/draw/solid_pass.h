// Inside of the draw folder: draws the solid things that one camera sees. Things of one mesh become one call; the
// shadow map is drawn again only when something moved.
#pragma once

#include <vector>

#include "engine/draw/gpu_mesh.h"
#include "engine/draw/shadow_map.h"

namespace engine {

class Camera;

class SolidPass {
 public:
  // Gathers what the camera sees; false when there is nothing.
  bool List(const Camera& camera, bool fine);
  // Lists, hands the list to the card and renews the shadows. Changes the frame buffer.
  bool Prepare(const Camera& camera, bool fine);
  // Into the frame buffer that is bound. It must have depth and stencil.
  void Draw(const Camera& camera);

  enum class Look : uint8_t { kToy, kToyLined, kFloor, kClear, kClearLined };

 private:
  // Instances of one mesh and look that lie together.
  struct Batch {
    GpuMesh* mesh;
    const Material* material;
    Look look;
    size_t first, count;
    friend bool operator==(const Batch&, const Batch&) = default;
  };
  struct Entry {
    uint64_t key;
    uint32_t instance;
    GpuMesh* mesh;
    const Material* material;
    Look look;
  };

  void Gather(const Camera& camera, bool fine);
  void DrawCasters();
  void DrawBatches(gl::Program& program, Look look, Look lined);
  void DrawLines(const Camera& camera);

  // Kept from picture to picture, so that nothing is allocated while nothing changes.
  std::vector<Entry> entries_;
  std::vector<MeshInstance> gathered_, instances_, uploaded_;
  std::vector<Batch> batches_, uploaded_batches_;

  int level_ = 0;  // of detail
  ShadowMap shadow_map_;
  bool shadows_ = false;
  glm::mat3 light_turn_{1};
  glm::vec3 low_{0}, high_{0};  // of what takes shadows
  int context_ = 0;
  GLuint buffer_ = 0;
};

}  // namespace engine
