/*
 * Turns the pointer events of one object into callbacks and, with PassThrough set, hands presses,
 * releases and clicks on to another listener under the finger. PointerDown notes time and place
 * and asks for updates; Update repeats the long press from these until PointerUp sets PressTime to
 * -1 and stops the updates.
 */
#include "game/core/z_event_listener.h"

#include <glm/geometric.hpp>

#include "engine/data/clock.h"
#include "engine/ui/graphic.h"
#include "game/core/log.h"

namespace {

// A callback may replace itself, or destroy its listener.
template <class F, class... A>
void Call(const F& callback, const A&... a) {
  // The copy keeps the function alive while it runs; an empty callback is skipped.
  if (auto copy = callback) copy(a...);
}

}  // namespace

// Finds or adds the listener, so repeated calls share one; each call sets PassThrough anew.
Orvane_ZEventListener* Orvane_ZEventListener::Get(engine::Object* object, bool passThrough) {
  if (!object) return nullptr;
  auto& listener = object->GetOrAdd<Orvane_ZEventListener>();
  listener.PassThrough = passThrough;
  return &listener;
}

void Orvane_ZEventListener::CopyTo(Orvane_ZEventListener* other) const {
  if (!other) return;
  other->OnClick = OnClick;
  other->OnStartDrag = OnStartDrag;
  other->OnDraging = OnDraging;
  other->OnStopDrag = OnStopDrag;
  other->OnPointerIn = OnPointerIn;
  other->OnPointerOut = OnPointerOut;
  other->OnMouseDown = OnMouseDown;
  other->OnMouseUp = OnMouseUp;
  other->PressTime = PressTime;
  other->LastLongPressTime = LastLongPressTime;
  other->PressPosition = PressPosition;
  other->PassThrough = PassThrough;
  other->WantUpdates(PressTime >= 0);  // a held press is held there, too
}

void Orvane_ZEventListener::PointerDown(const engine::PointerEvent& event) {
  // Turns null if the callback destroys this listener; no member may be touched after that.
  engine::Ref<Orvane_ZEventListener> self = this;
  Call(OnMouseDown);
  if (!self) return;
  PressTime = engine::TheClock().Now();
  PressPosition = event.position;
  WantUpdates(true);
  if (PassThrough) PassOn(event, &PointerTarget::PointerDown);
}

void Orvane_ZEventListener::PointerUp(const engine::PointerEvent& event) {
  engine::Ref<Orvane_ZEventListener> self = this;
  Call(OnMouseUp);
  if (!self) return;
  PressTime = -1;
  WantUpdates(false);
  if (PassThrough) PassOn(event, &PointerTarget::PointerUp);
}

void Orvane_ZEventListener::PointerClick(const engine::PointerEvent& event) {
  engine::Ref<Orvane_ZEventListener> self = this;
  // Only a listener with all three drag callbacks tells a drag from a click. From (0, 0) to (6, 8)
  // is exactly 10 and still clicks.
  bool dragged = OnStartDrag && OnDraging && OnStopDrag && glm::distance(event.position, PressPosition) > 10;
  if (!dragged) Call(OnClick);
  if (self && PassThrough) PassOn(event, &PointerTarget::PointerClick);
}

void Orvane_ZEventListener::PointerEnter(const engine::PointerEvent& event) { Call(OnPointerIn, event); }
void Orvane_ZEventListener::PointerExit(const engine::PointerEvent& event) { Call(OnPointerOut, event); }

void Orvane_ZEventListener::BeginDrag(const engine::PointerEvent& event) {
  PressPosition = event.position;
  Call(OnStartDrag, event);
}
void Orvane_ZEventListener::Drag(const engine::PointerEvent& event) { Call(OnDraging, event); }
void Orvane_ZEventListener::EndDrag(const engine::PointerEvent& event) { Call(OnStopDrag, event); }

void Orvane_ZEventListener::Update() {
  double now = engine::TheClock().Now();
  // The first call comes after one second of holding, the next ones more than 0.1 seconds apart.
  if (!OnLongPress || PressTime < 0 || now - PressTime < 1 || now - LastLongPressTime <= 0.1) return;
  LastLongPressTime = now;
  Call(OnLongPress);
}

void Orvane_ZEventListener::PassOn(const engine::PointerEvent& event,
                                   void (engine::PointerTarget::*notify)(const engine::PointerEvent&)) {
  GameLog::LogFormat("pass event {0}=============", GetObject().Name());
  int index = -1;
  for (engine::Object* object : engine::pointer::AllUnder(event.position)) {
    ++index;
    // Skips the object that was hit and those that draw nothing; the first other listener gets the
    // event, and the search ends.
    if (event.hit == object || !object->Get<engine::Graphic>()) continue;
    GameLog::LogFormat("cast {0} {1}", index, object->Name());
    auto* listener = object->Get<Orvane_ZEventListener>();
    if (!listener || listener == this) continue;
    GameLog::LogFormat("Excute Pass Event {0}", object->Name());
    (listener->*notify)(event);
    return;
  }
}
