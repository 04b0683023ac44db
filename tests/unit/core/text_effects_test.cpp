/*
 * Checks the effects that change the vertices of a graphic: outlines made of shifted copies, and
 * letters that pop in. Effects are called directly on a square of four vertices or on a draw list,
 * and the tests compare counts, places and colours. A text is a special case, as it draws its
 * stroke itself and takes no copies.
 */
#include "game/core/text_effects.h"

#include <gtest/gtest.h>

#include "engine/motion/tween.h"
#include "engine/scene/scene.h"
#include "engine/ui/pointer.h"
#include "engine/ui/text.h"

namespace {

using namespace VertexEffect;

struct TextEffects : testing::Test {
  // Each test leaves its object in the scene, so it is destroyed and freed here.
  ~TextEffects() override {
    object.Destroy();
    engine::scene::FreeDestroyed();
  }
  engine::Object& object = engine::Object::Create("element");
  engine::Rect& rect = object.Add<engine::Rect>();
};

TEST_F(TextEffects, CopiesLieUnderTheGraphic) {
  Vertices square(4);
  for (int i = 0; i < 4; ++i) square[static_cast<size_t>(i)].position = {i, 0};
  auto& eight = object.Add<Outline8>();
  eight.SetEffectDistance({2, 3});
  eight.SetEffectColor({1, 0, 0, 0.5f});
  Vertices outlined = square;
  // The highest byte is the alpha, so this corner is half see-through.
  outlined[0].color = 0x80ffffff;
  eight.ModifyVertices(outlined);
  // Eight copies and the graphic make 9 times 4 vertices. The graphic comes last, from vertex 32
  // on, to be drawn over its copies.
  ASSERT_EQ(outlined.size(), 36u);
  EXPECT_EQ(outlined[0].position, glm::vec2(-2, -3));
  EXPECT_EQ(outlined[1].color, 0x800000ffu);
  // The two alphas are multiplied: 0x80 * 0x80 / 255 gives 0x40.
  EXPECT_EQ(outlined[0].color, 0x400000ffu) << "a see-through graphic has a see-through outline";
  EXPECT_EQ(outlined[32].position, glm::vec2(0, 0));
  EXPECT_EQ(outlined[33].color, 0xffffffffu);

  auto& circle = object.Add<CircleOutline>();
  outlined = square;
  circle.ModifyVertices(outlined);
  EXPECT_EQ(outlined.size(), 72u);
  // Values that are too small are raised: the first sample to 2, the count of circles to 1.
  circle.SetFirstSample(1);
  circle.SetCircleCount(0);
  EXPECT_EQ(circle.FirstSample(), 2);
  EXPECT_EQ(circle.CircleCount(), 1);
  circle.SetCircleCount(2);
  outlined = square;
  circle.ModifyVertices(outlined);
  EXPECT_EQ(outlined.size(), 8u * (2 + 3 + 1));

  auto& box = object.Add<BoxOutline>();
  box.SetHalfSampleCountX(2);
  outlined = square;
  box.ModifyVertices(outlined);
  // Half a count of 2 in x gives 2 * 2 + 1 = 5 columns, and 3 rows in y; the graphic takes the
  // middle place.
  EXPECT_EQ(outlined.size(), 4u * 5 * 3);
}

TEST_F(TextEffects, AnImageIsOutlinedWhenItIsBuiltATextStrokesItself) {
  engine::DrawList list;
  list.Begin(nullptr, engine::FlatShader::kSprite, {0, 0, 9, 9});
  list.Quad({{{0, 0}, {}}, {{0, 1}, {}}, {{1, 1}, {}}, {{1, 0}, {}}});
  auto& outline = object.Add<Outline8>();
  outline.Change(list);
  // A quad has 6 indices, and the draw command must grow with them or the copies would not be
  // drawn.
  EXPECT_EQ(list.commands[0].count, 6u * 9);
  EXPECT_EQ(list.indices.size(), 6u * 9);

  auto& text = object.Add<engine::Text>();
  text.SetOutline(6, {0, 0, 0, 1});
  uint32_t before = text.Version();
  outline.SetEffectColor({1, 0, 0, 1});
  // The text draws the stroke, so a new colour on the effect has to reach it and change its
  // version.
  EXPECT_NE(text.Version(), before);
  outline.Change(list);
  // Still the 54 indices of before: next to a text the effect adds no copies.
  EXPECT_EQ(list.indices.size(), 6u * 9);
}

TEST_F(TextEffects, LettersPopInOneAfterAnother) {
  auto& text = object.Add<engine::Text>();
  auto& effect = object.Add<TextPopInEffect>();
  rect.SetSizeDelta({400, 60});
  text.SetText("a b");
  // Each letter has four vertices, and corners 0 and 2 lie opposite each other, so their distance
  // in x is the drawn width. The space has none, which leaves two widths for "a b".
  auto widths = [&] {
    engine::DrawList list;
    text.Build(list);
    effect.Change(list);
    std::vector<float> found;
    for (size_t i = 0; i < list.vertices.size(); i += 4) {
      found.push_back(list.vertices[i + 2].position.x - list.vertices[i].position.x);
    }
    return found;
  };
  std::vector<float> whole = widths();
  ASSERT_EQ(whole.size(), 2u);
  // Input comes first, so components see the key in the same frame, and the tweens they start move
  // on after that.
  auto pass = [](int frames) {
    for (int i = 0; i < frames; ++i) {
      engine::input::BeginFrame();
      engine::scene::UpdateComponents();
      engine::tweens::Advance(0.02);
    }
  };
  // The space key sets the effect off.
  engine::input::PostKey("space", true);
  pass(1);
  EXPECT_EQ(widths()[1], 0);
  pass(5);
  // After 6 frames, or 0.12 s, the first letter is wider than its final size while the second has
  // just begun.
  EXPECT_GT(widths()[0], whole[0]);
  EXPECT_GT(widths()[1], 0);
  pass(25);
  EXPECT_EQ(widths(), whole);
}

}  // namespace
