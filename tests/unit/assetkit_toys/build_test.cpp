/*
 * Builds toys from recipe text through the whole folder build and reads the resulting mesh files
 * back. The tests share a fixture that writes recipes into a Kitchen folder and gathers the output
 * as a map from file name to bytes. On these they check triangle budgets, facing, collision hulls,
 * repeatable and partial rebuilding, the collected mistakes and the pose in a slot.
 */
#include "assetkit/toys/build.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <glm/geometric.hpp>
#include <map>
#include <stdexcept>

#include "assetkit/toys/hull.h"
#include "assetkit/toys/pose.h"
#include "engine/data/mesh_file.h"
#include "engine/data/paths.h"
#include "tests/unit/folder.h"

namespace toys {
namespace {

namespace fs = std::filesystem;

// The details serve the tests below: two hull lines give the two hulls that are counted, and the
// clear part gives every level its clear triangles.
constexpr char kCup[] =
    "tags drink\n"
    "hull -1,-1,-1 .6,1,1\n"
    "hull .5,-1,-1 1,1,1\n"
    "part cup mint\n"
    "  cyl .5,.5 round .1\n"
    "  + torus .25,.1 at .5,0,0 rot 90,0,0 blend .05\n"
    "  - cyl .4,.5 at 0,.2,0\n"
    "  paint white\n"
    "    box 1,.1,1\n"
    "part drink sun clear .4\n"
    "  cyl .42,.05 at 0,.3,0\n";

struct Toys : testing::Test {
  // Declared before root, which is initialised from it.
  const Folder folder;
  const fs::path root = folder.Path();
  Toys() { fs::create_directories(root / "in/Kitchen"); }

  void Write(const char* name, const std::string& text) const {
    engine::paths::WriteFile(root / "in/Kitchen" / name, text);
  }
  // Builds into the given folder below root and returns its files by relative path, so that builds
  // into two different folders can be compared as whole maps.
  std::map<std::string, std::string> Build(const char* to) const {
    BuildToys(root / "in", root / to);
    std::map<std::string, std::string> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(root / to))
      if (entry.is_regular_file()) engine::paths::ReadFile(entry.path(), &files[fs::relative(entry.path(), root / to)]);
    return files;
  }
};

TEST_F(Toys, GivesAMeshWithinItsBudgets) {
  Write("cup.toy", kCup);
  Build("out");
  std::string error;
  auto mesh = engine::ReadMesh(root / "out/Kitchen_cup.mesh", &error);
  ASSERT_TRUE(mesh) << error;
  // Has to stop the test on failure, because the loop below indexes three levels.
  ASSERT_EQ(mesh->levels.size(), 3u);
  // Limits in triangles, from the finest level to the coarsest. The mesh counts indices, three to
  // a triangle, hence the division.
  const uint32_t most[] = {2136, 956, 402};
  for (size_t i = 0; i < 3; i++) {
    EXPECT_LE((mesh->levels[i].solid.count + mesh->levels[i].clear.count) / 3, most[i]);
    EXPECT_GT(mesh->levels[i].clear.count, 0u);
  }
  EXPECT_LE(mesh->shadow.count / 3, 220u);
  EXPECT_NEAR(std::max({mesh->high.x - mesh->low.x, mesh->high.y - mesh->low.y}), 1.2f, 0.16f);

  // Front faces run clockwise in left-handed axes: their normals point the way the vertices' do.
  int outward = 0, inward = 0;
  for (uint32_t i = 0; i < mesh->levels[0].solid.count; i += 3) {
    const engine::MeshVertex *a = &mesh->vertices[mesh->indices[i]], *b = &mesh->vertices[mesh->indices[i + 1]],
                             *c = &mesh->vertices[mesh->indices[i + 2]];
    // Just the sign of the dot product matters, so neither the face normal nor the sum of the
    // three vertex normals needs unit length.
    glm::vec3 face = glm::cross(b->Position() - a->Position(), c->Position() - a->Position());
    (glm::dot(face, a->Normal() + b->Normal() + c->Normal()) > 0 ? outward : inward)++;
  }
  // Tolerates a few faces whose smoothed normals disagree: with 1000 outward faces, 19 inward ones
  // pass and 20 do not.
  EXPECT_LT(inward * 50, outward);
}

TEST_F(Toys, GivesHullsThatHoldTheToy) {
  Write("cup.toy", kCup);
  Build("out");
  std::string error;
  auto mesh = engine::ReadMesh(root / "out/Kitchen_cup.mesh", &error);
  ASSERT_TRUE(mesh) << error;
  ASSERT_EQ(mesh->hulls.size(), 2u);
  for (const engine::MeshVertex& vertex : mesh->vertices) {
    float out = 1;
    // A vertex needs to lie in one of the hulls, not in all, so the smallest overhang counts. The
    // limit below leaves .06 for what the hulls cut off.
    for (auto& hull : mesh->hulls) out = std::min(out, FindOverhang({vertex.Position()}, hull));
    EXPECT_LT(out, 0.06f);
  }
  for (auto& hull : mesh->hulls) {
    EXPECT_LE(hull.size(), 24u);
    for (size_t i = 0; i < hull.size(); i++) {  // every corner counts
      // Takes one corner away and asks whether it stands out from the rest. A doubled corner, or
      // one inside the hull of the others, would fail.
      std::vector<glm::vec3> others = hull;
      others.erase(others.begin() + ptrdiff_t(i));
      EXPECT_GT(FindOverhang({hull[i]}, others), 0.0f);
    }
  }
}

TEST_F(Toys, AreTheSameBytesEachTimeAndOnlyRebuiltWhenTheirRecipeChanges) {
  Write("cup.toy", kCup);
  Write("ball.toy", "part a sea\nball 1");
  auto first = Build("out");
  // Compares names and bytes of all files from two separate builds of the same recipes.
  EXPECT_EQ(first, Build("other"));

  // Write times show whether a file was made again, even where its bytes would be equal.
  auto made = [&](const char* id) { return fs::last_write_time(root / "out" / id); };
  auto cup = made("Kitchen_cup.mesh"), ball = made("Kitchen_ball.mesh");
  Write("ball.toy", "part a leaf\nball 1");
  auto second = Build("out");
  EXPECT_EQ(made("Kitchen_cup.mesh"), cup);
  EXPECT_NE(made("Kitchen_ball.mesh"), ball);
  EXPECT_NE(second["Kitchen_ball.mesh"], first["Kitchen_ball.mesh"]);

  fs::remove(root / "in/Kitchen/ball.toy");
  EXPECT_EQ(Build("out").count("Kitchen_ball.mesh"), 0u);
}

TEST_F(Toys, SayAllMistakesAtOnce) {
  // The larger ball cuts away the whole part, and in the next recipe the paint lies 5 units off a
  // ball of radius 1. Both files must appear in one message.
  Write("cup.toy", "part a sea\nball 1\n- ball 2");
  Write("ball.toy", "part a sea\nball 1\npaint sun\nball .1 at 5,0,0");
  try {
    Build("out");
    FAIL();
  } catch (const std::runtime_error& mistakes) {
    const std::string text = mistakes.what();
    EXPECT_NE(text.find("cup.toy:1: nothing is left of the part \"a\""), std::string::npos) << text;
    EXPECT_NE(text.find("ball.toy:3: this paint does not touch the part \"a\""), std::string::npos) << text;
  }
}

// A slot shows a toy just as its portrait does: the angles, read back the way the game turns things, give the same
// turn.
TEST_F(Toys, LieInASlotAsInTheirPortrait) {
  Write("cup.toy", kCup);
  Build("out");
  std::string error;
  auto mesh = engine::ReadMesh(root / "out/Kitchen_cup.mesh", &error);
  ASSERT_TRUE(mesh) << error;
  for (glm::vec3 view : {glm::vec3(-25, 25, 0), glm::vec3(130, 60, -40), glm::vec3(0, 90, 0)}) {
    SlotPose pose = FindSlotPose(*mesh, view);
    // Turns v about one axis (0 is x, 1 is y, 2 is z). The other two follow in cyclic order, so
    // axis 1 turns z towards x. Both new values are taken from v, not from r, which is already
    // half changed.
    auto turn = [](int axis, float degrees, glm::vec3 v) {
      float c = std::cos(degrees * 0.01745329f), s = std::sin(degrees * 0.01745329f);
      int a = (axis + 1) % 3, b = (axis + 2) % 3;
      glm::vec3 r = v;
      r[a] = c * v[a] - s * v[b], r[b] = s * v[a] + c * v[b];
      return r;
    };
    for (const engine::MeshVertex& vertex : mesh->vertices) {
      glm::vec3 p = vertex.Position();
      // The innermost turn comes first: z, then x, then y. Turns do not commute, so another order
      // would give another pose. Scale and offset follow.
      glm::vec3 bar =
          turn(1, pose.degrees.y, turn(0, pose.degrees.x, turn(2, pose.degrees.z, p))) * pose.scale + pose.offset;
      // Swaps the bar's axes for those of the portrait: its y becomes z, and its z becomes y with
      // the sign turned.
      glm::vec3 world(bar.x, -bar.z, bar.y), seen = FindTurn(view) * p * pose.scale;
      // Takes the offset out through the same swap, so that turn and scale alone are compared with
      // the portrait.
      EXPECT_LT(glm::distance(world - glm::vec3(pose.offset.x, -pose.offset.z, pose.offset.y), seen), 1e-3f);
      EXPECT_LT(std::abs(glm::dot(world, kScreenRight)), 0.36f);
      EXPECT_LT(std::abs(glm::dot(world + glm::vec3(0, 0, 0.1f), kScreenUp)), 0.42f);  // from the slot's middle
    }
  }
}

}  // namespace
}  // namespace toys
