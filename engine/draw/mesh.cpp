/*
 * Makes meshes from toy files or from arrays, puts them on the graphics card and draws ranges of
 * them many times at once. Both makers return a GpuMesh, which waits in ordinary memory until its
 * first Draw with something to show; Upload then fills its buffers, and does so again when the
 * context number has changed. A renderer holds a shared mesh with its materials, and stands in
 * WorldLists::renderers while it is active.
 */
#include "engine/draw/mesh.h"

#include <algorithm>
#include <glm/geometric.hpp>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/draw/gpu_mesh.h"
#include "engine/draw/world_lists.h"

namespace engine {
namespace {

int NextNumber() {
  static int number = 0;
  return ++number;
}

// Materials for a toy that nobody painted otherwise, shared by all.
const Materials& OwnMaterials(bool clear) {
  // Both lists share the same solid material, so a change made in place shows on every renderer
  // that still holds it.
  static const Materials solid = {std::make_shared<Material>()};
  static const Materials both = {solid[0],
                                 std::make_shared<Material>(Material{"Custom/MatchEntityNormalTrans", {}, {}})};
  return clear ? both : solid;
}

template <class T>
void Fill(GLenum kind, const std::vector<T>& items) {
  glBufferData(kind, static_cast<GLsizeiptr>(items.size() * sizeof(T)), items.data(), GL_STATIC_DRAW);
}

}  // namespace

std::shared_ptr<Mesh> Mesh::Toy(const std::string& id) {
  static std::map<std::string, std::shared_ptr<Mesh>> toys;
  std::string path = paths::Assets() + "/toys/" + id + ".mesh";
  auto known = toys.find(path);
  if (known != toys.end()) return known->second;
  std::string error;
  auto data = ReadMesh(path, &error);
  if (!data) Complain(error);
  // A failed read is remembered as null: the complaint comes once for each path, and later calls
  // return null at once. The map keeps every toy alive until the program ends.
  return toys[path] = data ? std::make_shared<GpuMesh>(path, std::move(*data)) : nullptr;
}

std::shared_ptr<Mesh> Mesh::FromCode(std::vector<glm::vec3> positions, std::vector<glm::vec2> uvs,
                                     std::vector<uint32_t> triangles) {
  // Missing texture coordinates become zero, surplus ones are cut off.
  uvs.resize(positions.size());
  std::vector<GpuMesh::CodeVertex> vertices;
  for (size_t i = 0; i < positions.size(); i++) vertices.push_back({positions[i], uvs[i], glm::vec3(0)});
  std::vector<uint16_t> indices;
  for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
    uint32_t corners[3] = {triangles[i], triangles[i + 1], triangles[i + 2]};
    // Indices are stored in 16 bits, so a triangle with a corner of 65536 or more is left out, as
    // is one that names a vertex that does not exist. The other triangles stay.
    if (std::max({corners[0], corners[1], corners[2]}) >= std::min<size_t>(vertices.size(), 65536)) continue;
    auto& [a, b, c] = corners;
    // Left-handed axes: clockwise corners face the side this normal points to.
    glm::vec3 normal = glm::cross(positions[b] - positions[a], positions[c] - positions[a]);
    for (uint32_t corner : corners) {
      // The normal is not normalised: its length is twice the area of the triangle, so large
      // triangles count for more where several share a corner. Two legs of length 2 at a right
      // angle add a normal of length 4. The sum is stored as it is.
      vertices[corner].normal += normal;
      indices.push_back(static_cast<uint16_t>(corner));
    }
  }
  return std::make_shared<GpuMesh>(std::move(vertices), std::move(indices));
}

int PropertyId(const std::string& name) {
  static std::map<std::string, int> ids;
  // The size is taken before the insertion, so the first name gets 0 and the next 1. A known name
  // inserts nothing and returns its old number.
  return ids.emplace(name, static_cast<int>(ids.size())).first->second;
}

// --- On the graphics card --------------------------------------------------------------------------------------------

GpuMesh::GpuMesh(std::string path, MeshData data)
    : path_(std::move(path)),
      low_(data.low),
      high_(data.high),
      radius_(data.radius),
      number_(NextNumber()),
      hulls_(std::move(data.hulls)),
      levels_(std::move(data.levels)),
      shadow_(data.shadow),
      toy_vertices_(std::move(data.vertices)),
      indices_(std::move(data.indices)) {}

GpuMesh::GpuMesh(std::vector<CodeVertex> vertices, std::vector<uint16_t> indices)
    : number_(NextNumber()), code_vertices_(std::move(vertices)), indices_(std::move(indices)) {
  // A single level with all indices in one range; Part falls back to it whatever level is asked
  // for.
  levels_.push_back({{0, static_cast<uint32_t>(indices_.size())}, {}});
  if (code_vertices_.empty()) return;
  low_ = high_ = code_vertices_[0].position;
  for (auto& vertex : code_vertices_) {
    low_ = glm::min(low_, vertex.position);
    high_ = glm::max(high_, vertex.position);
    // Measured from the origin of the mesh, not from the middle of its box: a vertex at (3, 4, 0)
    // makes it at least 5.
    radius_ = std::max(radius_, glm::length(vertex.position));
  }
}

GpuMesh::~GpuMesh() {
  // Names from a lost context went with it, and the same numbers may now belong to something else.
  // Number 0 means that nothing was uploaded.
  if (!context_ || context_ != gl::Context()) return;
  glDeleteVertexArrays(1, &array_);
  glDeleteBuffers(1, &vertices_);
  glDeleteBuffers(1, &index_buffer_);
}

IndexRange GpuMesh::Part(int level, bool clear) const {
  // A level beyond the last one gets the last: with three levels, 5 becomes index 2.
  const MeshLevel& ranges = levels_[std::min(static_cast<size_t>(level), levels_.size() - 1)];
  return clear ? ranges.clear : ranges.solid;
}

// Attributes: 0 position, 1 gloss and openness, 2 normal, 3 colour, 4 texture coordinates, 5 to 9 the instance.
void GpuMesh::Upload() {
  context_ = gl::Context();
  // Toys give up their vertices after the first upload, so a new context reads the file again.
  // Meshes from code have no file and keep theirs.
  if (IsToy() && toy_vertices_.empty()) {
    std::string error;
    auto data = ReadMesh(path_, &error);
    if (!data) return Complain(error);
    toy_vertices_ = std::move(data->vertices);
    indices_ = std::move(data->indices);
  }
  glGenVertexArrays(1, &array_);
  glBindVertexArray(array_);
  glGenBuffers(1, &vertices_);
  glBindBuffer(GL_ARRAY_BUFFER, vertices_);
  glGenBuffers(1, &index_buffer_);
  // The vertex array records this binding, so it must be bound already; Draw then needs to bind
  // the array alone.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, index_buffer_);
  Fill(GL_ELEMENT_ARRAY_BUFFER, indices_);
  if (IsToy()) {
    Fill(GL_ARRAY_BUFFER, toy_vertices_);
    constexpr int size = sizeof(MeshVertex);
    glVertexAttribPointer(0, 3, GL_SHORT, GL_TRUE, size, gl::Offset(offsetof(MeshVertex, position)));
    glVertexAttribPointer(1, 2, GL_UNSIGNED_BYTE, GL_TRUE, size, gl::Offset(offsetof(MeshVertex, gloss)));
    glVertexAttribPointer(2, 4, GL_INT_2_10_10_10_REV, GL_TRUE, size, gl::Offset(offsetof(MeshVertex, normal)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, size, gl::Offset(offsetof(MeshVertex, colour)));
    for (GLuint i : {0u, 1u, 2u, 3u}) glEnableVertexAttribArray(i);
    // Swapping with an empty vector gives the memory back, which clear() would not.
    std::vector<MeshVertex>().swap(toy_vertices_);
    std::vector<uint16_t>().swap(indices_);
  } else {
    Fill(GL_ARRAY_BUFFER, code_vertices_);
    constexpr int size = sizeof(CodeVertex);
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(CodeVertex, position)));
    glVertexAttribPointer(2, 3, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(CodeVertex, normal)));
    glVertexAttribPointer(4, 2, GL_FLOAT, GL_FALSE, size, gl::Offset(offsetof(CodeVertex, uv)));
    for (GLuint i : {0u, 2u, 4u}) glEnableVertexAttribArray(i);
  }
  for (GLuint i = 5; i < 10; i++) {
    glEnableVertexAttribArray(i);
    // Steps once for each instance instead of each vertex. The pointers are set in Draw, as they
    // depend on the buffer and the first instance.
    glVertexAttribDivisor(i, 1);
  }
}

void GpuMesh::Draw(IndexRange part, GLuint instances, size_t first, size_t count) {
  if (part.count == 0 || count == 0) return;
  if (context_ != gl::Context()) Upload();
  glBindVertexArray(array_);
  glBindBuffer(GL_ARRAY_BUFFER, instances);
  // The first instance is chosen by shifting the pointers, as OpenGL ES 3.0 has no draw call that
  // takes one. Rows go to 5, 6 and 7, and i = 3 reaches the colour.
  for (GLuint i = 0; i < 4; i++) {
    glVertexAttribPointer(5 + i, 4, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                          gl::Offset(first * sizeof(MeshInstance) + i * sizeof(glm::vec4)));
  }
  glVertexAttribPointer(9, 1, GL_FLOAT, GL_FALSE, sizeof(MeshInstance),
                        gl::Offset(first * sizeof(MeshInstance) + offsetof(MeshInstance, shadow)));
  // What a mesh from code lacks.
  glVertexAttrib4f(1, 0.5f, 1, 0, 0);
  // These constants are not part of the vertex array, so they are set for each draw. A toy has
  // arrays enabled at 1 and 3, which take precedence.
  glVertexAttrib4f(3, 1, 1, 1, 1);
  glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(part.count), GL_UNSIGNED_SHORT,
                          gl::Offset(part.first * sizeof(uint16_t)), static_cast<GLsizei>(count));
}

// --- In the scene ----------------------------------------------------------------------------------------------------

void MeshRenderer::BecameActive() { WorldLists::renderers.push_back(this); }
void MeshRenderer::BecameInactive() { std::erase(WorldLists::renderers, this); }

void MeshRenderer::SetMesh(std::shared_ptr<Mesh> mesh) {
  mesh_ = std::move(mesh);
  // Materials that are already there survive a change of mesh. The cast below relies on Toy and
  // FromCode both making a GpuMesh.
  if (!mesh_ || !materials_.empty()) return;
  materials_ = OwnMaterials(static_cast<GpuMesh&>(*mesh_).Part(0, true).count > 0);
}

}  // namespace engine
