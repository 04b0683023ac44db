/*
 * Writes a mesh to a binary file and reads it back, with the same check both ways. Writer appends
 * raw copies of values and puts a 32-bit count before each list; Reader takes them in the same
 * order and remembers a failure in good. FindMeshFault judges the whole mesh, so WriteMesh stores
 * and ReadMesh returns only what passes it. MeshVertex packs positions and normals into integers.
 */
#include "engine/data/mesh_file.h"

#include <algorithm>
#include <cmath>
#include <cstring>
#include <glm/geometric.hpp>

#include "engine/data/paths.h"

namespace engine {
namespace {

constexpr char kMagic[4] = {'Q', 'M', 'S', 'H'};
// Structs go to the file as they lie in memory, so a changed layout needs a new number here, or
// old files would be misread.
constexpr uint32_t kVersion = 1;
constexpr uint32_t kMostItems = 1u << 20;  // of any list: a larger count is damage, not a toy

struct Writer {
  std::string bytes;

  template <class T>
  void Put(const T& value) {
    bytes.append(reinterpret_cast<const char*>(&value), sizeof value);
  }
  template <class T>
  void PutList(const std::vector<T>& list) {
    Put(static_cast<uint32_t>(list.size()));
    if (!list.empty()) bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
  }
};

struct Reader {
  const std::string& bytes;
  size_t at = 0;
  bool good = true;

  void Take(void* to, size_t size) {
    // Once false, good stays false and later reads leave their targets alone, so callers may check
    // it late. The position never passes the size, so the difference cannot wrap.
    good = good && size <= bytes.size() - at;
    if (!good || size == 0) return;
    std::memcpy(to, bytes.data() + at, size);
    at += size;
  }
  template <class T>
  void Get(T& value) {
    Take(&value, sizeof value);
  }
  template <class T>
  void GetList(std::vector<T>& list) {
    uint32_t count = 0;
    Get(count);
    // Tested before resize, so a damaged count cannot ask for more memory than the file has bytes.
    good = good && count <= kMostItems && count * sizeof(T) <= bytes.size() - at;
    if (!good) return;
    list.resize(count);
    Take(list.data(), count * sizeof(T));
  }
};

// Spans a plane by the first point, the point farthest from it and the one that makes the largest
// cross product, then wants some point more than 0.01 off that plane.
bool HasVolume(const std::vector<glm::vec3>& points) {
  if (points.size() < 4) return false;
  glm::vec3 a = points[0], b = a, normal{0};
  for (auto& p : points)
    if (glm::distance(p, a) > glm::distance(b, a)) b = p;
  for (auto& p : points) {
    glm::vec3 n = glm::cross(b - a, p - a);
    if (glm::length(n) > glm::length(normal)) normal = n;
  }
  if (!(glm::length(normal) > 1e-4f)) return false;
  normal = glm::normalize(normal);
  return std::any_of(points.begin(), points.end(), [&](auto& p) { return std::abs(glm::dot(p - a, normal)) > 0.01f; });
}

}  // namespace

glm::vec3 MeshVertex::Position() const {
  return glm::vec3(position[0], position[1], position[2]) * (kMeshRange / 32767.0f);
}

void MeshVertex::SetPosition(glm::vec3 p) {
  // 1.0 becomes 0.5 * 32767 = 16383.5, rounded to 16384; what lies beyond the range is clamped.
  for (int k = 0; k < 3; k++)
    position[k] = static_cast<int16_t>(std::lround(std::clamp(p[k] / kMeshRange, -1.0f, 1.0f) * 32767.0f));
}

glm::vec3 MeshVertex::Normal() const {
  auto part = [&](int shift) {
    // Moves the ten bits to the top and back down, which spreads their sign: 513 becomes -511, so
    // -1.
    return static_cast<float>(static_cast<int32_t>(normal << (22 - shift)) >> 22) / 511.0f;
  };
  return {part(0), part(10), part(20)};
}

void MeshVertex::SetNormal(glm::vec3 unit) {
  normal = 0;
  for (int k = 0; k < 3; k++) {
    auto part = static_cast<int32_t>(std::lround(std::clamp(unit[k], -1.0f, 1.0f) * 511.0f));
    normal |= (static_cast<uint32_t>(part) & 1023u) << (10 * k);
  }
}

std::string FindMeshFault(const MeshData& mesh) {
  size_t vertices = mesh.vertices.size(), indices = mesh.indices.size();
  if (vertices == 0 || vertices > 65535) return "has no vertices, or more than an index can name";
  if (mesh.levels.empty()) return "has no level of detail";
  if (std::any_of(mesh.indices.begin(), mesh.indices.end(), [&](uint16_t i) { return i >= vertices; }))
    return "has an index without a vertex";
  auto lies_inside = [&](IndexRange r) {
    // The start is tested before the subtraction, which then cannot wrap; adding first and count
    // could overflow.
    return r.count % 3 == 0 && r.first <= indices && r.count <= indices - r.first;
  };
  for (auto& level : mesh.levels) {
    if (!lies_inside(level.solid) || !lies_inside(level.clear)) return "has a level outside its indices";
    if (level.solid.count + level.clear.count == 0) return "has an empty level";
  }
  if (!lies_inside(mesh.shadow)) return "has a shadow outside its indices";
  if (mesh.hulls.empty()) return "has no hull";
  if (!std::all_of(mesh.hulls.begin(), mesh.hulls.end(), HasVolume)) return "has a flat hull";
  // Negated comparisons also refuse a radius that is NaN.
  if (!(mesh.radius > 0) || !(mesh.radius < 4 * kMeshRange)) return "has no size";
  return "";
}

bool WriteMesh(const std::string& path, const MeshData& mesh, std::string* error) {
  if (std::string fault = FindMeshFault(mesh); !fault.empty()) {
    *error = path + ": the mesh " + fault;
    return false;
  }
  // ReadMesh must take the fields in this very order.
  Writer out;
  out.Put(kMagic);
  out.Put(kVersion);
  out.Put(mesh.low);
  out.Put(mesh.high);
  out.Put(mesh.radius);
  out.Put(mesh.shadow);
  out.PutList(mesh.levels);
  out.PutList(mesh.vertices);
  out.PutList(mesh.indices);
  out.Put(static_cast<uint32_t>(mesh.hulls.size()));
  for (auto& hull : mesh.hulls) out.PutList(hull);

  if (paths::WriteFile(path, out.bytes)) return true;
  *error = path + ": cannot be written";
  return false;
}

std::optional<MeshData> ReadMesh(const std::string& path, std::string* error) {
  std::string bytes;
  if (!paths::ReadFile(path, &bytes)) {
    *error = path + ": cannot be read";
    return std::nullopt;
  }
  Reader in{bytes};
  char magic[4] = {};
  uint32_t version = 0, hulls = 0;
  in.Get(magic);
  in.Get(version);
  if (!in.good || std::memcmp(magic, kMagic, sizeof magic) != 0 || version != kVersion) {
    *error = path + ": is no mesh of this version";
    return std::nullopt;
  }
  MeshData mesh;
  in.Get(mesh.low);
  in.Get(mesh.high);
  in.Get(mesh.radius);
  in.Get(mesh.shadow);
  in.GetList(mesh.levels);
  in.GetList(mesh.vertices);
  in.GetList(mesh.indices);
  in.Get(hulls);
  // Each hull takes at least four bytes, so a damaged count ends the loop when the bytes run out.
  for (uint32_t i = 0; in.good && i < hulls; i++) in.GetList(mesh.hulls.emplace_back());
  std::string fault = in.good && in.at == bytes.size() ? FindMeshFault(mesh) : "is cut off or too long";
  if (!fault.empty()) {
    *error = path + ": the mesh " + fault;
    return std::nullopt;
  }
  return mesh;
}

}  // namespace engine
