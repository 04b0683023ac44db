// Long lists under a finger: a leaderboard of 300 players, and a full board of a team.
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "game/core/row_list.h"
#include "game/core/ui_view_root.h"
#include "game/teams/ranks/rank_nodes.h"
#include "game/teams/team_board/message_rows.h"
#include "tests/bench/speed/game.h"
#include "tests/bench/speed/measure.h"
#include "tests/bench/speed/measures.h"

using engine::Object;

namespace speed {
namespace {

// Makes a child with a Rect and one component T, and returns the T. The Rect is added first, since
// its place is set through GetRect.
template <class T>
T& Add(Object& parent, const char* name, glm::vec2 at, glm::vec2 size) {
  Object& object = Object::Create(name, &parent);
  object.Add<engine::Rect>().SetSizeDelta(size);
  object.GetRect()->SetAnchoredPosition(at);
  return object.Add<T>();
}

// Frame i shows the position from + speed * i, so speed 0 measures a list that stands still.
void Scroll(const char* what, const char* aim, engine::ScrollView& view, float speed, float from) {
  Numbers times, made;
  // Jumps to the beginning and plays one frame outside the measure, so that the way there is not
  // counted.
  view.SetPosition({0, from});
  PlayFrame();
  for (int i = 0; i < 300; ++i) {
    long before = Allocations();
    double start = ThreadMs();
    view.SetPosition({0, from + speed * static_cast<float>(i)});
    PlayFrame();
    engine::device::ListFrame();
    times.push_back(ThreadMs() - start);
    made.push_back(static_cast<double>(Allocations() - before));
  }
  Tell(what,
       Figure("%.3f ms, 1 in 20 over %.3f; %.0f allocations, 1 in 20 over %.0f", times.Middle(), times.Share(0.95),
              made.Middle(), made.Share(0.95)),
       aim);
}

// On the game's own screen, above all else.
engine::ScrollView& MakeView() {
  // Callers need not start the game themselves: this does it, waits for the main screen and lets
  // it settle before the page is laid over it.
  StartGame();
  ReachMainScreen();
  PlaySeconds(3);
  Object& page = Object::Create("page", &Orvane_UIViewRoot::Instance()->RootTransform()->GetObject());
  page.Add<engine::Rect>().SetSize({720, 1000});
  page.Add<engine::Canvas>().SetOverrideSorting(true);
  auto& mask = Add<engine::RectMask>(page, "viewport", {0, 0}, {720, 1000});
  Object& content = Object::Create("content", &mask.GetObject());
  // Anchors and pivot name the same point, so that edge of the content stays in place in the
  // viewport when its height changes.
  content.Add<engine::Rect>().SetAnchors({0.5f, 1}, {0.5f, 1});
  content.GetRect()->SetPivot({0.5f, 1});
  content.GetRect()->SetSize({720, 100});
  auto& view = page.Add<engine::ScrollView>();
  view.SetViewport(mask.GetRect());
  view.SetContent(content.GetRect());
  return view;
}

// Told after scrolling, it shows whether rows are used again or made anew for each place in the
// list.
void TellWidgets(engine::ScrollView& view) {
  Tell("  widgets made", Figure("%d", static_cast<int>(view.Content()->GetObject().Children().size())), "");
}

}  // namespace

void MeasureList() {
  engine::ScrollView& view = MakeView();
  RowList rows;
  rows.Init(view, {.mask_ends_higher = true});
  // The callback below holds these by reference, so they must stay as they are while frames are
  // played.
  std::vector<HaldorDefine::CyclePlayerRankFiled> ranks(300);
  for (int i = 0; i < 300; ++i) {
    auto& rank = ranks[static_cast<size_t>(i)];
    rank.score = 9000 - i * 13;
    rank.teamName = "Foxes";
    // 7919 and 1000 share no factor, so all 300 names differ: 0, 919, 838 and so on.
    rank.userData.Name = "Player number " + std::to_string(i * 7919 % 1000);
    rank.userData.PortraitId = i % 18;
  }
  rows.Show(
      300,
      [](int) {
        return RowKind{m_UI_MAIN_CYCLE_RANK_NODE, 100};
      },
      [&](int i, Object& row) {
        // Places count from 1, so index 250 is shown as 251, and it is the one row marked by the
        // last argument.
        row.Get<Orvane_UIMainCycleRankNodeWidget>()->SetRank(i + 1, 100, ranks[static_cast<size_t>(i)], i == 250);
      },
      250);
  PlaySeconds(0.2);
  Scroll("a list of 300 rows: it stands", "none", view, 0, 500);
  // Goes from 515 to 574.8 in 300 frames, so it stays within one row of 100.
  Scroll("  it moves by less than a row", "", view, 0.2f, 515);
  // Rows are 100 high, so 50 is half of one; the last frame stands at 14950 of 30000.
  Scroll("  it moves, half a row a frame", "0.13 ms", view, 50, 0);
  // Repeats the way, to show what is cheaper once its rows have been seen.
  Scroll("  the same way again", "", view, 50, 0);
  TellWidgets(view);
}

void MeasureBoard() {
  engine::ScrollView& view = MakeView();
  RowList rows;
  // Get gives null for rows of other kinds, so only the gift rows receive the canvas.
  rows.Init(view, {.gap_after_last = true}, [&](Object& row) {
    if (auto* gift = row.Get<Orvane_UIMainTeamWelfareNode>()) gift->Init(*view.GetObject().Get<engine::Canvas>());
  });
  std::vector<HaldorDefine::TeamMsg> messages(100);
  for (size_t i = 0; i < messages.size(); ++i) {
    using HaldorDefine::TeamMsgType;
    constexpr TeamMsgType kKinds[] = {TeamMsgType::Chat, TeamMsgType::Help, TeamMsgType::Chat,   TeamMsgType::Join,
                                      TeamMsgType::Chat, TeamMsgType::Chat, TeamMsgType::Welfare};
    // Kinds repeat every 7 messages and own ones every 3, so over 21 messages each place in the
    // row of kinds comes up both as own and as another's.
    messages[i] = {.Id = std::to_string(i), .MsgType = kKinds[i % 7], .HelpMax = 5, .IsMe = i % 3 == 0};
    messages[i].SenderNickName = "Player " + std::to_string(i);
    messages[i].Content = "Who races the planes tonight? I am in, and so is my sister!";
    messages[i].MsgParam.WelfareId = "TeamGiftLevel1";
  }
  // The kind of row depends on the message, so unlike the ranks this list mixes several widgets.
  rows.Show(
      static_cast<int>(messages.size()), [&](int i) { return RowKind{RowOf(messages[static_cast<size_t>(i)])}; },
      [&](int i, Object& row) { row.Get<IMainTeamMsgNode>()->SetData(messages[static_cast<size_t>(i)]); });
  PlaySeconds(0.2);
  Scroll("a full board of a team: it stands", "none", view, 0, 500);
  Scroll("  it moves, half a row a frame", "0.13 ms", view, 40, 0);
  TellWidgets(view);
  Scroll("  the same way again", "", view, 40, 0);
  // Compared with the count before, it tells whether the second pass made more.
  TellWidgets(view);
}

}  // namespace speed
