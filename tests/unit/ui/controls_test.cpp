/*
 * Drives scroll views, input fields, sliders, toggles and pressed buttons the way a player does,
 * by posting touches, keys and wheel turns and letting frames pass, and then compares what the
 * controls say of themselves with the callbacks they made. The two fixtures build a list and a
 * text field and note their callbacks, so a test can also tell that a call did not come. Some
 * tests hand events straight to the scroll view, without the pointer code between.
 */
#include "engine/ui/controls.h"

#include "engine/draw/draw_list.h"

#include "tests/unit/ui/ui_fixture.h"

namespace engine {
namespace {

// A view of 400 over content of 1000, which leaves a way of 600. Position().y is 0 at the top and
// grows as the content moves up.
struct ScrollTest : UiTest {
  ScrollTest() {
    Object& object = Box("list", nullptr, {0, 0}, {300, 400}).GetObject();
    object.Add<RectMask>();
    scroll = &object.Add<ScrollView>();
    content = Box("content", &object, {0, 0}, {300, 1000}).GetRect();
    // Anchor and pivot both sit at the upper edge, so the anchored position of the content and the
    // scroll position are the same number, and a new height grows downwards.
    content->SetAnchors({0.5f, 1}, {0.5f, 1});
    content->SetPivot({0.5f, 1});
    scroll->SetContent(content);
    scroll->on_moved = [this] { ++moves; };
    Frame();
  }
  // Enough frames for a glide or a spring to run out.
  void Rest() {
    for (int i = 0; i < 300; ++i) Frame();
  }
  ScrollView* scroll;
  Rect* content;
  int moves = 0;
};

TEST_F(ScrollTest, FollowsTheFingerAndGlidesOn) {
  Touch(input::TouchPhase::kBegan, {0, 0});
  for (int i = 1; i <= 10; ++i) Touch(input::TouchPhase::kMoved, {0, 20.0f * static_cast<float>(i)});
  // The first move of 20 only starts the drag and is not made up for: 200 less 20.
  EXPECT_NEAR(scroll->Position().y, 180, 1) << "from where the drag began";
  Touch(input::TouchPhase::kEnded, {0, 200});
  float lifted = scroll->Position().y;
  Rest();
  // The list glides on after the finger has left, but never past its end at 600.
  EXPECT_GT(scroll->Position().y, lifted + 100);
  EXPECT_LE(scroll->Position().y, 600);
  EXPECT_GT(moves, 10);

  scroll->SetPosition({0, 100});
  scroll->SetVelocity({0, 900});
  Frame();
  // Takes the speed away, not only this frame's step: nothing moves in the frames that follow.
  scroll->StopMovement();
  float stopped = scroll->Position().y;
  Rest();
  EXPECT_EQ(scroll->Position().y, stopped);
}

TEST_F(ScrollTest, AWheelMovesTheListUnderTheMouse) {
  input::PostWheel(Pixel({0, 0}), -2);
  Rest();
  // Two notches make 240, so one is worth 120. A negative turn leads down the list.
  EXPECT_NEAR(scroll->Position().y, 240, 5);
  // The list reaches only 200 up from the middle, so the mouse is beside it.
  input::PostWheel(Pixel({0, 500}), -2);
  Rest();
  EXPECT_NEAR(scroll->Position().y, 240, 5) << "not the one beside it";
  Touch(input::TouchPhase::kBegan, {0, 0});
  Touch(input::TouchPhase::kMoved, {0, 50});
  // Lets the list come to rest under the finger, so that a later change could only come from the
  // wheel.
  Rest();
  float held = scroll->Position().y;
  input::PostWheel(Pixel({0, 0}), -2);
  Frame();
  Touch(input::TouchPhase::kEnded, {0, 50});
  Rest();
  EXPECT_EQ(scroll->Position().y, held) << "a finger holds it";
}

TEST_F(ScrollTest, StopsUnderAFingerOnARowThatTakesDragsItself) {
  struct Row : PointerTarget {
    bool HandlesDrags() const override { return true; }
  };
  // The row covers the content and takes drags, so the list will not get this one. The press alone
  // has to stop its glide.
  Box("row", &content->GetObject(), {0, 0}, {300, 1000}).GetObject().Add<Row>();
  scroll->SetVelocity({0, 2000});
  Frame();
  Touch(input::TouchPhase::kBegan, {0, 0});
  float held = scroll->Position().y;
  Rest();
  EXPECT_EQ(scroll->Position().y, held);
}

TEST_F(ScrollTest, StretchesAtItsEndsAndComesBack) {
  Touch(input::TouchPhase::kBegan, {0, 0});
  for (int i = 1; i <= 10; ++i) Touch(input::TouchPhase::kMoved, {0, -30.0f * static_cast<float>(i)});
  // The finger goes 270 past the start of the drag, but the list follows it only in part, by less
  // than 200.
  EXPECT_LT(scroll->Position().y, -50);
  EXPECT_GT(scroll->Position().y, -200);
  Touch(input::TouchPhase::kEnded, {0, -300});
  Rest();
  EXPECT_NEAR(scroll->Position().y, 0, 0.1f);

  // Without the elastic there is nothing to stretch and the list stays at its edge. Content
  // shorter than the view has no way to go either, in whichever direction it is pulled.
  scroll->SetElastic(false);
  Drag({0, 0}, {0, -300});
  EXPECT_NEAR(scroll->Position().y, 0, 0.1f);
  content->SetHeight(100);  // shorter than the view
  Drag({0, 0}, {0, 200});
  Rest();
  EXPECT_NEAR(scroll->Position().y, 0, 0.1f);
}

TEST_F(ScrollTest, TakesDragsFromOthersAndPositionsFromCode) {
  scroll->SetPosition({0, 250});
  EXPECT_EQ(moves, 1);
  // Setting the same position again is no move and makes no call.
  scroll->SetPosition({0, 250});
  EXPECT_EQ(moves, 1);
  content->SetAnchoredPosition({0, 260});
  // The view is not told when others move its content; it finds out in the next frame.
  Frame();
  EXPECT_EQ(moves, 2) << "whoever moves the content";
  PointerEvent event{.position = Pixel({0, 0}), .finger = 3};
  scroll->BeginDrag(event);
  event.position.y += 50;
  scroll->Drag(event);
  // 260 and the 50 the finger went. Pixels and units are the same size on this screen.
  EXPECT_NEAR(scroll->Position().y, 310, 0.01f);
  PointerEvent other{.position = Pixel({0, 300}), .finger = 4};
  // The second finger is turned away at its beginning, so its drags change nothing while the first
  // one holds the list.
  scroll->BeginDrag(other);
  scroll->Drag(other);
  EXPECT_NEAR(scroll->Position().y, 310, 0.01f) << "one finger at a time";
  EXPECT_TRUE(scroll->Dragging());
  scroll->SetPosition({0, 100});
  event.position.y += 30;
  scroll->Drag(event);
  // A drag adds the step since the last event: 100 and 30. Counted from the start of the drag it
  // would throw away what the code has set.
  EXPECT_NEAR(scroll->Position().y, 130, 0.01f) << "what code sets under a finger stays";
  scroll->SetPosition({0, 310});
  scroll->EndDrag(event);
  EXPECT_FALSE(scroll->Dragging());
  // With both axes off the view ignores drags altogether.
  scroll->SetAxes(false, false);
  Drag({0, 0}, {0, 100});
  EXPECT_NEAR(scroll->Position().y, 310, 0.01f);
}

// A page that finds out first whether it is swiped itself hands the drag on late.
TEST_F(ScrollTest, DoesNotJumpWhenItIsToldLateOfADrag) {
  scroll->SetPosition({0, 250});
  PointerEvent event{.position = Pixel({0, 36}), .start = Pixel({0, 0})};
  // A drag that was never begun is ignored.
  scroll->Drag(event);
  scroll->BeginDrag(event);
  scroll->Drag(event);
  // The way is counted from where the finger is when the drag is handed over, not from where it
  // was put down; that would make 286.
  EXPECT_EQ(scroll->Position().y, 250);
  event.position.y += 4;
  scroll->Drag(event);
  EXPECT_NEAR(scroll->Position().y, 254, 0.01f);
  scroll->EndDrag(event);
}

struct InputTest : UiTest {
  InputTest() {
    Object& object = Box("field", nullptr, {0, 0}, {300, 60}).GetObject();
    Object& written = Box("written", &object, {0, 0}, {280, 50}).GetObject();
    written.Remove(*written.Get<Image>());
    text = &written.Add<Text>();
    placeholder = &Box("placeholder", &object, {0, 0}, {280, 50}).GetObject();
    field = &object.Add<InputField>();
    field->SetParts(text, placeholder);
    field->on_changed = [this](const std::string& now) { said += "changed " + now + "; "; };
    field->on_end_edit = [this](const std::string& now) { said += "end " + now + "; "; };
  }
  // Hands out the record and empties it, so each check sees only the calls since the one before.
  std::string Said() { return std::exchange(said, ""); }
  InputField* field;
  Text* text;
  Object* placeholder;
  std::string said;
};

TEST_F(InputTest, TakesWhatIsTypedWhileItHasTheFocus) {
  // Nobody has the focus yet, and the text must not wait for the field that gets it later.
  input::PostText("lost");
  Frame();
  Tap({0, 0});
  EXPECT_TRUE(field->Focused());
  field->SetLimit(3);
  input::PostText("Ж");
  // The limit counts letters, not bytes: "Ж" has two bytes and "中" three, yet "b" still fits as
  // the third. The line break is dropped and takes no place.
  input::PostText("\n中b");
  input::PostText("c");
  Frame();
  EXPECT_EQ(field->GetText(), "Ж中b");
  EXPECT_EQ(text->GetText(), "Ж中b");
  EXPECT_FALSE(placeholder->ActiveSelf());
  // "c" came too late, and a text that stays the same is not reported.
  EXPECT_EQ(Said(), "changed Ж; changed Ж中b; ");
  // Keys of one frame work in the order in which they came: first the letter goes, then the
  // writing ends with what is left.
  input::PostKey("backspace", true);
  input::PostKey("return", true);
  Frame();
  EXPECT_EQ(Said(), "changed Ж中; end Ж中; ");
  Tap({0, 0});
  Tap({0, 500});
  EXPECT_FALSE(field->Focused()) << "a tap elsewhere ends the writing";
  EXPECT_EQ(Said(), "end Ж中; ");
  Drag({-50, 0}, {50, 0});
  EXPECT_FALSE(field->Focused()) << "a swipe is no tap";
}

TEST_F(InputTest, TellsChangesFromCodeOnce) {
  field->on_changed = [this](const std::string& now) {
    said += now + "; ";
    // The inner call sets "a" and reports it before the outer one returns. Setting "a" once more
    // is then no change, which also keeps such a filter from running forever.
    if (now.ends_with("!")) field->SetText(now.substr(0, now.size() - 1));  // a filter, from inside of the call
  };
  field->SetText("a!");
  field->SetText("a");
  EXPECT_EQ(Said(), "a!; a; ");
  field->Focus();
  root.Get<Canvas>()->SetEnabled(false);
  // The field loses the focus because its canvas is off. That is no end of the writing, so
  // on_end_edit stays silent.
  Frame();
  EXPECT_EQ(InputField::Writing(), nullptr) << "a closed view takes no letters";
  EXPECT_EQ(Said(), "") << "and sends no half-written line";
}

TEST_F(InputTest, ALongTextStaysInItsFieldAndShowsWhereOneWrites) {
  auto letters = [this] {
    DrawList list;
    text->Build(list);
    // The text is 280 wide, so its letters have to lie within 140 to each side; the 5 more allow
    // for the edges of the glyphs.
    for (const FlatVertex& vertex : list.vertices) EXPECT_LT(std::abs(vertex.position.x), 145);
    return text->QuadLetters();
  };
  field->SetText("A line that is much longer than the field in which it is written");
  // Without the focus the beginning is shown and the rest is cut off.
  EXPECT_EQ(letters().front(), 0);
  EXPECT_LT(letters().back(), 40);
  field->Focus();
  // With the focus the text slides to its end, so that the caret stands at the right edge. The
  // line has 64 letters, the last one is number 63.
  EXPECT_GT(letters().front(), 20);
  EXPECT_EQ(letters().back(), 63);
  EXPECT_NEAR(text->CaretPlace().x, 140, 1);
  field->Blur();

  text->SetOneLine(Text::OneLine::kNo);
  field->SetParts(text, placeholder, true);
  field->Focus();
  EXPECT_EQ(letters().front(), 0) << "all of it, on several lines";
  EXPECT_EQ(letters().back(), 63);
}

TEST_F(UiTest, SlidersAndTogglesAreSilentFromCode) {
  int calls = 0;
  Slider& slider = Box("slider", nullptr, {0, 0}, {200, 40}).GetObject().Add<Slider>();
  slider.on_changed = [&](float) { ++calls; };
  slider.SetValue(0.3f);
  EXPECT_EQ(calls, 0);
  Tap({50, 0});
  // The slider reaches from -100 to 100; 50 lies three quarters of the way along.
  EXPECT_FLOAT_EQ(slider.Value(), 0.75f);
  EXPECT_EQ(calls, 1);
  Toggle& toggle = Box("toggle", nullptr, {0, 200}, {100, 40}).GetObject().Add<Toggle>();
  toggle.on_changed = [&](bool on) { calls += on ? 10 : 100; };
  toggle.SetOn(true);
  Tap({0, 200});
  EXPECT_FALSE(toggle.On());
  // One call of the slider and 100 for switching off by hand. SetOn() would have added 10.
  EXPECT_EQ(calls, 101);
}

TEST_F(UiTest, APressedButtonShrinksWhateverItsScaleIs) {
  Object& button = Box("button", nullptr, {0, 0}, {200, 100}).GetObject();
  button.Add<ButtonPress>();
  button.SetLocalScale(2);
  Touch(input::TouchPhase::kBegan, {0, 0});
  for (int i = 0; i < 60; ++i) Frame();
  // Pressed means 0.95 of the scale the button had, not a fixed size.
  EXPECT_NEAR(button.LocalScale().x, 1.9f, 0.001f);
  button.SetLocalScale(1);  // a motion that ends meanwhile
  Touch(input::TouchPhase::kEnded, {0, 0});
  for (int i = 0; i < 60; ++i) Frame();
  // The release leads to the new scale. Going back to the 2 remembered from the press would undo
  // the motion.
  EXPECT_EQ(button.LocalScale(), glm::vec3(1));
}

}  // namespace
}  // namespace engine
