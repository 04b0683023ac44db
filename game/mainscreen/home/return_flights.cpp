/*
 * Lets what the entries earned fly into them as icons. Play asks the entries in flight order and
 * starts a task for each at once; the stagger comes from start times inside the sequences, not
 * from waiting between tasks. A shared count of running tasks tells Play when the last has ended.
 * Icons and labels are taken from pools when a sequence is built and given back by its callbacks,
 * and their positions are in the coordinates of sky_.
 */
#include "game/mainscreen/home/return_flights.h"

#include <algorithm>
#include <set>

#include "engine/data/complain.h"
#include "engine/data/random.h"
#include "game/core/res_mgr.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_view_root.h"
#include "game/core/view_flow.h"

using engine::Ease;
using engine::ScaleTo;

namespace {

constexpr int kMostIcons = 10;
// kLanding is when an icon's jump ends, counted from its own start: the jump begins at 0.481 and
// takes 0.3. Change the moves in AddItem and this has to follow.
constexpr double kBetweenFlights = 0.3, kBetweenIcons = 0.15, kLanding = 0.781;

// Counts a flight from its start to its end, however it ends.
class InTheAir {
 public:
  explicit InTheAir(std::shared_ptr<int> count) : count_(std::move(count)) { ++*count_; }
  ~InTheAir() { --*count_; }
  // A copy would count down a second time without having counted up, and Play would stop waiting
  // too early.
  InTheAir(const InTheAir&) = delete;
  InTheAir& operator=(const InTheAir&) = delete;

 private:
  std::shared_ptr<int> count_;
};

void Play(Orvane_AudioName sound) { SoundMgr::GetInstance().PlaySound(sound, 0.01f, 1); }

}  // namespace

void ReturnFlights::Init(engine::Rect& sky) {
  sky_ = &sky;
  icons_.Init(m_UI_MAIN_SHOW_ENTRY_COLLECT, &sky.GetObject());
  labels_.Init(m_UI_MAIN_SHOW_ENTRY_COLLECT_CNT, &sky.GetObject());
}

engine::Task ReturnFlights::Play(HomeEntries& entries) {
  InputLock lock;
  auto in_the_air = std::make_shared<int>(0);
  int order = 0;
  for (HomeEntries::Place* place : entries.InFlightOrder()) {
    ReturnFlight flight;
    engine::Guard("an entry of home", [&] { flight = place->entry->Earned(); });
    int own = order;
    // Only flights with icons take a turn. Counts of 3, 0 and 2 give the orders 0, 1 and 1, so the
    // third starts at 0.3 seconds and the empty one leaves no gap.
    if (flight.count > 0) ++order;
    // The loop below relies on each task having begun, and so counted itself, before the count is
    // first read.
    RunTask(PlayOne(place, std::move(flight), own, entries.Scale(), in_the_air));
  }
  while (*in_the_air > 0) co_await engine::NextFrame{};
  co_await CommonUtil::GetWait(500);
}

engine::Task ReturnFlights::PlayOne(HomeEntries::Place* place, ReturnFlight flight, int order, float fit,
                                    std::shared_ptr<int> in_the_air) {
  // Held to the end of the task, so Play also waits for what flight.after does.
  InTheAir counted(in_the_air);
  double start = kBetweenFlights * order;
  float scale = flight.scale * fit;
  if (flight.count > kMostIcons) {
    co_await FlyBundle(*place, flight, start, scale);
  } else if (flight.count > 0) {
    co_await FlyItems(*place, flight, start, scale);
  }
  if (flight.after) co_await flight.after();
}

ReturnFlights::Way ReturnFlights::WayOf(const HomeEntries::Place& place, const ReturnFlight& flight) const {
  engine::Rect* drop = place.entry->Drop();
  // The entry and the sky need not share a parent, so the point goes through pixels. flight.from
  // is added to it: by default icons start 150 to the right of where they land.
  glm::vec2 to = engine::canvases::ToLocal(*sky_, engine::canvases::ToPixel(drop ? *drop : *place.object->GetRect()));
  return {to + flight.from, to};
}

// They appear in a loose heap, squash, and jump into the entry one after another.
engine::Sequence ReturnFlights::FlyItems(HomeEntries::Place& place, const ReturnFlight& flight, double start,
                                         float scale) {
  engine::Random& dice = engine::LooksRandom();
  Way way = WayOf(place, flight);
  engine::Sequence all;
  std::set<std::pair<int, int>> taken;
  float edge = way.from.x;
  for (int i = 0; i < flight.count; ++i) {
    std::pair<int, int> cell(0, 0);
    if (i > 0) cell.first = dice.Int(-5, 5), cell.second = dice.Int(-5, 5);
    // Cells are 10 wide and the icon sits in the middle: cell (3, -2) lies 35 right and 15 below
    // way.from. A cell drawn twice gets a random shift, so that two icons do not cover each other
    // exactly.
    glm::vec2 from = way.from + (glm::vec2(cell.first, cell.second) + 0.5f) * 10.0f;
    if (!taken.insert(cell).second) from += glm::vec2(dice.Float(-10, 10), dice.Float(-10, 10));
    AddItem(all, place, flight, from, way, start + kBetweenIcons * i, scale);
    edge = flight.from.x > 0 ? std::max(edge, from.x) : std::min(edge, from.x);
  }
  // When the last icon lands. With 4 icons and a start of 0.3 this is 0.3 + 0.45 + 0.781 = 1.531,
  // and the label appears at about 0.54.
  double last = start + kBetweenIcons * (flight.count - 1) + kLanding;
  if (flight.count > 1) AddLabel(all, flight.count, {edge, way.from.y}, 0.35 * last);
  return all;
}

void ReturnFlights::AddItem(engine::Sequence& all, HomeEntries::Place& place, const ReturnFlight& flight,
                            glm::vec2 from, Way way, double start, float scale) {
  Orvane_UIMainShowEntryCollectWidget* icon = &icons_.Take();
  engine::Object* object = &icon->GetObject();
  engine::Rect* rect = icon->GetRect();
  object->SetSiblingIndex(0);  // the first lies on top
  icon->Show(Orvane_ResMgr::GetInstance().GetSprite(flight.icon), 0, scale);
  // The icon is taken and placed now but may start much later; until then it must not be seen.
  icon->SetAlpha(0);
  rect->SetAnchoredPosition(from);
  object->SetLocalScale(1);

  struct Squash {
    double at;
    glm::vec2 scale;
    double seconds;
    Ease ease;
  };
  // Each step ends before or just as the next begins, since all drive the same scale: 0.05 + 0.066
  // = 0.116, where the second starts. The last one runs on into the jump.
  static constexpr Squash kSquashes[] = {
      {0.05, {1.08f, 0.938f}, 0.066, Ease::kOutCubic},  {0.116, {0.95f, 1.03f}, 0.1, Ease::kInOutCubic},
      {0.216, {1, 1}, 0.066, Ease::kOutCubic},          {0.382, {1.1f, 0.928f}, 0.066, Ease::kOutCubic},
      {0.448, {0.916f, 1.122f}, 0.066, Ease::kInCubic}, {0.514, {1, 1}, 0.066, Ease::kOutSine},
  };
  all.InsertCallback(start, [] { ::Play(o_SOUND_ENTRY_COLLECT_SHOW); });
  all.Insert(start, engine::Fade(&icon->show_img().image(), 1, 0.15).SetEase(Ease::kInSine));
  for (const Squash& squash : kSquashes) {
    all.Insert(start + squash.at, ScaleTo(object, {squash.scale, 1}, squash.seconds).SetEase(squash.ease));
  }
  all.Insert(start + 0.481, engine::MoveX(rect, way.to.x, 0.3).SetEase(Ease::kLinear));
  all.Insert(start + 0.481, engine::MoveY(rect, way.from.y + 50, 0.15).SetEase(Ease::kOutCubic));
  all.Insert(start + 0.631, engine::MoveY(rect, way.to.y, 0.15).SetEase(Ease::kInCubic));
  // Holds a reference to place, so the list of places must not be rebuilt while icons are in the
  // air.
  all.InsertCallback(start + kLanding, [this, icon, &place] {
    HomeEntries::Pulse(place);
    icons_.GiveBack(*icon);
    ::Play(o_SOUND_ENTRY_COLLECT_ARRIVE);
  });
}

void ReturnFlights::AddLabel(engine::Sequence& all, int count, glm::vec2 at, double start) {
  Orvane_UIMainShowEntryCollectCnt* label = &labels_.Take();
  engine::Object* object = &label->GetObject();
  label->SetCount(count);
  label->SetAlpha(0);
  label->GetRect()->SetAnchoredPosition(at);
  object->SetLocalScale(0);
  engine::Text* text = &label->cnt_tmpu().text();
  all.Insert(start, engine::Fade(text, 1, 0.2).SetEase(Ease::kOutCubic));
  all.Insert(start, ScaleTo(object, 1.18f, 0.2).SetEase(Ease::kOutSine));
  all.Insert(start + 0.2, ScaleTo(object, 1, 0.15).SetEase(Ease::kInSine));
  all.Insert(start + 0.55, engine::MoveY(label->GetRect(), at.y + 50, 0.45).SetEase(Ease::kInQuart));
  all.Insert(start + 0.65, engine::Fade(text, 0, 0.35).SetEase(Ease::kInQuart));
  // Both the rise and the fade end at 1 second (0.55 + 0.45 and 0.65 + 0.35), so the label is out
  // of sight when it goes back to the pool.
  all.InsertCallback(start + 1, [this, label] { labels_.GiveBack(*label); });
}

// One icon with the number stands for all.
engine::Sequence ReturnFlights::FlyBundle(HomeEntries::Place& place, const ReturnFlight& flight, double start,
                                          float scale) {
  Way way = WayOf(place, flight);
  Orvane_UIMainShowEntryCollectWidget* icon = &icons_.Take();
  engine::Rect* rect = icon->GetRect();
  icon->Show(Orvane_ResMgr::GetInstance().GetSprite(flight.icon), flight.count, scale);
  icon->SetAlpha(1);
  rect->SetAnchoredPosition(way.from);
  icon->GetObject().SetLocalScale(0);
  engine::Sequence all;
  all.Insert(start, ScaleTo(&icon->GetObject(), scale, 0.5).SetEase(Ease::kOutBack));
  all.Insert(start + 0.8, engine::MoveX(rect, way.to.x, 0.3).SetEase(Ease::kLinear));
  all.Insert(start + 0.8, engine::MoveY(rect, way.from.y + 50, 0.15).SetEase(Ease::kOutCubic));
  all.Insert(start + 0.95, engine::MoveY(rect, way.to.y, 0.15).SetEase(Ease::kInCubic));
  // The last move ends 1.1 seconds after start, so completion is the landing.
  all.OnComplete([this, icon, &place] {
    icons_.GiveBack(*icon);
    HomeEntries::Pulse(place);
  });
  return all;
}
