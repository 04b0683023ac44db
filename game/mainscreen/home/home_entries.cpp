/*
 * Keeps the entries in the columns of home: it passes taps and events to them, shows or hides them
 * and shrinks them to the height at hand. Columns are added before Setup, which wires the places
 * that exist by then and stores changed_, needed by the later steps. Open starts listening to
 * events and Close ends it. Show decides whether an entry is visible, and changed_ tells the owner
 * when the columns may need a new layout.
 */
#include "game/mainscreen/home/home_entries.h"

#include <algorithm>
#include <cmath>

#include "engine/data/complain.h"
#include "game/core/event_system.h"
#include "game/core/ui_mgr.h"
#include "game/core/view_flow.h"

using engine::Object;

namespace {

constexpr float kEntryHeight = 150, kEntryScale = 0.9f;
constexpr float kPressed = 0.93f;
constexpr double kPressSeconds = 0.05;

template <class Call>
void Tell(HomeEntries::Place& place, const Call& call) {
  engine::Guard("an entry of home", [&] { call(*place.entry); });
}

}  // namespace

void HomeEntries::AddColumn(Object& column) {
  size_t first = places_.size();
  for (Object* child : column.Children()) Add(*child);
  // A column remembers its entries as a range of indices, with the end excluded, since places_
  // holds those of both columns in one row.
  columns_.push_back({column.Get<engine::LayoutGroup>(), first, places_.size()});
  spacing_ = columns_.front().group->Spacing().y;
}

void HomeEntries::Add(Object& object) {
  Object* picture = object.Find("bg");
  const std::string& flight = object.Data("Flight");
  places_.push_back({object.Get<HomeEntry>(),
                     &object,
                     picture ? picture : object.Children().front(),
                     flight.empty() ? 0 : std::stoi(flight),
                     {}});
}

void HomeEntries::Setup(std::function<void()> changed) {
  changed_ = std::move(changed);
  for (Place& place : places_) {
    Orvane_ZEventListener& listener = *Orvane_ZEventListener::Get(place.object);
    // The handlers hold a reference to the place, so it must not move in memory after Setup.
    listener.OnMouseDown = [&place] { engine::ScaleTo(place.picture, kPressed, kPressSeconds); };
    listener.OnMouseUp = [&place] { engine::ScaleTo(place.picture, 1, kPressSeconds); };
    OnTap(place.object, [&place] { place.entry->Click(); });
  }
}

void HomeEntries::Open() {
  open_ = true;
  for (Place& place : places_) {
    Tell(place, [](HomeEntry& entry) { entry.Opened(); });
    Listen(place);
  }
}

void HomeEntries::Close() {
  open_ = false;
  // Events were registered under this object, so one call drops those of every entry.
  ZEventSystem::UnregisterAll(this);
}

void HomeEntries::Listen(Place& place) {
  for (ZEventType event : place.entry->Events()) {
    ZEventSystem::Register(event, this, [this, &place](const Args&) {
      Tell(place, [](HomeEntry& entry) { entry.Refresh(), entry.Tick(); });
      Show(place);
      // Told even when visibility stays the same, because the entry's content may have changed.
      changed_();
    });
  }
}

void HomeEntries::Refresh() {
  if (!open_) return;
  for (Place& place : places_) {
    Tell(place, [](HomeEntry& entry) { entry.Refresh(), entry.Tick(); });
    Show(place);
  }
  changed_();
}

void HomeEntries::Tick() {
  bool changed = false;
  for (Place& place : places_) {
    // Hidden entries get no tick, but Show still asks for their view, so that they can appear.
    if (place.object->ActiveSelf()) Tell(place, [](HomeEntry& entry) { entry.Tick(); });
    changed |= Show(place);
  }
  if (changed) changed_();
}

// True when it came or went. Whatever opens nothing does not show.
bool HomeEntries::Show(Place& place) {
  UIViewId view = dz_None;
  Tell(place, [&](HomeEntry& entry) { view = entry.View(); });
  bool shown = UIMgr::GetInstance().GetCtrl(view) != nullptr;
  if (shown == place.object->ActiveSelf()) return false;
  place.object->SetActive(shown);
  return true;
}

// Both columns shrink alike, by the longer one.
void HomeEntries::Fit(float height) {
  long longest = 0;
  for (const Column& column : columns_) {
    auto begin = places_.begin();
    longest = std::max(longest, std::count_if(begin + column.first, begin + column.end,
                                              [](const Place& place) { return place.object->ActiveSelf(); }));
  }
  float count = static_cast<float>(longest);
  // Five entries with spacing 20 need 5 * 135 + 4 * 20 = 755. A height of 604 gives a fit of 0.8,
  // thus a scale of 0.72 and a spacing of 16. Entries are never enlarged, and with none visible
  // the fit is 1.
  float needed = kEntryHeight * kEntryScale * count + spacing_ * std::max(count - 1, 0.0f);
  float fit = needed > 0 ? std::clamp(height / needed, 0.0f, 1.0f) : 1;
  for (const Column& column : columns_) column.group->GetRect()->SetHeight(height);
  // The height is already set by now; a tiny difference in fit is not worth a new layout.
  if (std::abs(fit - fit_) < 0.001f) return;
  fit_ = fit;
  for (const Column& column : columns_) {
    // Reckoned from the original spacing, so repeated fits do not add up.
    column.group->SetSpacing({0, spacing_ * fit});
    for (size_t i = column.first; i < column.end; ++i) places_[i].object->SetLocalScale(kEntryScale * fit);
  }
}

std::vector<HomeEntries::Place*> HomeEntries::InFlightOrder() {
  std::vector<Place*> order;
  for (Place& place : places_) {
    if (place.flight > 0) order.push_back(&place);
  }
  // Entries with equal numbers come in no fixed order.
  std::sort(order.begin(), order.end(), [](const Place* a, const Place* b) { return a->flight < b->flight; });
  return order;
}

// Goes by the order in which the columns were added, and gives null when no entry has a hint.
const HomeEntries::Place* HomeEntries::FirstWithHint() const {
  for (const Place& place : places_) {
    if (!place.entry->Hint().key.empty()) return &place;
  }
  return nullptr;
}

void HomeEntries::Pulse(Place& place) {
  // Finishes a pulse still under way, so that two do not scale the same picture at once.
  place.pulse.Complete();
  place.pulse = Punch(place.picture);
}

engine::Tween HomeEntries::Punch(Object* picture) {
  engine::Sequence punch;
  punch.Append(engine::ScaleTo(picture, kPressed, kPressSeconds).SetEase(engine::Ease::kLinear));
  punch.Append(engine::ScaleTo(picture, 1, kPressSeconds).SetEase(engine::Ease::kLinear));
  return punch;
}
