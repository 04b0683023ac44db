// Events of a test's own, behind the entries of home: what one line in each list brings. And all entries at once, in
// the three shapes of screens, in German and Japanese. The pictures lie where it runs, as entries-*.png.
#include <cmath>
#include <cstdio>
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/audio/audio.h"
#include "engine/data/clock.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "game/core/event_system.h"
#include "game/core/offer.h"
#include "game/core/prefs_store.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"
#include "game/mainscreen/home/entry_widgets.h"
#include "game/mainscreen/home/home_entry.h"
#include "game/mainscreen/home/pops.h"
#include "game/mainscreen/main_view.h"
#include "game/start/game_state.h"
#include "game/widgets/bubbles.h"
#include "tests/bench/speed/game.h"

using engine::Object;
using speed::PlayFrame;

namespace {

const std::string kFolder = std::filesystem::current_path();  // the game goes home
int failures = 0;
// Prints and counts a failure but lets the test go on; main looks at the count at the end.
void Expect(bool holds, const std::string& what) {
  if (!holds) std::printf("does not hold: %s\n", what.c_str()), ++failures;
}
// Times come in whole frames, so a moment counts as met within 0.035 s on either side.
bool Near(double a, double b) { return std::abs(a - b) < 0.035; }

// While this is false the entries answer dz_None as their view and the pop-up rows add nothing.
// PlayEvent turns it on, and it stays on through the parts in between until ShowAll ends the
// events under a finger.
bool open = false;  // all events of this test

// What each entry brings home, once.
int earned[3] = {0, 0, 0};

// The number picks a slot in earned; -1 stands for an entry that only has to be there and brings
// nothing.
template <int number>
class TestEntry final : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override { return open ? dz_Language : dz_None; }
  void Refresh() override {}
  // ShowAll sends this event after closing everything, and expects the entry to be hidden without
  // a frame in between.
  std::vector<ZEventType> Events() const override { return {bw_OnRefreshSign}; }
  ReturnFlight Earned() override {
    // For -1 this branch is discarded at compile time, so earned[-1] never comes into being.
    if constexpr (number >= 0) return {std::exchange(earned[number], 0), q_UI_COMMON_ICON_CUP, 1, {150, 0}, {}};
    return {};
  }
  EntryHint Hint() const override { return number == 0 && open ? EntryHint{"SkyRaceEntryHint", 3} : EntryHint(); }
};

// Its mistakes cost only itself.
class BrokenEntry final : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override { return open ? dz_Language : dz_None; }
  void Refresh() override { throw std::runtime_error("a test's entry"); }
  ReturnFlight Earned() override { throw std::runtime_error("a test's entry"); }
};

constexpr const char* kEntries[] = {"SignEntry",
                                    "SpaceMissionEntry",
                                    "TeamTreasureEntry",
                                    "VideoCoinEntry",
                                    "WheelEntry",
                                    "LavaEntry",
                                    "WinStreakEntry",
                                    "SlotEntry",
                                    "LevelChestEntry",
                                    "SeasonEntry",
                                    "NoAdsEntry",
                                    "LevelGiftEntry",
                                    "EndlessTreasureEntry",
                                    "WeekendGiftEntry",
                                    "ChooseGiftEntry",
                                    "TeamGiftEntry",
                                    "DoubleCollectGiftEntry"};

double Now() { return engine::TheClock().Now(); }
int Locks() { return Orvane_UIViewRoot::Instance()->InputLockCount(); }

// When each of these sounds began, seen from a moment.
std::vector<double> TimesOf(const char* sound, double from) {
  std::vector<double> times;
  for (const auto& played : engine::audio::Log()) {
    if (played.name == sound && played.time >= from) times.push_back(played.time - from);
  }
  return times;
}

// Switching the state goes through frames, so the old main view may still be open here. The first
// loop waits until it has closed; without it the second would end at once on the old view.
void EnterHome() {
  GameStateMgr::SwitchState(gv_Main);
  while (UIMgr::GetInstance().IsUIOpen(dz_Main)) PlayFrame();
  while (!UIMgr::GetInstance().IsUIOpen(dz_Main)) PlayFrame();
}

void Photograph(const std::string& name) {
  // One more frame passes with each picture, which the timings around it have to bear.
  PlayFrame(true);
  Expect(engine::device::SavePicture(kFolder + "/entries-" + name + ".png"), "the picture can be written");
}

// --- One event, all the way ------------------------------------------------------------------------------------------

bool pop_seen = false, goes_on = false;

// A flow that goes on after its pop-up has closed: nobody comes between.
engine::Task CloseAndGoOn() {
  // The hold lives in the coroutine's frame, so it lasts over both waits and ends when the flow
  // returns. By then dz_Pause has been opened, so the queue finds no gap in which to bring the
  // next pop-up.
  QueueHold hold;
  UIMgr::GetInstance().CloseView(dz_Quit);
  co_await CommonUtil::WaitViewClosed(dz_Quit);
  co_await CommonUtil::GetWait(200);
  Expect(!UIMgr::GetInstance().IsUIOpen(dz_Language), "the next pop-up waits for who goes on");
  UIMgr::GetInstance().OpenView(dz_Pause);
  goes_on = true;
}

void AddFirst(Pops& pops) {
  // dz_Pause is named here as the view that may follow dz_Quit: after the flow has opened it,
  // dz_Language has to wait until it is closed as well.
  if (open && !pop_seen) pops.push_back(Pop(dz_Quit, {dz_Pause}, {}, [] { pop_seen = true; }));
}
// Unlike the first row it remembers nothing, so it offers its pop-up on each visit home while the
// events are open. CoverMain has to clear up after that.
void AddSecond(Pops& pops) {
  if (open) pops.push_back(Pop(dz_Language));
}
// It stands in the very first row, so the rows behind it only get their turn if its exception is
// caught for this row alone.
void AddBroken(Pops&) { throw std::runtime_error("a test's pop-up"); }
// Its row carries dz_None. Being called at all is the failure.
void AddUnoffered(Pops&) { Expect(false, "a row whose view nobody offers is left out"); }

void PlayEvent() {
  speed::ReachMainScreen();
  while (Locks() > 0) PlayFrame();
  speed::PlaySeconds(1);
  Expect(UIMgr::GetInstance().OnlyViewsOpen({dz_Main, dz_ShowFly}), "a closed event shows nothing");

  open = true;
  // Set before home is entered, because the entries are asked while it opens. The three amounts
  // try a single piece, a few, and twelve that are to fly as one with a number on it.
  earned[0] = 1, earned[1] = 3, earned[2] = 12;
  EnterHome();
  double start = Now();
  auto& views = UIMgr::GetInstance();
  std::string bundle;
  // Runs frame by frame until dz_Quit opens and gives up after 10 s, so a queue that is stuck
  // fails instead of hanging the test.
  for (double end = 0; end == 0;) {
    PlayFrame();
    // Late enough that the single pieces have landed, the last at about 1.88 s, while the bundle
    // is still under way. Its text is the only one that is not empty, and the search repeats in
    // each frame until it is found.
    if (Now() - start > 1.9 && bundle.empty()) {
      Object& sky = *views.GetView(dz_Main)->GetObject().Find("main_rect/middle_rect/UI_MAIN_HOME_RECT/show_rect");
      for (Object* icon : sky.Children()) {
        Object* text = icon->ActiveSelf() ? icon->Find("count_txt") : nullptr;
        if (text && !text->Get<engine::Text>()->GetText().empty()) bundle = text->Get<engine::Text>()->GetText();
      }
      Photograph("flight");
    }
    if (views.IsUIOpen(dz_Quit)) end = Now() - start;
    // 0.5 s before the first start, 1.7 s of flights and 0.5 s of rest make 2.7 s after entering.
    if (end > 0) Expect(Near(end, 0.5 + 1.7 + 0.5), "input is free and the pop-up opens half a second after the last");
    if (Now() - start > 10) return Expect(false, "the pop-up opens");
  }
  Expect(bundle == "+12", "twelve fly as one");
  std::vector<double> shown = TimesOf("SOUND_ENTRY_COLLECT_SHOW", start),
                      landed = TimesOf("SOUND_ENTRY_COLLECT_ARRIVE", start);
  Expect(shown.size() == 4 && Near(shown[0], 0.5) && Near(shown[1], 0.8), "they start 0.3 s apart");
  // Measured from the same start as the flights: the first piece lands at 1.281 s and the last of
  // the four sounds comes 0.6 s later.
  Expect(landed.size() == 4 && Near(landed[0], 1.281) && Near(landed[3], 1.881), "they land one by one");

  speed::PlaySeconds(0.5);
  // The flow closes dz_Quit itself and needs frames to get on, which the next second gives it.
  RunTask(CloseAndGoOn());
  speed::PlaySeconds(1);
  Expect(goes_on && views.IsUIOpen(dz_Pause) && !views.IsUIOpen(dz_Language), "the queue waits for the view after it");
  views.CloseView(dz_Pause);
  speed::PlaySeconds(1);
  Expect(views.IsUIOpen(dz_Language), "then comes the next");
  Photograph("popup");
  views.CloseView(dz_Language);
  speed::PlaySeconds(0.5);
  // The hint comes from the entry numbered 0 and appears only after both pop-ups and the view in
  // between have closed.
  Expect(views.IsUIOpen(dz_ShowEntryBubble), "at last the entry says what it has to say");
  speed::PlaySeconds(0.5);
  Photograph("hint");
  views.CloseView(dz_ShowEntryBubble);
  Expect(pop_seen && Locks() == 0, "nothing is locked");
}

// --- Coins, and a view over everything -------------------------------------------------------------------------------

// Coins that were granted fly to the bar of the page in view; who waits for them never waits for ever.
void FlyCoins() {
  auto* view = UIMgr::GetInstance().GetView<Orvane_UIMainView>(dz_Main);
  // The callback holds a reference to this local, so the function must not return while coins are
  // in the air. That is why each flight is waited for or ends at once.
  int landed = 0;
  std::function<void()> done = [&landed] { ++landed; };
  auto fly = [&](int count) {
    ZEventSystem::Dispatch(bw_OnMainShopCoin, {view->GetCanvas().SortingLayer(), 200, glm::vec3(360, 600, 0), count,
                                               false, Value::Of(done)});
  };
  // Looked at twice: after one second, when nothing may have arrived, and 1.2 s later, when the
  // callback must have come exactly once.
  fly(100);
  speed::PlaySeconds(1);
  Photograph("coins");
  Expect(landed == 0, "they are on their way");
  speed::PlaySeconds(1.2);
  Expect(landed == 1, "they have landed");
  // No frame is played between the event and the check, so the callback has to come from within
  // Dispatch. The same holds for the settings page below.
  fly(0);
  Expect(landed == 2, "no coins: at once");
  view->GoToPage(Orvane_UIMainView::kSettings, true);
  fly(100);
  Expect(landed == 3, "a page without a bar: at once");
  // What follows looks for things on the home page, so it has to be in view again.
  view->GoToPage(Orvane_UIMainView::kHome, true);
}

// It stands still as a picture, comes alive when the screen changes, and hints rise over what covers it.
void CoverMain() {
  Object& view = UIMgr::GetInstance().GetView(dz_Main)->GetObject();
  // The live pages and the still picture that stands in for them; the checks below ask which of
  // the two can be seen.
  Object &pages = *view.Find("main_rect"), &picture = *view.Find("capture_raw");
  auto shown = [](const Object& object) { return engine::canvases::SightOf(object).shown; };
  Orvane_PopParam hint;
  hint.Message = "NoInternetPop";
  hint.IsLangKey = true;
  // The first value says whether the main screen is shown, the second whether a picture of it
  // stays behind what covers it. With {false, false} neither the picture nor the pages may be
  // seen.
  ZEventSystem::Dispatch(bw_OnShowMain, {false, true});
  ZEventSystem::Dispatch(bw_OnMainPop, {Value::Of(hint)});
  speed::PlaySeconds(0.3);
  Photograph("covered");
  Expect(shown(picture) && !shown(pages), "the main screen stands still");
  Expect(Orvane_UIViewRoot::Instance()->CommonPop()->GetObject().Find("ui_pop_node_rect")->ActiveSelf(),
         "the hint rises over everything");
  // The picture was taken for 720x1280 and would not fit, so the live pages have to return
  // although the cover is still there.
  engine::device::Resize({960, 1280});
  speed::PlaySeconds(0.1);
  Expect(!shown(picture) && shown(pages), "no old picture on a new screen");
  engine::device::Resize({720, 1280});
  ZEventSystem::Dispatch(bw_OnShowMain, {false, false});
  PlayFrame();
  Expect(!shown(picture) && !shown(pages), "nothing is drawn behind a view that lets nothing through");
  ZEventSystem::Dispatch(bw_OnShowMain, {true});
  speed::PlaySeconds(3);
  Expect(shown(pages), "and it is back");
  // Covered once more, and this time no event uncovers it: entering home anew has to do that by
  // itself.
  ZEventSystem::Dispatch(bw_OnShowMain, {false, true});
  EnterHome();
  speed::PlaySeconds(4);
  Expect(shown(pages), "also when the state ended behind a cover");
  // The events are still open, so the visit home may have brought their pop-ups and hint again.
  // They must not lie over the pictures that follow.
  UIMgr::GetInstance().CloseAllExcept({dz_Main, dz_ShowFly});
}

// What events may hang on their entries, and a finger that has turned the page halfway.
void ShowPieces() {
  Object& home = *UIMgr::GetInstance().GetView(dz_Main)->GetObject().Find("main_rect/middle_rect/UI_MAIN_HOME_RECT");
  Object& sky = *home.Find("show_rect");
  auto* ring = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_MAIN_CIRCLE_PRO)->Make<Orvane_UIMainCircleProWidget>(&sky);
  auto* star = Orvane_ResMgr::GetInstance().GetPrefab(m_UI_MAIN_FLY_STAR)->Make<Orvane_UIMainFlyStarWidget>(&sky);
  const engine::Image& fill = *ring->GetObject().Find("pro_img")->Get<engine::Image>();
  // More than full is allowed and counts as full: 1.2 gives a fill of 0.925, not 1, and turns on
  // the mark for a full ring.
  ring->SetProgress(1.2f);
  Expect(std::abs(fill.FillAmount() - 0.925f) < 0.001f && ring->GetObject().Find("pro_full_go")->ActiveSelf(), "full");
  ring->SetProgress(0);
  RunTask(ring->AnimateProgress(0.5f));
  star->SetCount(3);
  RunTask(star->Play({0, 200}, {60, 120}));
  // Half a second catches the ring and the star on their way; 0.8 s later the star must have
  // shrunk to nothing.
  speed::PlaySeconds(0.5);
  Photograph("ring-and-star");
  speed::PlaySeconds(0.8);
  Expect(star->GetObject().Find("pos_rect")->LocalScale().x == 0, "the star is gone");
  // Both hang in the home page itself and would otherwise show up in all later pictures.
  ring->GetObject().Destroy();
  star->GetObject().Destroy();

  using engine::input::TouchPhase;
  engine::input::PostTouch(0, TouchPhase::kBegan, {600, 700});
  PlayFrame();
  // Sixteen moves of 20 pixels, one a frame, carry the page 320 pixels to the left, a little less
  // than half of 720.
  for (float x = 580; x >= 280; x -= 20) {
    engine::input::PostTouch(0, TouchPhase::kMoved, {x, 700});
    PlayFrame();
  }
  Photograph("turning");
  // The finger goes back to where it began before it lifts, so the gesture ends with no distance
  // and the page must not change.
  engine::input::PostTouch(0, TouchPhase::kMoved, {600, 700});
  PlayFrame();
  engine::input::PostTouch(0, TouchPhase::kEnded, {600, 700});
  speed::PlaySeconds(0.6);
  Expect(engine::canvases::SightOf(home).shown && Locks() == 0, "who takes the page back stays");
}

// --- Bubbles ---------------------------------------------------------------------------------------------------------

void ShowBubbles() {
  UIMgr& views = UIMgr::GetInstance();
  auto& home = views.GetView(dz_Main)->GetObject();
  auto find = [&](const char* path) {
    return home.Find(std::string("main_rect/middle_rect/UI_MAIN_HOME_RECT/") + path)->GetRect();
  };
  ShowBubbleParam text;
  text.target = find("home_top_rect/UI_TOP_WIDGET/portrait_root_go");
  text.direction = ly_Down;
  text.textKey = "SkyRaceEntryHint";
  text.textArgs = {3};
  text.offset = {0, 50};
  Expect(views.OpenView(dz_ShowBubble, {Value::Of(text)}), "a bubble opens");
  speed::PlaySeconds(0.5);
  Photograph("bubble-text");
  engine::Rect& bubble = *views.GetView(dz_ShowBubble)->GetObject().Find("pos_rect/bubble_rect")->GetRect();
  // The target lies near the edge of the screen, so the bubble has to be pushed inwards. One pixel
  // is left for rounding.
  Expect(engine::canvases::PixelBox(bubble).x > -1, "it stays on the screen beside its edge");
  // The touch lands in the open, not on a button, and a press and a release with one frame each
  // must be enough.
  engine::input::PostTouch(0, engine::input::TouchPhase::kBegan, {360, 800});
  PlayFrame();
  engine::input::PostTouch(0, engine::input::TouchPhase::kEnded, {360, 800});
  PlayFrame();
  Expect(!views.IsUIOpen(dz_ShowBubble), "any touch closes it");

  ShowBubbleParam things;
  things.isProps = true;
  things.target = find("home_main_rect/home_play_rect/play_btn_go");
  things.props = {{fr_Coin, 100}, {fr_Prop1, 1}, {fr_Prop2, 2}, {fr_InfinityLife, 1800}, {fr_Prop3, 1}};
  things.offset = {0, 80};
  views.OpenView(dz_ShowBubble, {Value::Of(things)});
  speed::PlaySeconds(0.5);
  Photograph("bubble-things");
  // Whatever is active and no prop counts as a plus sign. Five things in one row would need four
  // signs; three mean that they broke into two rows, with none at the break.
  int signs = 0;
  for (Object* child : views.GetView(dz_ShowBubble)->GetObject().Find("pos_rect/bubble_content_rect")->Children()) {
    signs += child->ActiveSelf() && !child->Get<Orvane_UIPropQuadWidget>();
  }
  Expect(signs == 3, "plus signs stand between neighbours only");
  views.CloseView(dz_ShowBubble);

  // Static, so the action can reach it without a capture and without pointing into this function's
  // frame.
  static bool done = false;
  ShowFuncBubbleParam action;
  action.target = things.target;
  action.offset = {0, 70};
  action.actions = {{2, "ViewTeamBtn", [] { done = true; }}};
  views.OpenView(dz_ShowFuncBubble, {Value::Of(action)});
  speed::PlaySeconds(0.5);
  Photograph("bubble-button");
  auto* button = views.GetView(dz_ShowFuncBubble)->GetObject().GetAllBelow<Orvane_UIShowFuncBubbleNode>().front();
  // The click is called directly, not through a touch, so this checks what the button does and not
  // whether a finger can reach it.
  button->GetObject().Get<Orvane_ZEventListener>()->OnClick();
  PlayFrame();
  Expect(done && !views.IsUIOpen(dz_ShowFuncBubble), "its button closes it and acts");
}

// --- All of them -----------------------------------------------------------------------------------------------------

void ShowAll() {
  const std::pair<int, const char*> languages[] = {{4, "German"}, {8, "Japanese"}};
  for (auto [language, name] : languages) {
    // The language is read from the stored setting, so the views that are already open must be
    // refreshed to take it up.
    PrefsStore::SetInt(cv_Z4K9CurrentLanguage, language);
    UIMgr::GetInstance().RefreshAllViews();
    // Three shapes in two languages make six pictures. The last shape, 720x1600, stays set for the
    // checks below.
    for (glm::ivec2 size : {glm::ivec2(720, 1280), glm::ivec2(960, 1280), glm::ivec2(720, 1600)}) {
      engine::device::Resize(size);
      speed::PlaySeconds(0.5);
      Photograph(std::string(name) + "-" + std::to_string(size.x) + "x" + std::to_string(size.y));
    }
  }
  Object& home = *UIMgr::GetInstance().GetView(dz_Main)->GetObject().Find("main_rect/middle_rect/UI_MAIN_HOME_RECT");
  Object& column = *home.Find("home_main_rect/home_entry_rect/home_left_rect");
  glm::vec4 last = engine::canvases::PixelBox(*column.Children().back()->GetRect());
  glm::vec4 play = engine::canvases::PixelBox(*home.Find("home_main_rect/home_play_rect/play_btn_go")->GetRect());
  // In these boxes y grows upwards: y is the lower edge of the last entry and w the upper edge of
  // the button, so the column may touch the button but not cover it.
  Expect(last.y >= play.w, "eleven entries end above the level button");

  using engine::input::TouchPhase;
  glm::vec2 finger = engine::canvases::ToPixel(*column.Children().front()->GetRect());
  engine::input::PostTouch(0, TouchPhase::kBegan, finger);
  // Twenty moves of 10 pixels drag the page 200 to the right, with the finger still down on the
  // first entry.
  for (int i = 0; i < 20; ++i) {
    PlayFrame();
    engine::input::PostTouch(0, TouchPhase::kMoved, finger += glm::vec2(10, 0));
  }
  PlayFrame();
  // The event ends while the finger holds its entry. The entry disappears under it, and letting go
  // must still bring the page back to 0 and leave no lock.
  open = false;
  ZEventSystem::Dispatch(bw_OnRefreshSign);
  Expect(!column.Children().front()->ActiveSelf(), "an entry goes with its event");
  engine::input::PostTouch(0, TouchPhase::kEnded, finger);
  speed::PlaySeconds(0.7);
  Expect(home.GetRect()->AnchoredPosition().x == 0 && Locks() == 0, "the page that a finger moved with it comes back");
}

}  // namespace

int main() {
  speed::StartGame();
  // PlayEvent reads its times from this log, so it has to be kept before the first flight.
  engine::audio::KeepLog();
  engine::device::SetFine(true);
  // The entries are offered before PlayEvent first reaches the main screen, so that home finds
  // them there.
  for (const char* name : kEntries) OfferWidget<TestEntry<-1>>(name);
  OfferWidget<TestEntry<0>>("CupRaceEntry");
  OfferWidget<TestEntry<1>>("TeamBattleEntry");
  OfferWidget<TestEntry<2>>("PiggyBankEntry");
  OfferWidget<BrokenEntry>("SkyRaceEntry");
  auto& rows = AllPops();
  // At the front, so these rows come before those of the game, and in this order: the one that
  // throws, the first pop-up, the row without a view, the second pop-up.
  rows.insert(rows.begin(),
              {{dz_Quit, AddBroken}, {dz_Quit, AddFirst}, {dz_None, AddUnoffered}, {dz_Language, AddSecond}});
  // The order is fixed: the event has to be opened first, the parts in between use the home it
  // leaves behind, and ShowAll closes it.
  PlayEvent();
  FlyCoins();
  CoverMain();
  ShowPieces();
  ShowBubbles();
  ShowAll();
  // _Exit ends the process without flushing streams or running destructors, so the printed
  // failures would be lost without this line.
  std::fflush(stdout);
  if (failures) std::_Exit(1);
  speed::EndGame();
}
