/*
 * Turns the touches of a frame into calls on the targets below them. Dispatch keeps a record of a
 * finger from its start until it lifts; Hover, Press, Move and Lift work on that record and reach
 * the targets through Tell. A called target may change the tree or hand the press on with
 * PressAgain, so Hover, Press and Settle write the record before the calls that follow from it.
 * The last click outlives its finger, because the next press is judged by it.
 */
#include "engine/ui/pointer.h"

#include <algorithm>
#include <map>

#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/controls.h"
#include "engine/ui/marks.h"
#include "engine/ui/pointer_dispatch.h"

namespace engine {

PointerTarget::PointerTarget() : Component(marks::kTarget) {}

namespace pointer {
namespace {

constexpr float kDragStart = 10;  // units, and never fewer pixels
constexpr float kMeant = 36;      // a twentieth of a phone's width

struct Finger {
  glm::vec2 start{0}, position{0};
  Ref<Object> pressed, dragged;       // who got the press, and who gets the drag
  std::vector<Ref<Object>> may_drag;  // innermost first
  std::vector<Ref<Object>> entered;   // innermost first
  bool settled = false, may_click = false;
  // Lets Press see, after its PointerDown calls, whether PressAgain has pressed anew in the
  // meantime.
  int presses = 0;
};
// Entries of a map stay where they are when others come or go; Dispatch holds a reference to one
// across its calls.
std::map<int, Finger> fingers;

// Every live target on an object. By index: what is called may add and remove components, or end the object.
template <class F>
void Tell(const Ref<Object>& object, F call) {
  for (size_t i = 0; object && i < object->Components().size(); ++i) {
    Component* component = object->Components()[i].get();
    if (component->Mark() == marks::kTarget && component->ActiveAndEnabled()) {
      Guard("a touch", [&] { call(static_cast<PointerTarget&>(*component)); });
    }
  }
}

template <class F>
Object* Nearest(Object* from, F suits) {
  for (Object* o = from; o; o = o->Parent()) {
    for (const auto& component : o->Components()) {
      if (component->Mark() == marks::kTarget && component->ActiveAndEnabled() &&
          suits(static_cast<const PointerTarget&>(*component))) {
        return o;
      }
    }
  }
  return nullptr;
}
Object* TargetOf(Object* hit) {
  return Nearest(hit, [](const PointerTarget&) { return true; });
}

// The last click. A second tap on the same spot means the same thing: when something else has come there meanwhile,
// nobody has seen it yet. Who missed a button, and aims again, has seen it.
struct Click {
  Ref<Object> on;
  glm::vec2 position{0};
  double time = -1;
} last_click;

bool IsSecondTap(const Object* target, const PointerEvent& event) {
  constexpr double kSeconds = 0.5;
  constexpr float kFingertip = 50;  // units
  if (last_click.on == target || TheClock().Now() - last_click.time >= kSeconds) return false;
  if (glm::distance(event.position, last_click.position) >= kFingertip * canvases::PixelsPerUnit()) return false;
  // True when the object clicked last is gone, or is no longer the target at that place. Button A
  // closes its window and a tap 0.2 seconds later meets B behind it: that tap is dropped. While A
  // still stands there, a tap on B beside it counts.
  return !last_click.on || !(last_click.on == TargetOf(FirstUnder(last_click.position)));
}

void Hover(Finger& finger, const PointerEvent& event, Object* hit) {
  std::vector<Ref<Object>> now;
  for (Object* o = TargetOf(hit); o; o = TargetOf(o->Parent())) now.emplace_back(o);
  // The new list is stored before the calls, so a Hover from within one of them compares with the
  // present state.
  std::vector<Ref<Object>> before = std::exchange(finger.entered, now);
  auto among = [](const std::vector<Ref<Object>>& all, const Ref<Object>& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
  };
  for (const auto& object : before) {
    if (!among(now, object)) Tell(object, [&](PointerTarget& t) { t.PointerExit(event); });
  }
  for (const auto& object : now) {
    if (!among(before, object)) Tell(object, [&](PointerTarget& t) { t.PointerEnter(event); });
  }
}

void Press(Finger& finger, const PointerEvent& event) {
  finger.pressed = TargetOf(event.hit.Get());
  if (IsSecondTap(finger.pressed.Get(), event)) finger.pressed = nullptr;
  auto drags = [](const PointerTarget& t) { return t.HandlesDrags(); };
  std::vector<Ref<Object>> may_drag;
  for (Object* o = Nearest(event.hit.Get(), drags); o; o = Nearest(o->Parent(), drags)) may_drag.emplace_back(o);
  finger.may_drag = may_drag;
  finger.may_click = true;
  InputField* field = InputField::Writing();
  // A press beside the field ends the writing, also when it meets no target or was dropped as a
  // second tap.
  if (field && !(finger.pressed == &field->GetObject())) field->Blur();
  int press = ++finger.presses;
  // Goes by a copy: PressAgain, called from within, replaces finger.pressed, and the loop in Tell
  // would go on with the new object.
  Tell(Ref<Object>(finger.pressed), [&](PointerTarget& t) { t.PointerDown(event); });
  // The inner Press has already told its own targets about a possible drag; those gathered here
  // lie under the cover that went away.
  if (press != finger.presses) return;  // handed on
  for (const auto& object : may_drag) Tell(object, [&](PointerTarget& t) { t.MayDrag(event); });
}

// Needs a filled may_drag, which Move checks first. When no target moves that way, the innermost
// gets the drag.
Ref<Object> DraggedBy(const Finger& finger, glm::vec2 way) {
  for (const auto& object : finger.may_drag) {
    auto moves = [way](const PointerTarget& t) { return t.HandlesDrags() && t.MovesAlong(way); };
    if (object && Nearest(object.Get(), moves) == object.Get()) return object;
  }
  return finger.may_drag.front();
}

// A thumb moves in an arc, and rolls a little as it lands. So a list that goes up and down follows it at once, and what
// goes sideways waits; until the finger has gone far enough to mean it, it may still turn.
void Settle(Finger& finger, const PointerEvent& event) {
  const glm::vec2 way = event.position - event.start;
  const Ref<Object> object = DraggedBy(finger, way), list = DraggedBy(finger, {0, 1});
  // Settled when the finger went far enough, or when there is nothing to choose because up and
  // sideways belong to the same target.
  finger.settled = glm::length(way) >= kMeant * canvases::PixelsPerUnit() || list == DraggedBy(finger, {1, 0});
  // The press ends as soon as the drag points to another target, even if that one still has to
  // wait. So a swipe that stops halfway clicks nothing.
  if (!(finger.pressed == object)) {
    finger.may_click = false;
    Tell(std::exchange(finger.pressed, nullptr), [&](PointerTarget& t) { t.PointerUp(event); });
  }
  // Take a list inside of a sideways pager, at one pixel to the unit. After 12 sideways the pager
  // still waits, and at 36 it gets the drag. After 12 upwards the list begins at once; if the way
  // has turned sideways by 36, the list's drag ends and the pager's begins.
  if (object == finger.dragged || !(finger.settled || object == list)) return;
  Tell(std::exchange(finger.dragged, object), [&](PointerTarget& t) { t.EndDrag(event); });
  Tell(object, [&](PointerTarget& t) { t.BeginDrag(event); });
}

void Move(Finger& finger, const PointerEvent& event) {
  // Once somebody has the drag, it goes on even when the finger comes back close to its start.
  if (finger.may_drag.empty() || !(finger.dragged || IsSwipe(event))) return;
  if (!finger.settled) Settle(finger, event);
  Tell(finger.dragged, [&](PointerTarget& t) { t.Drag(event); });
}

void Lift(Finger& finger, const PointerEvent& event, bool cancelled) {
  Ref<Object> pressed = finger.pressed;
  // Decided before PointerUp is told, since that call may change what lies under the finger.
  bool click = pressed && finger.may_click && !cancelled && pressed == TargetOf(event.hit.Get());
  Tell(pressed, [&](PointerTarget& t) { t.PointerUp(event); });
  // Noted before the click is told: its handler may remove the object, and IsSecondTap has to know
  // of that.
  if (click) last_click = {pressed, event.position, TheClock().Now()};
  if (click) Tell(pressed, [&](PointerTarget& t) { t.PointerClick(event); });
  Tell(finger.dragged, [&](PointerTarget& t) { t.EndDrag(event); });
  Hover(finger, event, nullptr);
}

}  // namespace

std::vector<Object*> AllUnder(glm::vec2 pixel) {
  std::vector<Graphic*> found;
  CanvasPass::Under(pixel, false, found);
  std::vector<Object*> objects;
  for (Graphic* graphic : found) objects.push_back(&graphic->GetObject());
  return objects;
}

bool IsSwipe(const PointerEvent& event) {
  // At half a pixel to the unit this is 10 pixels, at three pixels to the unit 30.
  return glm::distance(event.position, event.start) >= kDragStart * std::max(1.0f, canvases::PixelsPerUnit());
}

Object* FirstUnder(glm::vec2 pixel) {
  std::vector<Graphic*> found;
  CanvasPass::Under(pixel, true, found);
  return found.empty() ? nullptr : &found[0]->GetObject();
}

void PressAgain(const PointerEvent& event) {
  auto finger = fingers.find(event.finger);
  if (finger == fingers.end()) return;
  PointerEvent again = event;
  // Looked up anew, because what the event met may just have been taken away.
  again.hit = FirstUnder(event.position);
  Hover(finger->second, again, again.hit.Get());
  Press(finger->second, again);
}

void Dispatch(const std::vector<input::Touch>& touches) {
  for (size_t i = 0; i < touches.size(); ++i) {
    // A copy, and a loop by index, so that a list that grows during the calls does no harm to this
    // round.
    const input::Touch touch = touches[i];
    if (touch.phase == input::TouchPhase::kStationary) continue;
    bool began = touch.phase == input::TouchPhase::kBegan;
    Finger& finger = fingers[touch.finger];
    if (began) finger.start = finger.position = touch.position;
    // The delta needs the finger's former position, so that is overwritten afterwards.
    PointerEvent event{touch.position, touch.position - finger.position, touch.finger, FirstUnder(touch.position),
                       finger.start};
    finger.position = touch.position;
    if (began || touch.phase == input::TouchPhase::kMoved) Hover(finger, event, event.hit.Get());
    if (began) {
      Press(finger, event);
    } else if (touch.phase == input::TouchPhase::kMoved) {
      Move(finger, event);
    } else {
      if (event.delta != glm::vec2(0)) Move(finger, event);  // the last bit of the way
      Lift(finger, event, touch.phase == input::TouchPhase::kCancelled);
      fingers.erase(touch.finger);
    }
  }
}

void Wheel(glm::vec2 pixel, float notches) {
  constexpr float kNotch = 120;  // units
  // The nearest enabled view that moves up and down takes the wheel; one that moves just sideways
  // lets it pass to its parents.
  for (Object* o = FirstUnder(pixel); o; o = o->Parent()) {
    ScrollView* view = o->Get<ScrollView>();
    if (view && view->ActiveAndEnabled() && view->MovesAlong({0, 1})) return view->GlideUp(-notches * kNotch);
  }
}

}  // namespace pointer
}  // namespace engine
