/*
 * Checks that layout XML and figure text become working object trees and moving skeletons. A test
 * writes the files it needs into its own folder, makes a template under the fixture's root or
 * loads a figure, then reads back sizes, components and data. The asset path is global and points
 * at that folder before a test body starts, so files have to be written before they are made or
 * loaded. Sizes that follow text, and motion, are read after Frame has advanced the scene.
 */
#include "engine/ui/templates.h"

#include <filesystem>

#include "engine/data/figure.h"
#include "engine/data/paths.h"
#include "engine/draw/draw_list.h"
#include "engine/motion/skeleton.h"
#include "engine/ui/controls.h"
#include "engine/ui/layout_group.h"
#include "tests/unit/folder.h"
#include "tests/unit/ui/ui_fixture.h"

namespace engine {
namespace {

// Looks up a deep child at the moment of attaching, so a correct pointer in found proves the
// children exist by then. The trailing space belongs to the name in the layout, and the path leads
// through a button that is inactive.
struct PauseView : Component {
  Object* found = nullptr;
  void Attached() override { found = GetObject().Find("main_rect/home_btn/home_txt "); }
};

struct TemplatesTest : UiTest {
  TemplatesTest() {
    paths::SetAssets(folder);
    templates::OfferClass("PauseView", [] { return std::make_unique<PauseView>(); });
  }
  // The name includes the subfolder, as in layouts/ROW.xml. A failed assertion here returns from
  // this helper alone; the calling test carries on.
  void Write(const std::string& name, const std::string& text) {
    std::filesystem::create_directories(folder + "/layouts");
    std::filesystem::create_directories(folder + "/figures");
    ASSERT_TRUE(paths::WriteFile(folder + "/" + name, text));
  }
  // Has to stay declared above folder, whose initializer calls place.Path().
  const Folder place;
  const std::string folder = place.Path();
};

TEST_F(TemplatesTest, MakesTreesWithPlacesLooksAndData) {
  Write("layouts/UI_PAUSE.xml", R"(<?xml version="1.0"?>
    <rect name="UI_PAUSE" stretch="0 0 0 0" class="PauseView">
      <rect name="main_rect" size="600 620" NormalSp="icon_a icon_b">
        <image name="bar" stretch="20 - 20 -" anchor="0.5 1" at="0 -50" size="0 40" fill="right" amount="0.25" color="#FF000080"/>
        <button name="home_btn" at="-135 -190" size="200 92" pivot="0 0.5" scale="-1 1" angle="30" active="0">
          <text name="home_txt " text="Home" taps="0"/>
        </button>
        <scroll name="list" size="100 200"><rect name="viewport" stretch="0 0 0 0"><column name="rows" spacing="0 8"/></rect></scroll>
      </rect>
    </rect>)");
  Object* view = templates::Make("UI_PAUSE", &root);
  ASSERT_NE(view, nullptr);
  EXPECT_EQ(view->GetRect()->Size(), glm::vec2(720, 1280));
  EXPECT_EQ(view->Find("main_rect")->Data("NormalSp"), "icon_a icon_b");
  EXPECT_EQ(view->Find("main_rect")->AllData().size(), 1u) << "what the engine reads is no data";

  Object& bar = *view->Find("main_rect/bar");
  // Insets of 20 on the left and right leave 600 - 40 = 560; the dashes leave the height to size.
  EXPECT_EQ(bar.GetRect()->Size(), glm::vec2(560, 40));
  // The anchor sits on the parent's top edge, 620 / 2 = 310 above its middle, and 50 down from
  // there is 260.
  EXPECT_EQ(bar.LocalPosition(), glm::vec3(0, 260, 0));
  EXPECT_EQ(bar.Get<Image>()->FillAmount(), 0.25f);
  // Hex 80 is 128 of 255, about 0.502, hence the tolerance.
  EXPECT_NEAR(bar.Get<Image>()->Alpha(), 0.5f, 0.01f);

  Object& button = *view->Find("main_rect/home_btn");
  EXPECT_FALSE(button.ActiveSelf());
  EXPECT_EQ(button.LocalScale(), glm::vec3(-1, 1, 1));
  EXPECT_EQ(button.GetRect()->Pivot(), glm::vec2(0, 0.5f));
  EXPECT_NE(button.Get<TapArea>(), nullptr) << "a button without a face is still pressed";
  Text& text = *button.Find("home_txt ")->Get<Text>();
  EXPECT_EQ(text.GetText(), "Home");
  EXPECT_EQ(text.GetRect()->Size(), glm::vec2(200, 92)) << "fills its parent";
  EXPECT_EQ(view->Get<PauseView>()->found, &text.GetObject());

  ScrollView& list = *view->Find("main_rect/list")->Get<ScrollView>();
  EXPECT_EQ(&list.Viewport()->GetObject(), view->Find("main_rect/list/viewport"));
  EXPECT_EQ(&list.Content()->GetObject(), view->Find("main_rect/list/viewport/rows"));
}

TEST_F(TemplatesTest, ABubbleTakesTheSizeOfItsText) {
  Write("layouts/BUBBLE.xml",
        R"(<image fits-text="words" widest="200"><text name="words" stretch="15 25 15 10"/></image>)");
  Object& bubble = *templates::Make("BUBBLE", &root);
  Text& words = *bubble.Find("words")->Get<Text>();
  words.SetText("Hi");
  Frame();
  // The insets add 15 + 15 = 30 across and 25 + 10 = 35 down; one line of text is 36 high.
  EXPECT_EQ(bubble.GetRect()->Size(), glm::vec2(30 + words.PreferredWidth(), 35 + 36));
  words.SetText("One line is not enough for all of this");
  Frame();
  // The text is held to widest, 200, plus 30 of insets; what doesn't fit wraps, so the height
  // covers at least two lines.
  EXPECT_EQ(bubble.GetRect()->Width(), 230);
  EXPECT_GE(bubble.GetRect()->Height(), 35 + 2 * 36);
}

TEST_F(TemplatesTest, EachInstanceHasItsOwnParts) {
  Write("layouts/ROW.xml",
        R"(<image name="row" sprite="row" size="300 96"><toggle name="tick" size="40 40" on="yes" off="no">
      <image name="yes" size="9 9"/><image name="no" size="9 9"/></toggle></image>)");
  EXPECT_EQ(templates::SizeOf("ROW"), glm::vec2(300, 96));
  Object &first = *templates::Make("ROW", &root), &second = *templates::Make("ROW", &root);
  // Switching one instance shows that on="yes" was bound to the part inside that same copy, not to
  // a shared one.
  second.Find("tick")->Get<Toggle>()->SetOn(true);
  EXPECT_TRUE(second.Find("tick/yes")->ActiveSelf());
  EXPECT_FALSE(first.Find("tick/yes")->ActiveSelf());
}

TEST_F(TemplatesTest, RefusesWhatIsMissingOrBroken) {
  Write("layouts/BROKEN.xml", "<rect><image></rect>");
  Write("layouts/CLASSLESS.xml", R"(<rect class="Later"/>)");
  // Lies outside layouts but does exist, so "../secret" is refused for its name and not for want
  // of a file.
  Write("secret.xml", "<rect/>");
  // Counted before the failing calls, so a half-built tree left behind by one of them would show.
  int objects = scene::ObjectCount();
  for (const char* name : {"BROKEN", "CLASSLESS", "MISSING", "../secret", ""}) {
    EXPECT_EQ(templates::Make(name, &root), nullptr) << name;
  }
  EXPECT_FALSE(templates::Has("../secret"));
  EXPECT_EQ(scene::ObjectCount(), objects);
  // The same layout failed above; a class offered later makes it work, so the failure must not be
  // remembered.
  templates::OfferClass("Later", [] { return std::make_unique<PauseView>(); });
  EXPECT_NE(templates::Make("CLASSLESS", &root), nullptr);
}

TEST_F(TemplatesTest, OthersOfferMakers) {
  // A null step declines the name; otherwise the step is run on the new object.
  templates::OfferMaker([](const std::string& name) -> templates::Step {
    if (!name.starts_with("Food_")) return nullptr;
    return [](Object& o) { o.SetLayer(7); };
  });
  EXPECT_EQ(templates::Make("Food_apple", &root)->Layer(), 7);
}

TEST_F(TemplatesTest, FiguresPlayQueueAndRest) {
  Write("figures/chest.txt", R"(
    bone body
    bone lid on body at 0 40
    sprite lid on lid size 20 10
    motion idle
      lid angle 0 0 linear, 1 90 linear  # a whole turn of the lid
    motion open
      lid at 0 0 0, 0.5 100 0 linear
      lid alpha 0 1, 0.5 0.5 linear)");
  Object& object = Box("chest", nullptr, {0, 0}, {10, 10}).GetObject();
  // Box adds an Image, and here just the placed object is wanted.
  object.Remove(*object.Get<Image>());
  Skeleton& chest = object.Add<Skeleton>();
  ASSERT_TRUE(chest.Load("chest"));
  // Builds into a fresh list each time, so the first vertex shows the current pose.
  auto corner = [&] {
    DrawList list;
    chest.Build(list);
    return list.vertices[0].position;
  };
  auto wait = [&](int frames) {
    for (int i = 0; i < frames; ++i) Frame(0.05);
  };
  // The lid bone is at (0, 40) and the sprite is 20 by 10 around it, so the corner is (0 - 10, 40
  // - 5).
  EXPECT_EQ(corner(), glm::vec2(-10, 35));
  chest.Play("idle", true);
  chest.SetTimeScale(0);
  wait(10);
  EXPECT_EQ(corner(), glm::vec2(-10, 35)) << "held";
  chest.SetTimeScale(1);
  // 19 frames of 0.05 s reach 0.95 s of a one-second round; two more pass its end and let the
  // queued motion start.
  wait(19);
  chest.Queue("open", false);
  EXPECT_EQ(chest.Playing(), "idle");
  wait(2);
  EXPECT_EQ(chest.Playing(), "open") << "after the round";
  // 0.6 s outlasts the 0.5 s motion, which doesn't loop.
  wait(12);
  EXPECT_EQ(chest.Playing(), "");
  // -10 + 100; a lid still turned by idle would put this corner elsewhere.
  EXPECT_NEAR(corner().x, 90, 0.01f) << "it stays as it ended";
  chest.Reset();
  EXPECT_EQ(corner(), glm::vec2(-10, 35));

  std::string error;
  EXPECT_EQ(Figure::Parse("bone a\nmotion m\n  b at 0 0 0", &error), nullptr);
  EXPECT_EQ(error, "line 3: no bone is called \"b\"");
}

}  // namespace
}  // namespace engine
