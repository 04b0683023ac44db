#include "engine/scene/object.h"

#include <gtest/gtest.h>

#include "engine/scene/rect.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

struct Witness : Component {
  std::vector<std::string>* said = nullptr;
  void Say(const char* what) {
    if (said) said->push_back(what);
  }
  void BecameActive() override { Say("active"); }
  void BecameInactive() override { Say("inactive"); }
  void Destroyed() override { Say("destroyed"); }
  void Attached() override { WantUpdates(true); }
  void Update() override {
    Say("update");
    if (on_update) on_update();
  }
  std::function<void()> on_update;
};

void ExpectNear(glm::vec3 a, glm::vec3 b) {
  for (int i = 0; i < 3; ++i) EXPECT_NEAR(a[i], b[i], 1e-4f) << i;
}

TEST(Object, TurnsAboutFixedAxesZThenXThenY) {
  Object& o = Object::Create("o");
  o.SetLocalAngles({60, 0, 0});
  ExpectNear(o.Forward(), {0, -0.8660254f, 0.5f});
  for (glm::vec3 angles : {glm::vec3(10, 20, 30), glm::vec3(300, 200, 100), glm::vec3(90, 40, 0)}) {
    o.SetLocalAngles(angles);
    glm::quat before = o.LocalRotation();
    o.SetLocalAngles(o.LocalAngles());
    EXPECT_NEAR(std::abs(glm::dot(before, o.LocalRotation())), 1, 1e-5f);
  }
  o.Destroy();
  scene::FreeDestroyed();
}

TEST(Object, KeepsItsWorldPlaceWhenItMovesToAnotherParent) {
  Object& a = Object::Create("a");
  Object& b = Object::Create("b");
  a.SetLocalPosition({1, 2, 3});
  a.SetLocalAngles({0, 90, 0});
  b.SetLocalPosition({-4, 0, 1});
  b.SetLocalScale(2);
  Object& child = Object::Create("child", &a);
  child.SetLocalPosition({1, 0, 0});
  glm::vec3 place = child.Position();
  child.SetParent(&b, true);
  ExpectNear(child.Position(), place);
  ExpectNear(child.LocalScale(), glm::vec3(0.5f));
  child.SetParent(&a, false);
  EXPECT_EQ(a.Find("child"), &child);
  EXPECT_EQ(Object::FindByName("a/child"), &child);
  a.Destroy();
  b.Destroy();
  scene::FreeDestroyed();
}

TEST(Object, FindsPlacesInsideOfFlatParents) {
  Object& flat = Object::Create("flat");
  flat.SetLocalPosition({5, 0, 0});
  flat.SetLocalScale(glm::vec3(2, 2, 0));
  ExpectNear(flat.ToLocal({7, 4, 0}), {1, 2, 0});
  flat.SetLocalScale(0);
  ExpectNear(flat.ToLocal({7, 4, 0}), {0, 0, 0});
  flat.Destroy();
  scene::FreeDestroyed();
}

TEST(Object, DiesAtTheEndOfTheFrameAndEmptiesItsReferences) {
  std::vector<std::string> said;
  int before = scene::ObjectCount();
  Object& parent = Object::Create("parent");
  Witness& witness = Object::Create("child", &parent).Add<Witness>();
  witness.said = &said;
  witness.on_update = [&] { parent.Destroy(); };
  Ref<Witness> ref = &witness;
  parent.SetActive(false);
  scene::UpdateComponents();
  parent.SetActive(true);
  scene::UpdateComponents();
  EXPECT_TRUE(ref);
  scene::FreeDestroyed();
  EXPECT_FALSE(ref);
  EXPECT_EQ(said, (std::vector<std::string>{"inactive", "active", "update", "inactive", "destroyed"}));
  EXPECT_EQ(scene::ObjectCount(), before);
}

TEST(Rect, FollowsItsAnchors) {
  Object& root = Object::Create("root");
  Rect& outer = root.Add<Rect>();
  outer.SetSizeDelta({720, 1280});
  Object& object = Object::Create("bar", &root);
  Rect& rect = object.Add<Rect>();
  rect.SetAnchors({0, 1}, {1, 1});
  rect.SetPivot({0.5f, 1});
  rect.SetOffsetMin({20, -100});
  rect.SetOffsetMax({-20, 0});
  EXPECT_EQ(rect.Size(), glm::vec2(680, 100));
  ExpectNear(object.LocalPosition(), {0, 640, 0});
  outer.SetSizeDelta({960, 1600});
  EXPECT_EQ(rect.Size(), glm::vec2(920, 100));
  ExpectNear(object.Position(), {0, 800, 0});
  object.SetLocalPosition({10, 0, 0});
  EXPECT_EQ(rect.AnchoredPosition(), glm::vec2(10, -800));
  root.Destroy();
  scene::FreeDestroyed();
}

TEST(Scene, LoadKeepsWhatSurvives) {
  scene::Define("One", [] { Object::Create("of one"); });
  scene::Define("Two", [] { Object::Create("of two"); });
  ASSERT_TRUE(scene::Load("One"));
  Object::Create("host").SurviveLoads();
  ASSERT_TRUE(scene::Load("Two"));
  EXPECT_FALSE(scene::Load("Three"));
  EXPECT_EQ(scene::Current(), "Two");
  EXPECT_EQ(Object::FindByName("of one"), nullptr);
  EXPECT_NE(Object::FindByName("of two"), nullptr);
  EXPECT_NE(Object::FindByName("host"), nullptr);
  for (Object* root : std::vector<Object*>(scene::Roots())) root->Destroy();
  scene::FreeDestroyed();
}

}  // namespace
}  // namespace engine
