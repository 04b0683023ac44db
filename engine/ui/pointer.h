// Fingers on interface elements. The mouse is a finger too.
//
// A press goes to the frontmost graphic that takes taps under a live raycaster, and from there up to the nearest object
// with a PointerTarget; so does the click, when the finger lifts over the same target. A drag begins after a few
// pixels; when another target than the pressed one gets it (a list whose rows are buttons), the press ends there
// without a click. All targets on one object hear the same. A text gives way to what lies behind it unless its own
// object has a target.
#pragma once

#include <string>
#include <vector>

#include "engine/scene/object.h"

namespace engine {

struct PointerEvent {
  glm::vec2 position{0};  // pixels, origin lower left
  glm::vec2 delta{0};     // since the last event
  int finger = 0;
  Ref<Object> hit;     // the graphic's object that the ray met
  glm::vec2 start{0};  // where the finger came down
};

class PointerTarget : public Component {
 public:
  PointerTarget();
  virtual void PointerDown(const PointerEvent&) {}
  virtual void PointerUp(const PointerEvent&) {}
  virtual void PointerClick(const PointerEvent&) {}
  virtual void PointerEnter(const PointerEvent&) {}
  virtual void PointerExit(const PointerEvent&) {}
  // A drag goes to the nearest target up the tree that moves its way; when none does, to the nearest that handles any.
  virtual bool HandlesDrags() const { return false; }
  virtual bool MovesAlong(glm::vec2 way) const { return true; }
  virtual void MayDrag(const PointerEvent&) {}  // the finger is down on it, or on one below that gets its drags
  virtual void BeginDrag(const PointerEvent&) {}
  virtual void Drag(const PointerEvent&) {}
  virtual void EndDrag(const PointerEvent&) {}
};

namespace pointer {

// All graphics that take taps under a pixel, front to back.
std::vector<Object*> AllUnder(glm::vec2 pixel);
Object* FirstUnder(glm::vec2 pixel);      // none: the finger meets what is no interface
bool IsSwipe(const PointerEvent& event);  // too far from where it came down to be meant as a tap

// For a cover that a touch takes away, from within its PointerDown: the finger presses what lies there now, and the
// rest of the touch belongs to that.
void PressAgain(const PointerEvent& event);

}  // namespace pointer

// What the input layer offers, frame by frame. A finger changes its phase once a frame at most: a touch that began and
// ended between two frames is seen in both phases, one after the other.
namespace input {

enum class TouchPhase { kBegan, kMoved, kStationary, kEnded, kCancelled };
struct Touch {
  int finger;
  TouchPhase phase;
  glm::vec2 position;  // pixels, origin lower left
};
const std::vector<Touch>& Touches();
bool PrimaryWentDown();  // the first finger was put down in this frame

// Keys by name, as they are written on a keyboard, in small letters: "escape", "f10", "space", "left alt".
bool KeyWentDown(const std::string& key);
bool KeyWentUp(const std::string& key);

// Where events come from: the window, or a script.
void PostTouch(int finger, TouchPhase phase, glm::vec2 pixel);
void PostKey(const std::string& key, bool down);
void PostWheel(glm::vec2 pixel, float notches);  // of a mouse, over that place; up is more than 0
void PostText(const std::string& utf8);          // typed
void BeginFrame();                               // takes over what was posted, and hands it to the elements

}  // namespace input
}  // namespace engine
