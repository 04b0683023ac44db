/*
 * Drops small boxes into a walled pit and checks forces, rays, sleep and repeatability. Each test
 * starts with a fresh pit under one root object, adds things with Drop, and lets time pass with
 * Run, which feeds the physics frames of a sixtieth of a second. Expected positions follow from
 * the floor's top lying at height 0 and a thing being one unit wide, so its centre rests at 0.5.
 */
#include "engine/physics/physics.h"

#include <gtest/gtest.h>

#include "engine/data/random.h"
#include "engine/scene/scene.h"

namespace engine {
namespace {

class PhysicsTest : public testing::Test {
 protected:
  // The floor is 7 by 9 and its top is at 0, since it is 1 thick and centred at -0.5. The walls
  // are centred at 4 and 5 and are 1 thick, so their inner faces stand at 3.5 and 4.5, flush with
  // the floor's edges.
  void SetUp() override {
    root = &Object::Create("root");
    Object& floor = Object::Create("floor", root);
    floor.SetLocalPosition({0, -0.5f, 0});
    floor.SetLocalScale({7, 1, 9});
    floor.SetLayer(LayerByName("Wall"));
    floor.Add<Collider>().SetBox(glm::vec3(1));
    for (int side : {-1, 1}) {
      for (bool deep : {false, true}) {
        Object& wall = Object::Create("wall", root);
        wall.SetLocalPosition(deep ? glm::vec3(0, 25, side * 5) : glm::vec3(side * 4, 25, 0));
        wall.SetLocalScale(deep ? glm::vec3(7, 50, 1) : glm::vec3(1, 50, 9));
        wall.Add<Collider>().SetBox(glm::vec3(1));
      }
    }
  }
  void TearDown() override {
    root->Destroy();
    scene::FreeDestroyed();
  }
  Body& Drop(glm::vec3 place) {
    Object& object = Object::Create("thing", root);
    object.SetLocalPosition(place);
    std::vector<glm::vec3> hull;
    // The three low bits of i choose the signs of x, y and z, which gives the eight corners of a
    // unit cube.
    for (int i = 0; i < 8; ++i) hull.push_back(0.5f * glm::vec3(i & 1 ? 1 : -1, i & 2 ? 1 : -1, i & 4 ? 1 : -1));
    object.Add<Collider>().SetHulls({hull});
    Body& body = object.Add<Body>();
    body.SetMass(0.1f);
    body.SetDrag(0.1f, 5);
    body.SetSeparationSpeed(1.1f);
    return body;
  }
  static void Run(double seconds) {
    for (int i = 0; i < seconds * 60; ++i) physics::Advance(1 / 60.0);
  }
  Object* root = nullptr;
};

TEST_F(PhysicsTest, ForcesActForOneStep) {
  Body& body = Drop({0, 5, 0});
  body.SetGravity(false);
  body.SetDrag(0, 0);
  Run(0.1);
  body.AddForce({10, 0, 0});
  Run(0.1);
  // 10 × 0.02 ÷ 0.1 = 2: the physics step is 0.02 s, not the frame's 1/60, which would give 1.67.
  EXPECT_NEAR(body.Velocity().x, 2, 1e-3);  // force × step ÷ mass
  body.SetVelocity(glm::vec3(0));
  body.SetKinematic(true);
  body.AddForce({10, 0, 0});
  Run(0.1);
  body.SetKinematic(false);
  Run(0.1);
  EXPECT_EQ(body.Velocity().x, 0) << "what could not be pushed does not remember it";
}

TEST_F(PhysicsTest, ShapesFollowTheScaleOfTheirObject) {
  Body& body = Drop({0, 5, 0});
  // The ray ends at height 3, so it cannot meet the floor. At x = 0.9 it misses a box reaching to
  // 0.5 and meets one reaching to 1, without a step in between.
  auto met = [] { return static_cast<bool>(physics::Cast({0.9f, 20, 0}, {0, -1, 0}, 17)); };
  EXPECT_FALSE(met());
  body.GetObject().SetLocalScale(2);
  EXPECT_TRUE(met());
}

TEST_F(PhysicsTest, RaysMeetTheNearestThingOfTheirLayers) {
  Body& body = Drop({1, 0.5f, 1});
  Run(1);
  physics::Hit hit = physics::Cast({1, 10, 1}, {0, -1, 0}, 100);
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit.object, &body.GetObject());
  EXPECT_NEAR(hit.distance, 9, 0.05);
  // The box ends at x = 1.5, so a thin ray at 1.56 passes it and one with radius 0.1 touches it.
  // Both stop at height 0.2, above the floor.
  EXPECT_FALSE(physics::Cast({1.56f, 10, 1}, {0, -1, 0}, 9.8f));
  EXPECT_TRUE(physics::Cast({1.56f, 10, 1}, {0, -1, 0}, 9.8f, 0.1f));
  hit = physics::Cast({1, 10, 1}, {0, -1, 0}, 100, 0, 1u << LayerByName("Wall"));
  ASSERT_TRUE(hit);
  EXPECT_EQ(hit.object->Name(), "floor");
}

TEST_F(PhysicsTest, WhatIsTakenAwayWakesWhatLayOnIt) {
  Body& lower = Drop({0, 0.5f, 0});
  Body& upper = Drop({0, 1.6f, 0});
  Run(4);
  ASSERT_TRUE(upper.Asleep());
  lower.GetObject().Destroy();
  scene::FreeDestroyed();
  Run(1);
  EXPECT_NEAR(upper.GetObject().Position().y, 0.5f, 0.05);
}

TEST_F(PhysicsTest, AHeapComesToRestAndFallsTheSameWayTwice) {
  std::vector<glm::vec3> places[2];
  for (auto& run : places) {
    // The fixture has already built a pit, so each run clears it first and starts from the same
    // state.
    TearDown();
    SetUp();
    TheRandom().Seed(15);  // a heap that once pushed a thing through the floor
    std::vector<Body*> bodies;
    for (int i = 0; i < 100; ++i) {
      bodies.push_back(&Drop({TheRandom().Float(-3, 3), 1 + 0.15f * static_cast<float>(i), TheRandom().Float(-4, 4)}));
    }
    Run(6);
    EXPECT_EQ(physics::AwakeCount(), 0);
    for (Body* body : bodies) {
      run.push_back(body->GetObject().Position());
      // A box on the floor has its centre at 0.5; a lower one has sunk into the floor or fallen
      // through.
      EXPECT_GT(run.back().y, 0.3f);
    }
  }
  EXPECT_EQ(places[0], places[1]);
}

}  // namespace
}  // namespace engine
