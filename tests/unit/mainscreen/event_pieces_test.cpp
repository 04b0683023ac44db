// What the events' screens share: the track of stages, the button that joins, the time left.
#include <gmock/gmock.h>

#include "engine/draw/device.h"
#include "game/core/shared_task.h"
#include "game/widgets/joining.h"
#include "game/widgets/stage_track.h"
#include "game/widgets/time_left.h"
#include "tests/unit/mainscreen/all_views.h"

namespace {

class EventPieces : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    OfferAllViews();
    engine::device::Resize({720, 1280});
    PlaySeconds(0.1);
  }
  static engine::Object* Root() { return &ViewRoot(); }
};

// A row of 72 and a gap of 108 make a step of 180, so 25 stages are 4500 high. Stage 0 is at the
// bottom, and each end keeps half a gap, 54.
TEST_F(EventPieces, StagesRiseFromTheBottomWithTheirDotsAndThePresentOneIsInTheMiddle) {
  engine::Object* view = Root();  // as the part "stage-list" has it
  for (const char* name : {"area", "activity_sr", "viewport", "activity_content_rect", "activity_content_dot_rect"}) {
    // Each object is hung below the one before, so after the loop view is the innermost, the place
    // for the dots. Its parent is the content, which also gets the place for the rows beside it.
    view = &engine::Object::Create(name, view);
    view->Add<engine::Rect>().SetSize({576, 700});
  }
  engine::Object::Create("activity_content_node_rect", view->Parent()).Add<engine::Rect>();
  UIElement area(Root()->Find("area"));
  UIElement(area->Find("activity_sr")).part<engine::ScrollView>().SetContent(view->Parent()->GetRect());
  StageTrack<Orvane_UICollectActivityBigDot> track;  // any widget is a row: these are 72 high
  track.Init(area, {.row = m_UI_COLLECT_ACTIVITY_BIG_DOT, .gap = 108, .small_dots = true});
  std::vector<Orvane_UICollectActivityBigDot*> rows;
  std::vector<StageState> states;
  // The lists are emptied first, because Show calls back for every row each time. They are filled
  // in the order of the stages, so rows[0] is the lowest.
  auto show = [&](int current) {
    rows.clear(), states.clear();
    track.Show(25, current, [&](Orvane_UICollectActivityBigDot& row, int, StageState state) {
      rows.push_back(&row), states.push_back(state);
    });
  };
  const UIElement list(area->Find("activity_sr")), content(list->Find("viewport/activity_content_rect"));
  const float seen = list->Find("viewport")->GetRect()->Height();

  show(12);
  EXPECT_EQ(states[11], StageState::kDone);
  EXPECT_EQ(states[12], StageState::kCurrent);
  EXPECT_EQ(states[13], StageState::kLocked);
  EXPECT_EQ(content.rect().Height(), 25 * 180);
  EXPECT_EQ(rows[0]->GetRect()->AnchoredPosition().y, -(24 * 180 + 54));
  EXPECT_EQ(rows[24]->GetRect()->AnchoredPosition().y, -54);
  // The scroll position counts from the top. Stage 12 is the middle one of 25, so its centre is at
  // 2250 from either end, and half the viewport is taken off: 2250 - 350 = 1900 for a height of
  // 700.
  EXPECT_EQ(list.scroll().Position().y, 12 * 180 + 90 - seen / 2);

  // From the bottom: small, numbered, small, small, numbered … at even distances.
  std::vector<float> chain;
  for (engine::Object* dot : content->Find("activity_content_dot_rect")->Children()) {
    // Half the height is taken off to get the centre, since small and numbered dots differ in
    // size.
    chain.push_back(dot->GetRect()->AnchoredPosition().y - dot->GetRect()->Height() / 2);
  }
  std::sort(chain.begin(), chain.end());
  // Three dots for each of 25 stages. Two steps of 68.67 around the numbered dot and one of 42.67
  // between two small ones add up to the 180 of a row.
  ASSERT_EQ(chain.size(), 75u);
  for (size_t i = 1; i < 75; ++i) EXPECT_NEAR(chain[i] - chain[i - 1], i % 3 == 0 ? 42.67 : 68.67, 0.01) << i;

  // Centring stage 24 would ask for 90 - 350 = -260, and stage 0 for 4410 - 350 = 4060. Both are
  // held to the ends of the list, 0 and 3800.
  for (int current : {24, 0}) {  // no further than the list goes
    show(current);
    EXPECT_EQ(list.scroll().Position().y, current == 24 ? 0 : 25 * 180 - seen);
  }
  // One past the last index means that all stages are done.
  show(25);
  EXPECT_EQ(states[24], StageState::kDone);
  area->Destroy();
}

// The counter is passed by value, so the coroutine keeps its own share of it however long it runs.
engine::Task Work(std::shared_ptr<int> started) {
  ++*started;
  co_await engine::Seconds{1};
}

TEST_F(EventPieces, AJoinRunsOnceAndTheButtonComesBack) {
  SharedTask joining;
  auto started = std::make_shared<int>(0), over = std::make_shared<int>(0);
  UIElement button(&engine::Object::Create("button", Root())), mark(&engine::Object::Create("mark", Root()));
  JoinButton join, banner;  // the same join from two places
  // Both joins use one button, one mark and one SharedTask. Four clicks must not start the work
  // more than once.
  for (JoinButton* each : {&join, &banner}) {
    each->Init(
        button, mark, [&] { return joining.Run(Work(started)); }, [over] { ++*over; });
    button.button().OnClick();
    button.button().OnClick();
  }
  EXPECT_FALSE(button->ActiveSelf());
  EXPECT_TRUE(mark->ActiveSelf());

  // The waits of both joins end here without calling back, while the shared work keeps running.
  // That is why Refresh gives the button back although a join is still going on.
  StateTaskHost::GetInstance().StopAllTasks();  // into a level: the views' tasks end, the join does not
  join.Refresh();
  EXPECT_TRUE(button->ActiveSelf());
  EXPECT_TRUE(joining.Running());
  // This click finds the work running and only waits for its end. It is the one wait left, so over
  // becomes 1 and started stays 1.
  button.button().OnClick();  // waits for what runs
  PlaySeconds(1.1);
  EXPECT_EQ(*started, 1);
  EXPECT_EQ(*over, 1);
  EXPECT_TRUE(button->ActiveSelf());
  EXPECT_FALSE(mark->ActiveSelf());
  button->Destroy();
  mark->Destroy();
}

TEST_F(EventPieces, WordsInPlaceOfATimeTakeTheirFontAlong) {
  auto& text = engine::Object::Create("time", Root()).Add<engine::Text>();
  // The time of 0 puts words in place of the clock. The 60 after it must bring the font of the
  // times back, or digits would keep the one of the words.
  for (int seconds : {86400, 0, 60}) ShowTimeLeft(text, std::chrono::seconds(seconds));
  EXPECT_EQ(text.GetFont()->name, "title");
  text.GetObject().Destroy();
}

}  // namespace
