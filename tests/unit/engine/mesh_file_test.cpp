#include "engine/data/mesh_file.h"
#include "tests/unit/folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <functional>
#include <glm/geometric.hpp>
#include <iterator>

namespace engine {
namespace {

MeshData Tetrahedron() {
  MeshData mesh;
  std::vector<glm::vec3> corners{{0, 0, 0}, {1, 0, 0}, {0, 1, 0}, {0, 0, 1}};
  for (auto& corner : corners) {
    MeshVertex vertex{};
    vertex.SetPosition(corner);
    vertex.SetNormal({0, 0.6f, -0.8f});
    mesh.vertices.push_back(vertex);
  }
  mesh.indices = {0, 1, 2, 0, 2, 3, 0, 3, 1, 1, 3, 2};
  mesh.levels = {{{0, 9}, {9, 3}}};
  mesh.shadow = {0, 12};
  mesh.hulls = {corners};
  mesh.high = {1, 1, 1};
  mesh.radius = 1;
  return mesh;
}

struct MeshFile : testing::Test {
  const Folder folder;
  const std::string path = folder.Path() + "/toy.mesh";
  std::string error;
};

TEST_F(MeshFile, ComesBackAsItWasWritten) {
  MeshData mesh = Tetrahedron();
  ASSERT_TRUE(WriteMesh(path, mesh, &error)) << error;
  auto read = ReadMesh(path, &error);
  ASSERT_TRUE(read) << error;
  EXPECT_EQ(read->indices, mesh.indices);
  EXPECT_EQ(read->hulls, mesh.hulls);
  EXPECT_EQ(read->levels[0].clear.first, 9u);
  EXPECT_LT(glm::distance(read->vertices[2].Position(), glm::vec3(0, 1, 0)), 1e-4f);
  EXPECT_LT(glm::distance(read->vertices[2].Normal(), glm::vec3(0, 0.6f, -0.8f)), 2e-3f);
}

TEST_F(MeshFile, RefusesWhatWouldBreakItsReaders) {
  const std::pair<const char*, std::function<void(MeshData&)>> faults[] = {
      {"index without a vertex", [](MeshData& m) { m.indices[5] = 4; }},
      {"level outside", [](MeshData& m) { m.levels[0].solid.first = 4; }},
      {"level outside", [](MeshData& m) { m.levels[0].clear.first = ~0u; }},
      {"shadow outside", [](MeshData& m) { m.shadow.count = 15; }},
      {"flat hull",
       [](MeshData& m) {
         m.hulls[0][3] = {1, 1, 0};
       }},
  };
  for (auto& [reason, spoil] : faults) {
    MeshData mesh = Tetrahedron();
    spoil(mesh);
    EXPECT_FALSE(WriteMesh(path, mesh, &error));
    EXPECT_NE(error.find(reason), std::string::npos) << error;
    EXPECT_FALSE(std::filesystem::exists(path));
  }
}

TEST_F(MeshFile, RefusesEveryCutOffFile) {
  ASSERT_TRUE(WriteMesh(path, Tetrahedron(), &error));
  std::ifstream in(path, std::ios::binary);
  std::string whole{std::istreambuf_iterator<char>(in), {}};
  for (size_t length = 0; length < whole.size(); length++) {
    std::ofstream(path, std::ios::binary).write(whole.data(), static_cast<std::streamsize>(length));
    EXPECT_FALSE(ReadMesh(path, &error)) << length;
  }
}

}  // namespace
}  // namespace engine
