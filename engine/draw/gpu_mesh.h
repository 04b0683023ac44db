// Inside of the draw folder: a mesh on the graphics card.
#pragma once

#include "engine/data/mesh_file.h"
#include "engine/draw/gl.h"
#include "engine/draw/mesh.h"

namespace engine {

// Where one mesh stands, how it is tinted and how large its shadow is: the first three rows of its matrix, the colour,
// and a share of its size.
struct MeshInstance {
  glm::vec4 rows[3];
  glm::vec4 colour;
  float shadow;
};

class GpuMesh final : public Mesh {
 public:
  struct CodeVertex {
    glm::vec3 position;
    glm::vec2 uv;
    glm::vec3 normal;
  };

  GpuMesh(std::string path, MeshData data);                                  // a toy
  GpuMesh(std::vector<CodeVertex> vertices, std::vector<uint16_t> indices);  // from code
  ~GpuMesh() override;

  Bounds GetBounds() const override { return {low_, high_}; }
  const std::vector<std::vector<glm::vec3>>& Hulls() const override { return hulls_; }

  bool IsToy() const { return !path_.empty(); }
  float Radius() const { return radius_; }
  int Number() const { return number_; }  // of its own, for sorting
  IndexRange Part(int level, bool clear) const;
  IndexRange ShadowPart() const { return shadow_; }
  // What a position must be multiplied by.
  float Range() const { return IsToy() ? kMeshRange : 1.0f; }

  // With the instances that begin at this place of the buffer.
  void Draw(IndexRange part, GLuint instances, size_t first, size_t count);

 private:
  void Upload();

  std::string path_;
  glm::vec3 low_{0}, high_{0};
  float radius_ = 0;
  int number_;
  std::vector<std::vector<glm::vec3>> hulls_;
  std::vector<MeshLevel> levels_;
  IndexRange shadow_;

  // Of toys only until they are uploaded: the file has them still.
  std::vector<MeshVertex> toy_vertices_;
  std::vector<CodeVertex> code_vertices_;
  std::vector<uint16_t> indices_;

  int context_ = 0;
  GLuint array_ = 0, vertices_ = 0, index_buffer_ = 0;
};

}  // namespace engine
