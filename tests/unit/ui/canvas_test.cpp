/*
 * Builds small trees of elements under one root canvas, lets Frame() or a direct pass work on
 * them, and reads the result from the sheets of the canvas pass: how often a graphic was built,
 * where its vertices stand, which color and clip it got. Sheets come back to front, and inside of
 * a sheet the elements follow the tree, so the tests find an element by its number in the list.
 * Positions in a sheet are pixels from the lower left; with a screen of 720 by 1280 the middle is
 * 360, 640. Fills, text heights and layouts are asked of the elements directly.
 */
#include "engine/draw/draw_list.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/text.h"
#include "tests/unit/ui/ui_fixture.h"

namespace engine {
namespace {

// Counts how often it is built, and draws a box.
struct Counting : Graphic {
  // Null where nobody counts; otherwise it points to a number of the test, which has to outlive
  // the last frame.
  int* builds = nullptr;
  void Build(DrawList& list) override {
    if (builds) ++*builds;
    glm::vec2 low = GetRect()->LocalMin(), high = GetRect()->LocalMax();
    list.Begin(nullptr, FlatShader::kSprite, glm::vec4(0));
    uint32_t color = PackColor(Color());
    // The corners go round from the lower left by way of the upper left. The tests rely on it: the
    // first vertex of an element is its low corner.
    list.Quad({{low, {}, color}, {{low.x, high.y}, {}, color}, {high, {}, color}, {{high.x, low.y}, {}, color}});
  }
};

struct CanvasTest : UiTest {
  // What the sheets draw, back to front.
  std::vector<DrawList> Drawn() {
    std::vector<DrawList> lists;
    // Each sheet gets a list of its own, so vertex and command numbers start at 0 again in each of
    // them.
    for (Sheet* sheet : CanvasPass::Sheets()) sheet->DrawFlat(lists.emplace_back());
    return lists;
  }
  Counting& Add(const char* name, Object* parent, glm::vec2 at, glm::vec2 size, int* builds = nullptr) {
    Object& object = Object::Create(name, parent ? parent : &root);
    object.Add<Rect>().SetSizeDelta(size);
    object.GetRect()->SetAnchoredPosition(at);
    Counting& graphic = object.Add<Counting>();
    graphic.builds = builds;
    return graphic;
  }
};

TEST_F(CanvasTest, GrowsSoThatNoSideIsShorterThanDesigned) {
  struct Case {
    glm::ivec2 screen;
    glm::vec2 units;
  };
  // The smaller of the two factors against 720 by 1280 wins. For 1080 by 2400 they are 1.5 and
  // 1.875; dividing by 1.5 gives 720 by 1600, while 1.875 would leave a width of only 576.
  for (const Case& c : {Case{{720, 1280}, {720, 1280}}, Case{{720, 1600}, {720, 1600}}, Case{{960, 1280}, {960, 1280}},
                        Case{{1440, 2560}, {720, 1280}}, Case{{1080, 2400}, {720, 1600}}}) {
    device::Resize(c.screen);
    glm::vec2 seen{0};
    // The size is read in the middle of the frame, when the canvas must already have its new
    // measure. The callback holds references to locals of this round, so it is taken away right
    // after the frame.
    canvases::OnWillRender([&] { seen = root.GetRect()->SizeDelta(); });
    Frame();
    canvases::OnWillRender(nullptr);
    EXPECT_EQ(seen, c.units);
    Rect& corner = *Box("corner", nullptr, {0, 0}, {10, 10}).GetRect();
    // Anchored to the upper right, the element must land on the last pixel of the screen, and the
    // middle of the screen lies half the units to the left and below of it.
    corner.SetAnchors({1, 1}, {1, 1});
    EXPECT_EQ(canvases::ToPixel(corner), glm::vec2(c.screen));
    EXPECT_EQ(canvases::ToLocal(corner, glm::vec2(c.screen) * 0.5f), c.units * -0.5f);
    corner.GetObject().Destroy();
  }
}

TEST_F(CanvasTest, BuildsOnlyWhatChanged) {
  int still = 0, moving = 0, text = 0;
  Add("still", nullptr, {0, 0}, {100, 100}, &still);
  Counting& mover = Add("moving", nullptr, {0, 0}, {100, 100}, &moving);
  Counting& writer = Add("text", &mover.GetObject(), {0, 0}, {50, 50}, &text);
  Frame();
  // The second frame changes nothing and must not build anything again.
  Frame();
  EXPECT_EQ(std::vector({still, moving, text}), std::vector({1, 1, 1}));
  mover.GetRect()->SetAnchoredPosition({30, 0});
  Frame();
  EXPECT_EQ(std::vector({still, moving, text}), std::vector({1, 1, 1})) << "a move is no change of looks";
  // Vertex 4 is the low corner of the second quad: middle 360, moved by 30, less half the width of
  // 50, makes 340. The sheet has the new place although nobody was built for it.
  EXPECT_FLOAT_EQ(Drawn()[0].vertices[4].position.x, 360 + 30 - 50);
  writer.SetAlpha(0.5f);
  Frame();
  EXPECT_EQ(std::vector({still, moving, text}), std::vector({1, 1, 2}));
  // A new size does change the looks, but only of the element itself: its child keeps its own size
  // and its count.
  mover.GetRect()->SetSizeDelta({200, 100});
  Frame();
  EXPECT_EQ(std::vector({still, moving, text}), std::vector({1, 2, 2}));
}

TEST_F(CanvasTest, SortsByLayerOrderAndTree) {
  auto sorted = [&](const char* name, int layer, int order) {
    Canvas& canvas = Add(name, nullptr, {0, 0}, {10, 10}).GetObject().Add<Canvas>();
    canvas.SetOverrideSorting(true);
    canvas.SetSortingLayer(layer);
    canvas.SetSortingOrder(order);
  };
  // Made in another order than the expected one, so that the order of creation cannot pass for
  // sorting. "c" and "d" tie in layer and order, which leaves the decision to the tree.
  sorted("c", 9, 5);
  sorted("b", 9, 1);
  sorted("d", 9, 5);
  sorted("a", 7, 90);
  auto order = [&] {
    std::string names;
    for (Sheet* sheet : CanvasPass::Sheets()) names += sheet->canvas->GetObject().Name() + " ";
    return names;
  };
  Frame();
  // The layer counts before the order: "a" with order 90 on layer 7 still lies behind "b" with
  // order 1 on layer 9.
  EXPECT_EQ(order(), "root a b c d ");
  // A disabled canvas has no sheet at all. Moving "c" to the end of the tree turns the tie with
  // "d" around.
  root.Find("b")->Get<Canvas>()->SetEnabled(false);
  root.Find("c")->SetLast();
  Frame();
  EXPECT_EQ(order(), "root a d c ");
}

TEST_F(CanvasTest, MasksClipTheirTreeAndLetOthersOut) {
  Object& outer = Box("outer", nullptr, {0, 0}, {200, 200}).GetObject();
  outer.Add<RectMask>();
  Object& inner = Box("inner", &outer, {100, 0}, {100, 100}).GetObject();
  inner.Add<RectMask>();
  Add("row", &inner, {0, 0}, {400, 50});
  Add("pinned", &inner, {0, 0}, {400, 50}).SetMaskable(false);
  Add("gone", &inner, {0, 200}, {10, 10});
  Object& lifted = Add("lifted", &inner, {0, 0}, {400, 50}).GetObject();
  lifted.Add<Canvas>().SetOverrideSorting(true);
  Frame();
  std::vector<DrawList> lists = Drawn();
  auto clip_of = [](const DrawList& list, size_t command) { return list.commands[command].clip; };
  ASSERT_EQ(lists.size(), 2u);
  // A clip is left, bottom, right, top. The outer mask covers 260 to 460 across and 540 to 740 up,
  // the inner one 410 to 510 and 590 to 690; what both share is 410, 590, 460, 690. Commands 0 and
  // 1 are the boxes that carry the masks.
  EXPECT_EQ(clip_of(lists[0], 2), glm::vec4(410, 590, 460, 690)) << "row: both masks";
  EXPECT_LT(clip_of(lists[0], 3).x, 0) << "pinned: none";
  EXPECT_EQ(lists[0].commands.size(), 4u) << "what lies outside is not drawn at all";
  EXPECT_LT(clip_of(lists[1], 0).x, 0) << "a canvas of its own leaves the masks";

  inner.GetRect()->SetHeight(50);  // an animated mask
  Frame();
  // Only the height of the mask changed, not the row, yet the row's clip must follow: 640 less and
  // plus 25.
  EXPECT_EQ(clip_of(Drawn()[0], 2), glm::vec4(410, 615, 460, 665));
}

TEST_F(CanvasTest, GroupsFadeTheirTree) {
  Object& outer = Object::Create("outer", &root);
  outer.Add<Rect>();
  outer.Add<CanvasGroup>().SetAlpha(0.5f);
  Object& inner = Object::Create("inner", &outer);
  inner.Add<Rect>();
  CanvasGroup& group = inner.Add<CanvasGroup>();
  group.SetAlpha(0.5f);
  Add("seen", &inner, {0, 0}, {10, 10});
  Frame();
  // Alphas multiply down the tree: 0.5 times 0.5 of 255 is about 64, kept in the top byte of the
  // color.
  EXPECT_NEAR(Drawn()[0].vertices[0].color >> 24, 64, 1);
  group.SetAlpha(0);
  Frame();
  EXPECT_TRUE(Drawn()[0].vertices.empty());
  // The alpha changes just before the element goes to sleep, without a frame between. On its
  // return it must show the new value, half of 255, and not the 0 it was last drawn with.
  group.SetAlpha(1);
  inner.SetActive(false);
  Frame();
  inner.SetActive(true);
  Frame();
  EXPECT_NEAR(Drawn()[0].vertices[0].color >> 24, 128, 1);
}

TEST_F(CanvasTest, TellsOthersHowTheyAreSeen) {
  Object& list = Box("list", nullptr, {0, 0}, {200, 200}).GetObject();
  list.Add<RectMask>();
  list.Add<CanvasGroup>().SetAlpha(0.5f);
  Object& spark = Object::Create("spark", &list);
  // Asked without a frame since the tree was made, so the answer has to come from the tree as it
  // stands now.
  canvases::Sight sight = canvases::SightOf(spark);
  EXPECT_EQ(sight.stage, Canvas::Stage::kRoot);
  EXPECT_EQ(sight.alpha, 0.5f);
  EXPECT_EQ(sight.clip, glm::vec4(260, 540, 460, 740));
  Canvas& own = spark.Add<Canvas>();
  own.SetOverrideSorting(true);
  EXPECT_LT(canvases::SightOf(spark).clip.x, 0) << "free of the mask";
  own.SetEnabled(false);
  EXPECT_FALSE(canvases::SightOf(spark).shown);
}

TEST_F(CanvasTest, ADestroyedElementIsNotDrawnOnceMore) {
  Object& row = Add("row", nullptr, {0, 0}, {10, 10}).GetObject();
  Frame();
  row.Destroy();
  // The pass runs by itself here, without the rest of a frame, right after the element was
  // destroyed.
  canvases::RunPass();
  EXPECT_TRUE(Drawn()[0].vertices.empty());
}

TEST_F(CanvasTest, PicturesFill) {
  Image& bar = Box("bar", nullptr, {0, 0}, {200, 100});
  bar.SetFill(Image::Fill::kRightToLeft);
  bar.SetFillAmount(0.25f);
  DrawList list;
  bar.Build(list);
  // A quarter of 200 is 50, and filling from the right leaves the strip from 50 to 100. The
  // picture is cut and not squeezed, so its left edge shows the texture at 0.75.
  EXPECT_EQ(list.vertices[0].position, glm::vec2(50, -50));
  EXPECT_EQ(list.vertices[0].uv, glm::vec2(0.75f, 0));
  // Without this the vertices of the first fill would be counted along.
  list.Clear();
  bar.SetFill(Image::Fill::kRadial);
  bar.Build(list);  // a quarter: from the top to the right, over the corner
  ASSERT_EQ(list.vertices.size(), 6u);
  // The sweep ends in the middle of the right edge, at 100, 0. The places come from an angle,
  // hence the tolerance.
  EXPECT_NEAR(list.vertices[4].position.x, 100, 0.01f);
  EXPECT_NEAR(list.vertices[5].position.x, 100, 0.01f);
  EXPECT_NEAR(list.vertices[5].position.y, 0, 0.01f);
}

TEST_F(CanvasTest, TextsMeasureTheirLines) {
  Object& object = Object::Create("text", &root);
  object.Add<Rect>().SetSizeDelta({1000, 50});
  Text& text = object.Add<Text>();
  text.SetText("Play again");
  EXPECT_EQ(text.PreferredHeight(), 36);
  EXPECT_EQ(text.PreferredHeight(text.PreferredWidth()), 36) << "in its own width a text stands on one line";
  // Five units too few push the last word onto a second line: twice 36.
  EXPECT_EQ(text.PreferredHeight(text.PreferredWidth() - 5), 72);
  text.SetLineSpacing(0.5f);
  EXPECT_EQ(text.PreferredHeight(), 36) << "the spacing counts between lines";
  // Two lines, the second one only half a line further down: 36 and 18.
  EXPECT_EQ(text.PreferredHeight(100), 54);
}

TEST_F(CanvasTest, LayoutGroupsCloseUp) {
  Object& row = Object::Create("row", &root);
  row.Add<Rect>().SetSizeDelta({300, 100});
  LayoutGroup& group = row.Add<LayoutGroup>();
  group.Set(LayoutGroup::Flow::kRow, {10, 10}, {0.5f, 0.5f}, glm::vec4(0));
  Rect* boxes[3];
  for (Rect*& box : boxes) box = Box("box", &row, {0, 0}, {40, 40}).GetRect();
  Frame();
  auto places = [&] {
    return glm::vec3(boxes[0]->AnchoredPosition().x, boxes[1]->AnchoredPosition().x, boxes[2]->AnchoredPosition().x);
  };
  // Three boxes of 40 with two gaps of 10 take 140, so the first middle lies at -70 plus 20.
  EXPECT_EQ(places(), glm::vec3(-50, 0, 50));
  boxes[1]->GetObject().SetActive(false);
  Frame();
  // The sleeping box takes no room: two boxes and one gap make 90. It keeps its last place, which
  // is why the middle number is still 0.
  EXPECT_EQ(places(), glm::vec3(-25, 0, 25));
  // Moving a child does not set off the layout, otherwise a tween on a row would be undone in each
  // frame.
  boxes[0]->SetAnchoredPosition({-90, 0});
  Frame();
  EXPECT_EQ(places().x, -90) << "a motion is left alone";

  boxes[1]->GetObject().SetActive(true);
  group.Set(LayoutGroup::Flow::kGrid, {10, 20}, {0, 1}, {5, 5, 5, 5});
  group.SetColumns(2);
  group.SetFitsContent(true);
  Frame();
  // Across 5 + 40 + 10 + 40 + 5, up 5 + 40 + 20 + 40 + 5. The group overwrites the 300 by 100 set
  // above.
  EXPECT_EQ(row.GetRect()->Size(), glm::vec2(100, 110));
  // The second box stands right in the upper row: 50 less the padding of 5 and half a box is 25,
  // and 55 less the same is 30. The third begins the lower row.
  EXPECT_EQ(boxes[1]->AnchoredPosition(), glm::vec2(25, 30));
  EXPECT_EQ(boxes[2]->AnchoredPosition(), glm::vec2(-25, -30));
}

}  // namespace
}  // namespace engine
