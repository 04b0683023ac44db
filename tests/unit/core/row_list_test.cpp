/*
 * Drives a RowList inside a real scroll view and checks which rows exist, where they lie and how
 * high the content is. The fixture writes two small row layouts, builds a view of 720 x 1000 and
 * counts how often rows are made and filled. Each test calls Init once and then Show, scrolls or
 * drags the view, and reads the row objects back by name. A row's name is its index plus one, so
 * index 99 is found as "100".
 */
#include "game/core/row_list.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "engine/data/paths.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/templates.h"
#include "game/core/task_runner.h"
#include "tests/unit/folder.h"
#include "tests/unit/frames.h"

using engine::Object;

namespace {

constexpr auto kRow = m_UI_MAIN_TEAM_NODE, kHigh = m_UI_MAIN_TEAM_CHAT_NODE;

class Rows : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    engine::device::Resize({720, 1280});
    const Folder folder;
    const std::string assets = folder.Path(), before = engine::paths::Assets();
    std::filesystem::create_directories(assets + "/layouts");
    engine::paths::SetAssets(assets);
    for (auto name : {kRow, kHigh}) {
      engine::paths::WriteFile(assets + "/layouts/" + std::string(NameOf(name)) + ".xml",
                               R"(<rect name="row" size="600 90"><image name="bg" size="600 90"/></rect>)");
      // Asked for while the assets path still points to the folder, since the path is put back
      // below.
      engine::templates::SizeOf(std::string(NameOf(name)));
    }
    engine::paths::SetAssets(before);
  }
  // The viewport stretches over the whole view. The content hangs from its upper edge with the
  // pivot at the top, so rows further down have smaller y values.
  void SetUp() override {
    Object& object = Object::Create("list");
    object.Add<engine::Rect>().SetSize({720, 1000});
    Object& viewport = Object::Create("viewport", &object);
    viewport.Add<engine::Rect>().SetAnchors({0, 0}, {1, 1});
    viewport.GetRect()->SetSizeDelta({0, 0});
    viewport.Add<engine::RectMask>();
    Object& content = Object::Create("content", &viewport);
    content.Add<engine::Rect>().SetAnchors({0.5f, 1}, {0.5f, 1});
    content.GetRect()->SetPivot({0.5f, 1});
    view = &object.Add<engine::ScrollView>();
    view->SetViewport(viewport.GetRect());
    view->SetContent(content.GetRect());
  }
  void TearDown() override {
    view->GetObject().Destroy();
    PlaySeconds(1);
  }
  // All rows are 90 high; own is the index of the player's row, or -1 for none.
  void Show(int count, int own = -1) {
    rows.Show(
        count,
        [](int) {
          return RowKind{kRow, 90};
        },
        [this](int, Object&) { ++fills; }, own);
  }
  std::vector<std::string> Seen() {  // names, from top to bottom
    std::vector<Object*> seen;
    for (Object* row : view->Content()->GetObject().Children()) {
      if (row->ActiveSelf()) seen.push_back(row);
    }
    // The order of the children is no guide to the place on screen, as the own row is kept last to
    // lie above the others.
    std::sort(seen.begin(), seen.end(), [](Object* a, Object* b) {
      return a->GetRect()->AnchoredPosition().y > b->GetRect()->AnchoredPosition().y;
    });
    std::vector<std::string> names;
    for (Object* row : seen) names.push_back(row->Name());
    return names;
  }
  // Row and content are measured from their upper edges, and the view is 1000 high. Row 100 lies
  // at y = -9915 when in its place, so scrolled to 9500 its lower edge is at -9915 - 90 + 9500 +
  // 1000 = 495.
  float LowerEdge(const char* name) {  // above the view's own
    const engine::Rect& row = *view->Content()->GetObject().Find(name)->GetRect();
    return row.AnchoredPosition().y - row.Height() + view->Position().y + 1000;
  }

  engine::ScrollView* view = nullptr;
  RowList rows;
  int fills = 0, made = 0;
};

TEST_F(Rows, AFewWidgetsServeALongList) {
  rows.Init(*view, {}, [this](Object&) { ++made; });
  Show(300);
  // 299 gaps of 10, 300 rows of 90, and margins of 15 above and below.
  EXPECT_EQ(view->Content()->Height(), 299 * 10 + 300 * 90 + 30);
  // Rows begin at 15, 115 and so on; the tenth begins at 915 and still shows, the eleventh would
  // begin at 1015.
  EXPECT_EQ(Seen().size(), 10u);
  // Steps smaller than a row bring each row through the view, yet hardly more widgets than the
  // visible ten may be made.
  for (float y = 0; y < 29000; y += 37) view->SetPosition({0, y});
  EXPECT_LE(made, 12);
  rows.JumpTo(true);
  EXPECT_EQ(Seen().front(), "291");
  EXPECT_EQ(Seen().back(), "300");
  Object& last = *view->Content()->GetObject().Find("300");
  EXPECT_EQ(rows.IndexOf(last), 299);
  fills = 0;
  rows.Refill();
  EXPECT_EQ(fills, 10);
  Show(301);
  EXPECT_EQ(view->Content()->GetObject().Find("300"), &last) << "a finger may lie on it";
  Show(0);
  // The same sum without rows: -1 gap of 10 and margins of 30.
  EXPECT_EQ(view->Content()->Height(), 20);
  EXPECT_TRUE(Seen().empty());
}

TEST_F(Rows, TheOwnRowWaitsAtTheLowerEdge) {
  rows.Init(*view, {.below = 40, .mask_ends_higher = true});
  Show(300, 99);
  auto maskable = [&] { return view->Content()->GetObject().Find("100/bg")->Get<engine::Image>()->Maskable(); };
  EXPECT_EQ(view->Content()->GetObject().Children().back()->Name(), "100") << "above the others";
  // In its place the row would be far below the view, so it is held 40 above the lower edge
  // instead.
  EXPECT_EQ(LowerEdge("100"), 40);
  // The mask now ends at 60, above the row's lower edge at 40, so the waiting row must be exempt
  // from it to be seen whole.
  EXPECT_FALSE(maskable());
  EXPECT_EQ(view->Viewport()->OffsetMin().y, 60);
  view->SetPosition({0, 9500});
  EXPECT_TRUE(maskable());
  EXPECT_GT(LowerEdge("100"), 40);
  EXPECT_EQ(view->Viewport()->OffsetMin().y, 0);
  view->SetPosition({0, 20000});
  EXPECT_EQ(view->Content()->GetObject().Find("100"), nullptr) << "above the view it goes like any other";
  Show(300);
  // Without an own row the mask ends at 60 too; the 0 above goes with an own row that has reached
  // its place.
  EXPECT_EQ(view->Viewport()->OffsetMin().y, 60);
}

TEST_F(Rows, MayShrinkGrowAndEmptyUnderAFinger) {
  rows.Init(*view, {});
  Show(300, 250);
  view->SetPosition({0, 5000});
  engine::PointerEvent finger{.position = {360, 500}, .start = {360, 500}};
  view->BeginDrag(finger);
  // The last row is the own one each time; for a count of 0 that gives -1, no own row. The drag
  // goes on throughout, so its start may lie beyond the end of the content.
  for (int count : {3, 0, 300, 1}) {
    Show(count, count - 1);
    finger.position.y += 20;
    view->Drag(finger);
    PlayFrames(2);
  }
  view->EndDrag(finger);
  // Time for the view to come back to the top after the drag.
  PlaySeconds(2);
  EXPECT_NEAR(view->Position().y, 0, 0.5f);
  EXPECT_EQ(Seen(), std::vector<std::string>{"1"});
}

TEST_F(Rows, RowsAreAsHighAsWhatTheyHold) {
  rows.Init(*view, {.gap_after_last = true, .below = 100});
  // The second kind gives no height, so the list has to take the 250 that the fill function sets.
  rows.Show(
      2,
      [](int i) {
        return i ? RowKind{kRow, 90} : RowKind{kHigh};
      },
      [](int i, Object& row) { row.GetRect()->SetHeight(i ? 90 : 250); });
  // From the top: margin, first row, gap, second row, the gap after the last, margin, and the 100
  // kept free below.
  EXPECT_EQ(view->Content()->Height(), 15 + 250 + 10 + 90 + 10 + 15 + 100);
  EXPECT_EQ(view->Content()->GetObject().Find("2")->GetRect()->AnchoredPosition().y, -275);
}

TEST_F(Rows, SlideInAndAreInPlaceHoweverThatEnds) {
  rows.Init(*view, {});
  Show(300, 99);
  float place = view->Content()->GetObject().Find("1")->GetRect()->AnchoredPosition().x;
  // 0.2 s stops the rows on their way, 3 s gives them time to arrive. Either way they must end at
  // their old x, with the own row back at the lower edge.
  for (double seconds : {0.2, 3.0}) {
    auto task = RunTask(rows.Enter());
    PlaySeconds(seconds);
    task->StopTask();
    PlaySeconds(0.1);
    EXPECT_FALSE(rows.Entering());
    EXPECT_EQ(view->Content()->GetObject().Find("1")->GetRect()->AnchoredPosition().x, place);
    EXPECT_EQ(LowerEdge("100"), 0);
  }
}

}  // namespace
