#include "game/core/view_flow.h"

#include <gtest/gtest.h>

#include "tests/unit/frames.h"

namespace {

struct Curves : testing::Test {
  engine::Object& object = engine::Object::Create("moved");
  engine::Rect& rect = object.Add<engine::Rect>();
  void TearDown() override { object.Destroy(), PlayFrames(1); }
};

TEST_F(Curves, BendToTheRightOfTheWayAndFaceAhead) {
  BezierMoveData way(&object);
  way.To = {0, 300};
  way.Speed = 300;
  way.Duration = 9;
  way.Bend = 100;
  way.FaceDirection = way.UseAnchoredPosition = true;
  engine::Tween move = CommonUtil::MoveAlongBezier(way);
  PlaySeconds(0.5);
  EXPECT_NEAR(rect.AnchoredPosition().x, 50, 1);
  EXPECT_NEAR(rect.AnchoredPosition().y, 150, 6);
  PlaySeconds(0.6);
  EXPECT_FALSE(move.Running());
  EXPECT_EQ(rect.AnchoredPosition(), way.To);
  EXPECT_NEAR(object.LocalAngles().z, 34, 3);
}

TEST_F(Curves, APathKeepsItsSpeed) {
  float total = 0;
  engine::Sequence path = CommonUtil::BuildBezierPath(&object, {0, 0}, {100, 0}, {400, 0}, 100, true, &total);
  EXPECT_NEAR(total, 4, 0.01);
  for (int second = 1; second <= 4; ++second) {
    PlaySeconds(1);
    EXPECT_NEAR(rect.AnchoredPosition().x, 100 * second, 4);
  }
}

TEST(Listener, AHeldPressGoesOnWhereItIsCopiedTo) {
  engine::Object &first = engine::Object::Create("first"), &second = engine::Object::Create("second");
  auto *pressed = Orvane_ZEventListener::Get(&first), *other = Orvane_ZEventListener::Get(&second);
  int held = 0;
  other->OnLongPress = [&] { ++held; };
  pressed->PointerDown({});
  PlaySeconds(0.5);
  pressed->CopyTo(other);
  PlaySeconds(0.4);
  EXPECT_EQ(held, 0);
  PlaySeconds(0.4);
  EXPECT_GE(held, 2);
  first.Destroy(), second.Destroy();
  PlayFrames(1);
}

}  // namespace
