// Inside of the draw folder: draws the solid things that one camera sees, and knows which parts of its last picture
// still hold. Things of one mesh become one call.
#pragma once

#include <vector>

#include "engine/draw/gpu_mesh.h"
#include "engine/draw/patches.h"
#include "engine/draw/shadow_map.h"

namespace engine {

class Camera;

class SolidPass {
 public:
  void List(const Camera& camera);  // gathers what the camera sees
  // Lists, hands the list to the card and renews the shadows; false when there is nothing. Changes the frame buffer.
  // Unless it must be fine, what moves by less than a pixel does not count.
  bool Prepare(const Camera& camera, bool fine);
  // Where the picture is another than at the last `Drawn`.
  const Patches& Changed() const { return changed_; }
  void Drawn() { changed_.Clear(); }
  // What touches the patch, into the frame buffer that is bound. It must have depth and stencil.
  void Draw(const Camera& camera, const Patch& patch = {}, bool coarsely = false);

  enum class Look : uint8_t { kToy, kToyLined, kFloor, kClear, kClearLined };

 private:
  // Instances of one mesh and look that lie together.
  struct Batch {
    GpuMesh* mesh;
    const Material* material;
    Look look;
    size_t first, count;
  };
  // All that a thing's picture depends on, and the box that holds it.
  struct Thing {
    const MeshRenderer* renderer;
    GpuMesh* mesh;
    const Material* material;
    const Texture* texture;
    Look look;
    MeshInstance instance, shaded;  // shaded: as it stood when the light around it was drawn last
    glm::vec3 low, high;
  };
  struct Entry {
    uint64_t key;
    uint32_t thing;
  };

  void Gather(const Camera& camera);
  void Group();
  bool FindChanges(bool fine);
  void Change(const Thing& thing, bool slightly);
  void Mark(const glm::mat4& view, const Patch& patch);
  template <class Call>
  void ForMarked(const Batch& batch, const Call& call) const;
  void DrawCasters(const Patch& patch);
  void DrawBatches(gl::Program& program, Look look, Look lined);
  void DrawLines(const Camera& camera);

  // Kept from picture to picture, so that nothing is allocated while nothing changes.
  std::vector<Thing> things_, known_things_;  // in the order in which they became active; known: to the card
  std::vector<Entry> entries_;                // in drawing order, like the instances
  std::vector<MeshInstance> instances_;
  std::vector<Batch> batches_;
  std::vector<char> marked_;  // instances that touch the patch in work

  Patches changed_, changed_shadows_;
  glm::mat4 view_{0};
  int level_ = 0, fine_level_ = 0;  // of detail: in work, and at its best
  ShadowMap shadow_map_;
  bool shadows_ = false;
  glm::mat3 light_turn_{1};
  glm::vec3 low_{0}, high_{0};  // of what takes shadows
  int context_ = 0;
  GLuint buffer_ = 0;
};

}  // namespace engine
