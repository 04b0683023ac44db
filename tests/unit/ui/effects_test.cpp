/*
 * Runs particles and trails on a clock that moves in steps of a sixtieth of a second and counts
 * what is alive or looks at what is drawn. No canvas pass takes part: Pass() only advances the
 * clock and updates the components, and the tests call DrawFlat() themselves. Each test has a root
 * canvas of its own, torn down at the end.
 */
#include <gtest/gtest.h>

#include "engine/data/clock.h"
#include "engine/data/random.h"
#include "engine/draw/draw_list.h"
#include "engine/draw/texture.h"
#include "engine/motion/particle_rules.h"
#include "engine/motion/particles.h"
#include "engine/motion/trail.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

class EffectsTest : public testing::Test {
 protected:
  EffectsTest() {
    root = &Object::Create("root");
    root->Add<Rect>();
    root->Add<Canvas>().SetStage(Canvas::Stage::kRoot);
  }
  ~EffectsTest() override {
    root->Destroy();
    // Destroyed objects are freed here, so that none of them is left for the next test.
    scene::FreeDestroyed();
  }
  Particles& Add(ParticleRules rules, Object& parent) {
    // Rules without a picture get one, so the tests name only what they are about.
    if (rules.pictures.empty()) rules.pictures = {Sprite::Named("fx_glow")};
    auto& particles = Object::Create("effect", &parent).Add<Particles>();
    particles.SetRules(std::make_shared<const ParticleRules>(std::move(rules)));
    return particles;
  }
  static void Pass(double seconds) {
    // Rounded and not cut off, since a product such as 0.1 times 60 need not come out whole.
    for (int i = 0; i < std::lround(seconds * 60); i++) {
      TheClock().Advance(1 / 60.0);
      scene::UpdateComponents();
    }
  }
  Object* root;
};

TEST_F(EffectsTest, ABurstFliesOnceAndAgainWhenItsObjectComesBack) {
  ParticleRules rules;
  rules.burst = {5, 5};
  rules.life = {0.5f, 0.5f};
  Particles& burst = Add(rules, *root);
  Pass(0.1);
  EXPECT_EQ(burst.Count(), 5);
  // All five fly out at once. From then on the effect emits nothing, although its particles still
  // live.
  EXPECT_FALSE(burst.Emitting());
  Pass(0.5);
  // After 0.6 seconds the lives of 0.5 are over. Switching the object off and on starts the burst
  // afresh.
  EXPECT_EQ(burst.Count(), 0);
  burst.GetObject().SetActive(false);
  burst.GetObject().SetActive(true);
  Pass(0.1);
  EXPECT_EQ(burst.Count(), 5);
}

TEST_F(EffectsTest, StopLetsFlyWhatFliesAlsoBelow) {
  ParticleRules rules;
  rules.rate = 60;
  Particles& upper = Add(rules, *root);
  Particles& lower = Add(rules, upper.GetObject());
  // Drawn from a copy, so the shared generator does not move on. If effects took their chance from
  // it, the number at the end would differ.
  uint32_t next_of_rules = Random(TheRandom()).Next();
  Pass(0.5);
  EXPECT_NEAR(lower.Count(), 30, 1);
  upper.Stop();
  Pass(0.2);
  // Stopping the upper effect stops the lower one too: without that there would be 12 more by now.
  // What already flies stays.
  EXPECT_NEAR(lower.Count(), 30, 1);
  Pass(1);
  // The youngest are 1.2 seconds old by now, and all of them are gone.
  EXPECT_EQ(upper.Count() + lower.Count(), 0);
  EXPECT_EQ(TheRandom().Next(), next_of_rules);  // a game's own numbers are not touched
}

TEST_F(EffectsTest, ParticlesStandWhereTheirElementStands) {
  ParticleRules rules;
  rules.burst = {1, 1};
  rules.across = {40, 40};
  Particles& one = Add(rules, *root);
  one.GetObject().SetLocalPosition({100, -200, 0});
  Pass(0.1);
  DrawList list;
  one.DrawFlat(list);
  ASSERT_EQ(list.vertices.size(), 4u);
  // Corners of a square around the place, in pixels from the lower left of the screen.
  glm::vec2 middle = (list.vertices[0].position + list.vertices[2].position) * 0.5f;
  // From the middle of the screen 100 to the right and 200 down: 460, 440. Middle and side length
  // are the same however the square is turned.
  EXPECT_LT(glm::distance(middle, glm::vec2(460, 440)), 0.01f);
  EXPECT_NEAR(glm::distance(list.vertices[0].position, list.vertices[1].position), 40, 0.01);

  root->Add<RectMask>();
  auto clip = [&] {
    list.Clear();
    one.DrawFlat(list);
    return list.commands[0].clip;
  };
  // The mask on the root is as large as the screen, so it cuts nothing off but shows that the
  // effect obeys it.
  EXPECT_EQ(clip(), glm::vec4(0, 0, 720, 1280));
  one.SetSortingLayer(5);
  EXPECT_LT(clip().x, 0) << "with a sorting layer of its own it is free of the masks";
}

TEST_F(EffectsTest, ATrailFollowsAndForgets) {
  auto rules = std::make_shared<TrailRules>();
  rules->picture = Sprite::Named("fx_spark");
  rules->life = 0.2f;
  Object& object = Object::Create("trail", root);
  auto& trail = object.Add<Trail>();
  trail.SetRules(rules);
  auto pieces = [&] {
    DrawList list;
    trail.DrawFlat(list);
    return list.vertices.size() / 4;
  };
  for (int i = 0; i < 30; i++) {
    object.SetLocalPosition({static_cast<float>(i) * 10, 0, 0});
    Pass(1 / 60.0);
  }
  // A life of 0.2 seconds is 12 frames, and each frame adds one piece while the oldest one goes.
  EXPECT_NEAR(static_cast<double>(pieces()), 12, 2);
  object.SetLocalPosition({-300, 0, 0});
  // Without this a long piece would be drawn across the jump from 290 to -300. A single new place
  // makes no piece yet.
  trail.Clear();
  Pass(1 / 60.0);
  EXPECT_EQ(pieces(), 0u);
}

}  // namespace
}  // namespace engine
