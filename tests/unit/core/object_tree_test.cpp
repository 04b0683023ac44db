/*
 * Builds a chain of three objects, each with a scale of its own, and checks what the helpers make
 * of it: a scale measured up to a given ancestor, and the box around the meshes below an object.
 */
#include "game/core/object_tree.h"

#include <gtest/gtest.h>

#include "engine/scene/scene.h"

namespace {

TEST(ObjectTree, MeasuresWithAllThatLiesAbove) {
  engine::Object& top = engine::Object::Create("top");
  engine::Object& middle = engine::Object::Create("middle", &top);
  engine::Object& leaf = engine::Object::Create("leaf", &middle);
  top.SetLocalScale(2);
  middle.SetLocalScale({3, 1, 1});
  leaf.SetLocalScale(0.5f);
  // The ancestor's own scale stays out: 3 * 0.5 = 1.5. With nullptr the top's 2 counts too: 2 *
  // 1.5 = 3.
  EXPECT_EQ(CommonUtil::GetScaleRelativeTo(leaf, &top), glm::vec3(1.5f, 0.5f, 0.5f));
  EXPECT_EQ(CommonUtil::GetScaleRelativeTo(leaf, nullptr), glm::vec3(3, 1, 1));

  EXPECT_FALSE(ObjectUtil::GetMeshBounds(top));
  middle.SetLocalPosition({10, 0, 0});
  leaf.Add<engine::MeshRenderer>().SetMesh(engine::Mesh::FromCode({{-1, 0, -2}, {1, 0, 2}, {1, 3, 2}}, {}, {0, 1, 2}));
  auto room = ObjectUtil::GetMeshBounds(top);
  ASSERT_TRUE(room);
  // The leaf stands at 2 * 10 = 20 and is scaled by 3 in x, so x runs from 20 - 3 to 20 + 3.
  EXPECT_EQ(room->min, glm::vec3(17, 0, -2));
  EXPECT_EQ(room->max, glm::vec3(23, 3, 2));
  top.Destroy();
  engine::scene::FreeDestroyed();
}

}  // namespace
