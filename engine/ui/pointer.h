// Fingers on interface elements. The mouse is a finger too.
//
// A press goes to the frontmost graphic that takes taps under a live raycaster, and from there up to the nearest object
// with a PointerTarget; so do the click (released over the same target) and the drag (after a few pixels).
#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/scene/object.h"

namespace engine {

struct PointerEvent {
  glm::vec2 position{0};  // pixels, origin lower left
  glm::vec2 delta{0};     // since the last event
  int finger = 0;
  Ref<Object> hit;        // the graphic's object that the ray met
};

class PointerTarget : public Component {
 public:
  virtual void PointerDown(const PointerEvent&) {}
  virtual void PointerUp(const PointerEvent&) {}
  virtual void PointerClick(const PointerEvent&) {}
  virtual void PointerEnter(const PointerEvent&) {}
  virtual void PointerExit(const PointerEvent&) {}
  // The nearest target up the tree that handles drags gets them all.
  virtual bool HandlesDrags() const { return false; }
  virtual void BeginDrag(const PointerEvent&) {}
  virtual void Drag(const PointerEvent&) {}
  virtual void EndDrag(const PointerEvent&) {}
};

namespace pointer {

// All graphics that take taps under a pixel, front to back.
std::vector<Object*> AllUnder(glm::vec2 pixel);

}  // namespace pointer

// What the input layer offers, frame by frame.
namespace input {

enum class TouchPhase { kBegan, kMoved, kStationary, kEnded, kCancelled };
struct Touch {
  int finger;
  TouchPhase phase;
  glm::vec2 position;  // pixels, origin lower left
};
const std::vector<Touch>& Touches();
bool PrimaryWentDown();  // the first finger was put down in this frame

// Keys by name: "escape", "f10", "space", "left alt".
bool KeyWentDown(const std::string& key);
bool KeyWentUp(const std::string& key);
bool KeyHeld(const std::string& key);

// Where events come from: the window, or a script.
void PostTouch(int finger, TouchPhase phase, glm::vec2 pixel);
void PostKey(const std::string& key, bool down);
void PostText(const std::string& utf8);  // typed
void BeginFrame();                       // takes over what was posted, and hands it to the elements

}  // namespace input
}  // namespace engine
