/*
 * Drives the two guides through the shared view manager, with touches posted as a finger would
 * make them. The fixture builds a full-screen canvas for plain buttons; their handlers write to
 * one log, which Said hands over and empties, so an expectation covers just the taps since the
 * last reading. The tests check who gets a tap while a guide is open, where things stand on the
 * screen, and that lifted or moved elements are as before once it has closed.
 */
#include <gtest/gtest.h>

#include "engine/draw/device.h"
#include "engine/draw/sorting.h"
#include "engine/ui/element.h"
#include "engine/ui/pointer.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"
#include "game/core/z_event_listener.h"
#include "game/match/guide_pre_prop_view.h"
#include "game/match/guide_view.h"
#include "game/start/views.h"
#include "tests/unit/frames.h"

using engine::Object;
using engine::Rect;

namespace {

// The view before a level, with two cards.
class LevelView final : public UIViewBase, public IPrePropNodes {
 public:
  void OnInit() override {}
  void OnViewDestroyed() override {}
  Rect* FindPrePropNode(ResKind kind) const override { return kind == fr_PreProp1 ? card.Get() : nullptr; }
  engine::Ref<Rect> card;
};

class Guides : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    Orvane_UIViewRoot::Create();
    OfferViews();
    UIMgr::GetInstance();
  }
  void SetUp() override {
    engine::device::Resize({720, 1280});
    screen = &Object::Create("screen", &Orvane_UIViewRoot::Instance()->RootTransform()->GetObject());
    auto& rect = screen->Add<Rect>();
    // Stretched to all four corners with nothing added, so the screen takes on whatever size a
    // test switches to.
    rect.SetAnchors({0, 0}, {1, 1});
    rect.SetSizeDelta({0, 0});
    auto& canvas = screen->Add<engine::Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingLayer(engine::SortingLayerByName("UI9"));
    canvas.SetSortingOrder(300);
    screen->Add<engine::Raycaster>();
    PlayFrames(1);
  }
  void TearDown() override {
    // The guides hold on to elements of the screen, so they are closed, and give them back, before
    // it is destroyed.
    UIMgr::GetInstance().CloseAllImmediately();
    screen->Destroy();
    PlayFrames(1);
  }

  // A button that counts its taps; places count from the middle of the screen.
  Rect& Button(const char* name, Object* parent, glm::vec2 at, glm::vec2 size) {
    Object& object = Object::Create(name, parent ? parent : screen);
    auto& rect = object.Add<Rect>();
    rect.SetSizeDelta(size);
    rect.SetAnchoredPosition(at);
    object.Add<engine::Image>();
    auto* listener = Orvane_ZEventListener::Get(&object);
    // The handlers keep the pointer and not a copy of the text, so a name has to outlive its
    // button, as a literal does.
    listener->OnMouseDown = [this, name] { said += std::string(name) + ".down "; };
    listener->OnMouseUp = [this, name] { said += std::string(name) + ".up "; };
    listener->OnClick = [this, name] { said += std::string(name) + ".click "; };
    return rect;
  }
  static void Tap(glm::vec2 at) {
    // On a screen of 1440 by 3200 a unit is two pixels: {300, 740} becomes 720 + 600 and 1600 +
    // 1480, the pixel (1320, 3080).
    glm::vec2 pixel = at * engine::canvases::PixelsPerUnit() + glm::vec2(engine::device::ScreenSize()) * 0.5f;
    engine::input::PostTouch(0, engine::input::TouchPhase::kBegan, pixel);
    PlayFrames(1);
    engine::input::PostTouch(0, engine::input::TouchPhase::kEnded, pixel);
    PlayFrames(1);
  }
  std::string Said() { return std::exchange(said, ""); }
  static bool Open(const Orvane_GuideParam& param) {
    bool opened = UIMgr::GetInstance().OpenView(dz_Guide, {Value::Of(param)});
    PlayFrames(30);
    return opened;
  }
  static Rect& FrameRect() {
    return *UIMgr::GetInstance().GetView(dz_Guide)->GetObject().Find("guide_front_rect/guide_rect")->GetRect();
  }

  Object* screen = nullptr;
  std::string said;
};

TEST_F(Guides, OneTapClosesTheGuideAndUsesItsTarget) {
  Rect& spin = Button("spin", nullptr, {100, -200}, {100, 40});
  Rect& plate = Button("plate", nullptr, {-100, 0}, {200, 100});
  Button("other", nullptr, {0, 400}, {200, 100});
  // With its pivot in the lower left corner the button reaches from (100, -200) to (200, -160).
  // The frame must stand on its middle, (150, -180), and not on its position.
  spin.SetPivot({0, 0});
  ASSERT_TRUE(Open({.IndicatorKind = 2, .Target = &spin, .ExtraRects = {&plate}, .TextKey = "GuideTapHint"}));
  EXPECT_EQ(FrameRect().AnchoredPosition(), glm::vec2(150, -180));
  EXPECT_EQ(FrameRect().SizeDelta(), glm::vec2(100, 40));

  Tap({0, 400});
  EXPECT_EQ(Said(), "") << "below the dim";
  // An extra rect takes its tap like a plain button but leaves the guide open; the tap on the
  // target below closes it.
  Tap({-100, 0});
  EXPECT_EQ(Said(), "plate.down plate.up plate.click ");
  EXPECT_TRUE(UIMgr::GetInstance().IsUIOpen(dz_Guide));
  Tap({160, -170});
  EXPECT_EQ(Said(), "spin.down spin.up spin.click ");
  EXPECT_FALSE(UIMgr::GetInstance().IsUIOpen(dz_Guide));
  Tap({0, 400});
  EXPECT_EQ(Said(), "other.down other.up other.click ");
}

TEST_F(Guides, LiftedElementsGetTheirSortingBackHoweverTheGuideEnds) {
  Rect& plate = Button("plate", nullptr, {0, 0}, {300, 300});
  Rect& inside = Button("inside", &plate.GetObject(), {0, 0}, {100, 100});
  Rect& sorted = Button("sorted", nullptr, {0, 300}, {100, 100});
  auto& canvas = sorted.GetObject().Add<engine::Canvas>();
  canvas.SetOverrideSorting(true);
  canvas.SetSortingLayer(engine::SortingLayerByName("UI9"));
  canvas.SetSortingOrder(5);
  auto& mortal = Button("mortal", nullptr, {0, -300}, {100, 100});
  // Holds the parent of the target, an element given twice, one that dies while it is lifted, and
  // a null. If the order of the doubled one were noted twice, the second note would be 1001 and
  // its own 5 lost.
  Orvane_GuideParam param{.Target = &inside, .ExtraRects = {&plate, &sorted, &sorted, &mortal, nullptr}};
  // The plate had neither canvas nor raycaster, the other a canvas of its own at 5: what the guide
  // added has to go, and what was there has to stay with its old values.
  auto as_before = [&] {
    return !plate.GetObject().Get<engine::Canvas>() && !plate.GetObject().Get<engine::Raycaster>() &&
           !sorted.GetObject().Get<engine::Raycaster>() && canvas.OverridesSorting() && canvas.SortingOrder() == 5;
  };
  ASSERT_TRUE(Open(param));
  EXPECT_EQ(canvas.SortingOrder(), 1001);
  EXPECT_EQ(plate.GetObject().Get<engine::Canvas>()->SortingOrder(), 1001);
  EXPECT_FALSE(inside.GetObject().Get<engine::Canvas>()) << "lifted with the plate";
  mortal.GetObject().Destroy();
  PlayFrames(1);
  UIMgr::GetInstance().CloseAllImmediately();
  EXPECT_TRUE(as_before());

  // A switch of the state in the middle of the opening.
  param.TextKey = "GuideTapHint";
  UIMgr::GetInstance().OpenView(dz_Guide, {Value::Of(param)});
  PlayFrames(3);
  engine::TaskHost host;
  host.Start(UIMgr::GetInstance().CloseAllTask());
  PlayFrames(30);
  EXPECT_TRUE(as_before());
  EXPECT_EQ(Orvane_UIViewRoot::Instance()->InputLockCount(), 0);
}

TEST_F(Guides, TheFrameFollowsItsTargetThroughAChangeOfTheScreen) {
  Rect& corner = Button("corner", nullptr, {-60, -60}, {100, 100});
  // Hung on the upper right corner: half of 720 by 1280 less 60 gives (300, 580). The new screen
  // is 720 by 1600 in units, so only the height changes, to 800 - 60 = 740.
  corner.SetAnchors({1, 1}, {1, 1});
  Open({.Target = &corner});
  EXPECT_EQ(FrameRect().AnchoredPosition(), glm::vec2(300, 580));
  engine::device::Resize({1440, 3200});
  PlayFrames(2);
  EXPECT_EQ(FrameRect().AnchoredPosition(), glm::vec2(300, 740));
  EXPECT_EQ(FrameRect().SizeDelta(), glm::vec2(100, 100));
  Tap({300, 740});
  EXPECT_EQ(Said(), "corner.down corner.up corner.click ");
}

TEST_F(Guides, TheNewBoostersCardComesBackToItsPlace) {
  auto owned = std::make_unique<UIViewCtrl<LevelView>>();
  // Taken before the move, after which owned is empty and the manager has the controller.
  auto& ctrl = *owned;
  UIMgr::GetInstance().AddCtrl(dz_Level, std::move(owned));
  auto& view = screen->Add<LevelView>();
  Rect& card = Button("card", nullptr, {-140, -137}, {270, 170});
  Button("more", nullptr, {140, -137}, {270, 170});
  view.card = &card;
  ctrl.SetView(&view);
  ctrl.IsOpen = true;

  UIMgr::GetInstance().OpenView(dz_GuidePreProp, {fr_PreProp1});
  PlayFrames(20);
  // The card hangs under another parent while the guide is open, yet keeps its pixel: 360 - 140 =
  // 220 and 640 - 137 = 503, and on the taller screen 800 - 137 = 663.
  EXPECT_NE(card.GetObject().Parent(), screen);
  EXPECT_EQ(engine::canvases::ToPixel(card), glm::vec2(220, 503));
  engine::device::Resize({720, 1600});
  PlayFrames(2);
  EXPECT_EQ(engine::canvases::ToPixel(card), glm::vec2(220, 663));
  Tap({140, -137});
  EXPECT_EQ(Said(), "") << "beside it: only the guide closes";
  EXPECT_FALSE(UIMgr::GetInstance().IsUIOpen(dz_GuidePreProp));
  EXPECT_EQ(card.GetObject().Parent(), screen);
  // Back before the other card, not after it, and with nothing left over beside the two.
  EXPECT_EQ(card.GetObject().SiblingIndex(), 0);
  EXPECT_EQ(card.AnchoredPosition(), glm::vec2(-140, -137));
  EXPECT_EQ(screen->Children().size(), 2u);

  UIMgr::GetInstance().OpenView(dz_GuidePreProp, {fr_PreProp1});
  PlayFrames(20);
  Tap({-140, -137});
  // Just the click reaches the card, without the down and up that a target of the other guide
  // gets.
  EXPECT_EQ(Said(), "card.click ");
  EXPECT_EQ(card.GetObject().Parent(), screen);
  // The level view was opened by hand and not by the manager, so it is closed by hand too, before
  // TearDown destroys the screen that carries it.
  ctrl.IsOpen = false;
  ctrl.ClearView();
}

}  // namespace
