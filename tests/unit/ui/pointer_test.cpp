/*
 * Posts touches at places on the screen and reads from a common record which elements were told of
 * them, and in which order. The listeners write their name and the event into one string, so a
 * single comparison also catches calls that should not have come. The tests go from the choice of
 * the target by depth, masks and canvases to the question who gets a drag, and end with targets
 * that die or throw.
 */
#include <stdexcept>

#include "engine/motion/tween.h"
#include "engine/ui/controls.h"
#include "tests/unit/ui/ui_fixture.h"

namespace engine {
namespace {

// Drag() itself is not noted, since the number of moves would clutter the record; begin and end
// suffice to tell who got the drag.
struct Listener : PointerTarget {
  // Listen() sets it before the first event; Say() writes through it without asking.
  std::string* said = nullptr;
  bool drags = false;
  void Say(const char* what) { *said += GetObject().Name() + "." + what + " "; }
  void PointerDown(const PointerEvent&) override { Say("down"); }
  void PointerUp(const PointerEvent&) override { Say("up"); }
  void PointerClick(const PointerEvent&) override { Say("click"); }
  bool HandlesDrags() const override { return drags; }
  void BeginDrag(const PointerEvent&) override { Say("begin"); }
  void EndDrag(const PointerEvent&) override { Say("end"); }
};

// Kept apart from Listener, so that entering and leaving do not show up in the records of the
// other tests.
struct Hovered : PointerTarget {
  std::string* said = nullptr;
  void PointerEnter(const PointerEvent&) override { *said += "enter "; }
  void PointerExit(const PointerEvent&) override { *said += "exit "; }
};

struct PointerTest : UiTest {
  Listener& Listen(Object& object, bool drags = false) {
    Listener& listener = object.Add<Listener>();
    listener.said = &said;
    listener.drags = drags;
    return listener;
  }
  // The rows are 2000 high in a view of 800, so the list can move up and down but has nowhere to
  // go sideways.
  ScrollView& ListOnAPage() {  // which hears drags
    Object& page = Box("page", nullptr, {0, 0}, {700, 1200}).GetObject();
    Listen(page, true);
    Object& list = Box("list", &page, {0, 0}, {400, 800}).GetObject();
    ScrollView& scroll = list.Add<ScrollView>();
    scroll.SetContent(Box("rows", &list, {0, 0}, {400, 2000}).GetRect());
    return scroll;
  }
  std::string Said() { return std::exchange(said, ""); }
  std::string said;
};

TEST_F(PointerTest, TapsReachTheNearestTargetOfWhatLiesInFront) {
  Object& back = Box("back", nullptr, {0, 0}, {700, 1200}).GetObject();
  Listen(back);
  Object& button = Box("button", nullptr, {0, 0}, {200, 100}).GetObject();
  Listen(button);
  Image& icon = Box("icon", &button, {0, 0}, {50, 50});
  // The icon lies in front but has no target, so the tap climbs to the button that holds it.
  Tap({0, 0});
  EXPECT_EQ(Said(), "button.down button.up button.click ");
  Tap({300, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ");

  Object& block = Box("block", nullptr, {0, 0}, {720, 1280}).GetObject();
  // The block is the foremost, and neither it nor its parent has a target. The search does not go
  // on to what lies behind.
  Tap({0, 0});
  EXPECT_EQ(Said(), "") << "what has no target swallows the tap";
  // An image that takes no taps is as good as absent, for the tap and for AllUnder(), which names
  // the front one first.
  block.Get<Image>()->SetTakesTaps(false);
  icon.SetTakesTaps(false);
  Tap({0, 0});
  EXPECT_EQ(Said(), "button.down button.up button.click ");
  EXPECT_EQ(pointer::AllUnder(Pixel({0, 0})), (std::vector<Object*>{&button, &back}));

  button.SetLocalAngles({0, 0, 90});
  // Turned by 90 degrees the button is only 100 wide, so 90 lies outside. Unturned it would have
  // been hit.
  Tap({90, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ") << "a turned button has turned edges";
  // Without its raycaster the root canvas finds nothing, however many targets it holds.
  root.Get<Raycaster>()->SetEnabled(false);
  Tap({0, 0});
  EXPECT_EQ(Said(), "");
}

TEST_F(PointerTest, ASecondTapMeansWhatTheFirstOneMet) {
  Listen(Box("below", nullptr, {0, 0}, {700, 1200}).GetObject());
  Object& close = Box("close", nullptr, {0, 0}, {100, 100}).GetObject();
  Listen(close);
  Tap({0, 0});
  TapAgain({5, 0});
  EXPECT_EQ(Said(), "close.down close.up close.click close.down close.up close.click ");
  close.SetActive(false);
  // A quick second tap near the first one was meant for "close", which has just gone. It is
  // swallowed instead of falling through to "below".
  TapAgain({0, 5});
  EXPECT_EQ(Said(), "") << "nobody has seen what lies below";
  // Just as quick, but 200 away: this one is aimed at something else and counts.
  TapAgain({200, 0});
  EXPECT_EQ(Said(), "below.down below.up below.click ") << "who aims means it";
  close.SetActive(true);
  Tap({60, 0});
  // The two taps are 20 apart and meet different targets, as the edge of "close" is at 50. Both
  // count, because "close" was already in sight at the first.
  TapAgain({40, 0});
  EXPECT_EQ(Said(), "below.down below.up below.click close.down close.up close.click ") << "who missed aims again";
  Tap({0, 0});
  close.SetActive(false);
  // An ordinary Tap() and not TapAgain(): now "below" gets it at the same place where it was held
  // back before.
  Tap({0, 0});
  EXPECT_EQ(Said(), "close.down close.up close.click below.down below.up below.click ") << "and who looks first";
}

TEST_F(PointerTest, HiddenMaskedAndSilentElementsLetTapsThrough) {
  Listen(Box("back", nullptr, {0, 0}, {700, 1200}).GetObject());
  Object& page = Box("page", nullptr, {0, 0}, {300, 300}).GetObject();
  Canvas& canvas = page.Add<Canvas>();
  CanvasGroup& group = page.Add<CanvasGroup>();
  page.Add<RectMask>();
  Listen(Box("row", &page, {100, 0}, {200, 50}).GetObject());
  Tap({50, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ") << "a canvas without a raycaster of its own is only seen";
  page.Add<Raycaster>();
  Tap({50, 0});
  EXPECT_EQ(Said(), "row.down row.up row.click ");
  // The row reaches to 200, but the mask of the page ends at 150.
  Tap({180, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ") << "outside of the mask";
  group.SetAlpha(0);
  Tap({50, 0});
  EXPECT_EQ(Said(), "row.down row.up row.click ") << "an element that nobody sees still takes taps";
  // Taps are switched off apart from the alpha: this lets them through the whole page, fading it
  // did not.
  group.SetTakesTaps(false);
  Tap({50, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ");
  group.SetTakesTaps(true);
  canvas.SetEnabled(false);
  Tap({50, 0});
  EXPECT_EQ(Said(), "back.down back.up back.click ");
}

TEST_F(PointerTest, ATextOnlyTakesTapsForItsOwnListener) {
  Object& row = Box("row", nullptr, {0, 0}, {100, 100}).GetObject();
  Listen(row);
  Object& title = Object::Create("title", &root);
  title.Add<Rect>().SetSizeDelta({300, 300});
  title.Add<Text>();
  // The title is larger and lies in front, yet it does not swallow the tap as an image would. A
  // target on its own object changes that.
  Tap({0, 0});
  EXPECT_EQ(Said(), "row.down row.up row.click ");
  Listen(title);
  Tap({0, 0});
  EXPECT_EQ(Said(), "title.down title.up title.click ");
}

TEST_F(PointerTest, ADragThatAnotherTakesEndsThePressWithoutAClick) {
  Object& list = Box("list", nullptr, {0, 0}, {400, 800}).GetObject();
  Listen(list, true);
  Object& row = Box("row", &list, {0, 0}, {400, 100}).GetObject();
  Listener& on_row = Listen(row);
  Drag({0, 0}, {0, 40});
  // The row first gets its up without a click, and only then does the list begin its drag: a press
  // never overlaps with the drag of another.
  EXPECT_EQ(Said(), "row.down row.up list.begin list.end ");
  Drag({0, 0}, {0, 6});
  EXPECT_EQ(Said(), "row.down row.up row.click ") << "a shaky finger still taps";
  // Now the row is the nearest that takes drags, so the list hears nothing. The row gets up and
  // click before its drag ends.
  on_row.drags = true;
  Drag({0, 0}, {0, 40});
  EXPECT_EQ(Said(), "row.down row.begin row.up row.click row.end ")
      << "its own drag leaves it the click, to judge itself";
}

// A list on a page: up and down, or aslant, moves the list, sideways the page.
TEST_F(PointerTest, ADragGoesToWhoMovesItsWay) {
  ScrollView& scroll = ListOnAPage();
  // This listener takes no drags. It only shows that the list gets the press, and the up when the
  // drag goes to the page.
  Listen(scroll.GetObject());
  Drag({0, 0}, {40, 5});
  EXPECT_EQ(Said(), "list.down list.up page.begin page.end ");
  glm::vec2 before = scroll.Position();
  // As far up as sideways: the list wins the tie.
  Drag({0, 0}, {40, 40});
  EXPECT_EQ(Said().find("page"), std::string::npos);
  EXPECT_NE(scroll.Position(), before);
  // A list that cannot move leaves even an upright drag to the page.
  scroll.SetAxes(false, false);
  Drag({0, 0}, {5, 40});
  EXPECT_EQ(Said(), "list.down list.up page.begin page.end ");
}

// The first bit of the way is no more than a guess.
TEST_F(PointerTest, AFingerMayStillTurnAtItsBeginning) {
  ScrollView& scroll = ListOnAPage();
  auto draw = [&](std::initializer_list<glm::vec2> way) {
    Touch(input::TouchPhase::kBegan, {0, 0});
    for (glm::vec2 place : way) Touch(input::TouchPhase::kMoved, place);
    // The finger leaves at the last place, so the way must have at least one.
    Touch(input::TouchPhase::kEnded, *(way.end() - 1));
  };
  const float before = scroll.Position().y;
  // The first step points sideways, the second clearly up. The page must not have been told of a
  // begin that would have to be taken back.
  draw({{11, 6}, {16, 50}, {90, 200}});
  EXPECT_EQ(Said(), "") << "the page was not meant";
  EXPECT_GT(scroll.Position().y, before + 100);
  // The other way round: up at first, then sideways. Once the page has the drag it keeps it,
  // though the last stretch leads up again.
  draw({{6, 11}, {50, 16}, {90, 200}});
  EXPECT_EQ(Said(), "page.begin page.end ");
  // The very first step is already 150 long, with nothing before it to guess from.
  draw({{150, 40}, {300, 80}});
  EXPECT_EQ(Said(), "page.begin page.end ") << "a quick swipe, a little aslant";
}

TEST_F(PointerTest, FingersAreIndependentAndTheirTargetsMayDie) {
  Object& a = Box("a", nullptr, {-100, 0}, {100, 100}).GetObject();
  Object& b = Box("b", nullptr, {100, 0}, {100, 100}).GetObject();
  Listen(a);
  Listen(b);
  Touch(input::TouchPhase::kBegan, {-100, 0}, 0);
  EXPECT_TRUE(input::PrimaryWentDown());
  Touch(input::TouchPhase::kBegan, {100, 0}, 1);
  // Only the first finger is the primary one, though the second has just gone down as well.
  EXPECT_FALSE(input::PrimaryWentDown());
  b.Destroy();
  // The object is really gone while a finger still holds it. The end of that touch must reach
  // nobody.
  scene::FreeDestroyed();
  Touch(input::TouchPhase::kEnded, {100, 0}, 1);
  // A cancelled touch gives its target the up but no click.
  Touch(input::TouchPhase::kCancelled, {-100, 0}, 0);
  EXPECT_EQ(Said(), "a.down b.down a.up ");
}

TEST_F(PointerTest, ATouchBetweenTwoFramesIsSeenWhole) {
  Listen(Box("a", nullptr, {0, 0}, {100, 100}).GetObject());
  for (auto phase : {input::TouchPhase::kBegan, input::TouchPhase::kMoved, input::TouchPhase::kEnded}) {
    // All three come before the next frame, as with a very short tap. Looked at only once per
    // frame, such a touch could be lost.
    input::PostTouch(0, phase, Pixel({0, 0}));
  }
  std::vector<input::TouchPhase> phases;
  for (int i = 0; i < 4; ++i) {
    Frame();
    for (const input::Touch& touch : input::Touches()) phases.push_back(touch.phase);
  }
  // The move went nowhere and is not seen by itself; the beginning and the end both are.
  EXPECT_EQ(phases, (std::vector{input::TouchPhase::kBegan, input::TouchPhase::kEnded}));
  EXPECT_EQ(Said(), "a.down a.up a.click ");
}

TEST_F(PointerTest, HoveringCountsForAllTargetsAbove) {
  Object& panel = Box("panel", nullptr, {0, 0}, {300, 300}).GetObject();
  panel.Add<Hovered>().said = &said;
  Listen(Box("button", &panel, {0, 0}, {50, 50}).GetObject());
  Touch(input::TouchPhase::kBegan, {100, 0});
  // The finger is now over the button, which is a child of the panel, so the panel is not left.
  // The button did not get the press and stays silent.
  Touch(input::TouchPhase::kMoved, {0, 0});
  EXPECT_EQ(Said(), "enter ");
  Touch(input::TouchPhase::kMoved, {200, 0});
  Touch(input::TouchPhase::kEnded, {200, 0});
  EXPECT_EQ(Said(), "exit ");
}

// Whoever throws misses this one call. All else of the frame goes on.
TEST_F(UiTest, WhatThrowsCostsOnlyItself) {
  struct Throws : PointerTarget {
    // Asks for updates, so that each target throws in each frame as well as at the click.
    explicit Throws(int& calls) : calls(calls) { WantUpdates(true); }
    void PointerClick(const PointerEvent&) override { Throw(); }
    void Update() override { Throw(); }
    void Throw() { ++calls, throw std::runtime_error("a mistake of the game"); }
    int& calls;
  };
  int first = 0, second = 0, completed = 0;
  Object& button = Box("button", nullptr, {0, 0}, {200, 100}).GetObject();
  button.Add<Throws>(first);
  button.Add<Throws>(second);
  Tap({0, 0});
  EXPECT_EQ(first, 3) << "two frames and a click";
  // The second target sits on the same object, behind the first. Its full count shows that a throw
  // neither skips the others nor switches off the one that threw.
  EXPECT_EQ(second, 3);
  // Throws a plain number, so catching only the exceptions of the standard library would not do.
  auto bad = [&] { ++completed, throw 7; };
  Sequence().AppendCallback(bad).AppendInterval(0.1).AppendCallback(bad).OnComplete(bad);
  // One step of a second covers the interval of 0.1, so both callbacks and the completion are due
  // at once. Each throws, each runs once, and the sequence is still removed.
  tweens::Advance(1);
  EXPECT_EQ(completed, 3);
  EXPECT_EQ(tweens::Count(), 0);
}

}  // namespace
}  // namespace engine
