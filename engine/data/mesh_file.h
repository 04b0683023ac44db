// A toy as the game loads it: vertices ready for the graphics card, levels of detail, a shadow caster, convex hulls.
//
// Axes and units are the world's: x right, y up, z away from the viewer, 1 unit = 100 px of the board. Front faces run
// clockwise as seen from outside. The origin is the centre of mass. What ReadMesh returns is sound: every range lies in
// the indices, every index names a vertex, every hull has a volume.
#pragma once

#include <cstdint>
#include <glm/vec3.hpp>
#include <optional>
#include <string>
#include <vector>

namespace engine {

// 16 bytes, laid out for vertex attributes:
//   position   3 x GL_SHORT normalised           times kMeshRange
//   surface    2 x GL_UNSIGNED_BYTE normalised   gloss; light that reaches into this corner (1 = open)
//   normal     GL_INT_2_10_10_10_REV normalised
//   colour     4 x GL_UNSIGNED_BYTE normalised   sRGB, opacity (below 1 only in see-through parts)
struct MeshVertex {
  int16_t position[3];
  uint8_t gloss;
  uint8_t open;
  uint32_t normal;
  uint8_t colour[4];

  glm::vec3 Position() const;
  glm::vec3 Normal() const;
  void SetPosition(glm::vec3 p);  // within +-kMeshRange
  void SetNormal(glm::vec3 unit);
};
static_assert(sizeof(MeshVertex) == 16);

constexpr float kMeshRange = 2.0f;

struct IndexRange {
  uint32_t first = 0;
  uint32_t count = 0;
};

// Draw the solid part first and the see-through part, if there is one, after all that is solid.
struct MeshLevel {
  IndexRange solid;
  IndexRange clear;
};

struct MeshData {
  std::vector<MeshVertex> vertices;
  std::vector<uint16_t> indices;
  // Finest first: about 2,136, 956 and 402 triangles. Coarser levels use only the first vertices.
  std::vector<MeshLevel> levels;
  // About 220 triangles with vertices of their own, already drawn 5 % inwards: only their positions count.
  IndexRange shadow;
  // Corner points, about 20. They have the toy's volume without a margin: an engine that adds one must take it off
  // first.
  std::vector<std::vector<glm::vec3>> hulls;
  glm::vec3 low{0};
  glm::vec3 high{0};
  float radius = 0;  // of the ball around the origin that holds every vertex
};

// Why the mesh must not be used; empty when it is sound.
std::string FindMeshFault(const MeshData& mesh);

// Both say in `error` what is wrong and leave nothing half done: a file is replaced whole or not at all.
bool WriteMesh(const std::string& path, const MeshData& mesh, std::string* error);
std::optional<MeshData> ReadMesh(const std::string& path, std::string* error);

}  // namespace engine
