/*
 * Checks tweens and sequences frame by frame. Run advances them in steps of 1/60 s, so 0.1 s is 6
 * frames and the expected values can be worked out by hand. The tests move or turn one object and
 * collect the callbacks' letters in said, which shows both their order and that none came twice.
 */
#include "engine/motion/tween.h"

#include <gtest/gtest.h>

#include <string>

#include "engine/scene/scene.h"

namespace engine {
namespace {

class TweenTest : public testing::Test {
 protected:
  void SetUp() override { object = &Object::Create("o"); }
  void TearDown() override {
    // Ends what is still running while the fixture lives, because callbacks hold a pointer to it.
    tweens::CompleteAll();
    // A test may have destroyed the object itself; the Ref is then empty.
    if (object) object->Destroy();
    scene::FreeDestroyed();
  }
  static void Run(int frames) {
    for (int i = 0; i < frames; ++i) tweens::Advance(1 / 60.0);
  }
  float X() { return object->LocalPosition().x; }
  Ref<Object> object;
  std::string said;
};

TEST_F(TweenTest, MovesInItsTimeAndEndsExactly) {
  MoveLocalX(object.Get(), 10, 0.2).SetEase(Ease::kLinear).OnComplete([this] { said += "end"; });
  Run(6);
  EXPECT_NEAR(X(), 5, 1e-4);
  Run(5);
  EXPECT_EQ(said, "");
  Run(1);
  EXPECT_EQ(X(), 10);
  EXPECT_EQ(said, "end");
  EXPECT_EQ(tweens::Count(), 0);
}

TEST_F(TweenTest, ASequenceRunsItsPartsInTimeAndListsValuesInOrder) {
  Sequence s;
  s.Append(MoveLocalX(object.Get(), 1, 0.1)).AppendCallback([this] { said += "a"; });
  s.Append(MoveLocalX(object.Get(), 3, 0.1)).AppendInterval(0.1).AppendCallback([this] { said += "c"; });
  s.InsertCallback(0.15, [this] { said += "b"; });
  // At frame 7 (0.117 s) this move and the one from 1 to 3 both run. That one alone would put x
  // above 1.
  s.Insert(0.1, MoveLocalX(object.Get(), -5, 0.05));
  Run(7);
  EXPECT_LT(X(), 1);  // listed later, so it wins while it lasts
  s.Complete();
  EXPECT_EQ(said, "abc");
  EXPECT_EQ(X(), 3);
  EXPECT_FALSE(s.Running());
}

TEST_F(TweenTest, LoopsRestartOrComeBack) {
  Sequence bob;
  bob.Append(MoveLocalX(object.Get(), 6, 0.1).SetEase(Ease::kLinear));
  bob.Append(MoveLocalX(object.Get(), 0, 0.1).SetEase(Ease::kLinear)).SetLoops(-1);
  // A loop is 0.2 s, or 12 frames. After five loops, 3 frames are half of the way up, so x is 3.
  Run(12 * 5 + 3);
  EXPECT_NEAR(X(), 3, 1e-3);
  bob.Complete();  // an endless loop just ends
  EXPECT_NEAR(X(), 3, 1e-3);
  object->SetLocalPosition({0, 0, 0});
  Tween swing = MoveLocalX(object.Get(), 6, 0.1).SetEase(Ease::kLinear).SetLoops(2, Loop::kThereAndBack);
  // Six frames there and three back leave half the way, again 3.
  Run(9);
  EXPECT_NEAR(X(), 3, 1e-3);
  Run(3);
  EXPECT_NEAR(X(), 0, 1e-3);
  EXPECT_FALSE(swing.Running());
}

TEST_F(TweenTest, IsOverWhenItsTargetDies) {
  Tween tween = MoveLocalX(object.Get(), 10, 1).OnComplete([this] { said += "end"; });
  Sequence whole;
  whole.Append(MoveLocalX(object.Get(), 5, 0.1)).AppendCallback([this] { said += "whole"; });
  Run(1);
  object->Destroy();
  scene::FreeDestroyed();
  Run(60);
  EXPECT_FALSE(tween.Running());
  // The lone tween ends without its callback, but the sequence goes on to its own although its
  // part has lost the target.
  EXPECT_EQ(said, "whole");
}

TEST_F(TweenTest, TurnsTheShorterWayAndAFullTurnInTwoHalves) {
  object->SetLocalAngles({0, 0, 350});
  RotateTo(object.Get(), {0, 0, 10}, 0.1).SetEase(Ease::kLinear);
  Run(3);
  // From 350 to 10 the shorter way is 20 degrees through 0, reached at half time.
  EXPECT_NEAR(object->LocalAngles().z, 0, 0.01);
  Run(3);
  object->SetLocalAngles({0, 0, 0});
  Sequence turn;
  turn.Append(RotateTo(object.Get(), {0, 0, -180}, 0.1).SetEase(Ease::kLinear));
  // A half turn has no shorter way, so the sign decides. Three frames give -90, read as 270; nine
  // give -270, read as 90.
  turn.Append(RotateTo(object.Get(), {0, 0, -360}, 0.1).SetEase(Ease::kLinear));
  Run(3);
  EXPECT_NEAR(object->LocalAngles().z, 270, 0.01);
  Run(6);
  EXPECT_NEAR(object->LocalAngles().z, 90, 0.01);
}

TEST_F(TweenTest, InnerSequencesCallInTheirTimePlayedOrCompleted) {
  auto say = [this](const char* what) { return [this, what] { said += what; }; };
  for (bool at_once : {false, true}) {
    said.clear();
    Sequence innermost, inner, outer;
    innermost.AppendCallback(say("b")).AppendInterval(1);
    inner.InsertCallback(0, say("a")).Insert(0.15, innermost).InsertCallback(0.8, say("d"));
    // The callbacks fall at 2.65 for a, 2.8 for b, 3 for c, 3.45 for d and 5 for e.
    outer.Insert(2.65, inner)
        .InsertCallback(3, say("c"))
        .InsertCallback(5, say("e"));  // 2.65 + 0.15 - 2.65 is below 0.15
    // 5 s are 300 frames; one more allows for rounding.
    at_once ? outer.Complete() : Run(301);
    EXPECT_EQ(said, "abcde");
    EXPECT_FALSE(inner.Running()) << "a part is over with its sequence";
  }
  Sequence inner, outer;
  // Killing the outer sequence from inside must also silence callbacks due at the same moment, in
  // both sequences.
  inner.InsertCallback(0.1, [&] { outer.Kill(); }).InsertCallback(0.1, say("never"));
  outer.Insert(0, inner).InsertCallback(0.1, say("never"));
  Run(20);
  EXPECT_EQ(said, "abcde");
}

TEST_F(TweenTest, ASequenceComesBackTheWayItWent) {
  Sequence way;
  way.Append(MoveLocalX(object.Get(), 10, 1).SetEase(Ease::kLinear));
  way.SetEase(Ease::kInQuad).SetLoops(2, Loop::kThereAndBack);
  Run(54);
  EXPECT_NEAR(X(), 8.1, 1e-3);
  Run(12);
  // At 0.9 s the ease gives 0.9² = 0.81. At 1.1 s the way back stands at the same point; an ease
  // begun anew would give 9.9.
  EXPECT_NEAR(X(), 8.1, 1e-3);
}

TEST_F(TweenTest, CallbacksMayKillAndStartOthers) {
  Tween other = MoveLocalX(object.Get(), 10, 0.2);
  FromTo(0, 1, 0.1, [](float) {}).OnComplete([=, this]() mutable {
    other.Kill();
    MoveLocalX(object.Get(), -1, 0.1).OnComplete([this] { said += "next"; });
  });
  // Must also complete the tween that a callback starts meanwhile, or "next" would be missing.
  tweens::CompleteAll();
  EXPECT_EQ(said, "next");
  for (int i = 0; i < 5; ++i) {
    FromTo(0, 1, 0.1, [](float) {}).OnComplete([this, i] {
      said += std::to_string(i);
      // All five end in the same frame, and this call comes in the middle of it; each must still
      // report exactly once.
      if (i == 1) tweens::CompleteAll();  // the game changes its state
    });
  }
  Run(7);
  EXPECT_EQ(said, "next01234");
  EXPECT_EQ(tweens::Count(), 0);
}

}  // namespace
}  // namespace engine
