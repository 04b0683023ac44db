// What happened since the last frame: fingers, keys, typed text.
#include <algorithm>
#include <set>
#include <utility>

#include "engine/ui/controls.h"
#include "engine/ui/pointer.h"
#include "engine/ui/pointer_dispatch.h"

namespace engine::input {
namespace {

// Events wait in posted until a frame can show them; touches is what the current frame shows.
std::vector<Touch> posted, touches;
struct Stroke {
  std::string text;  // typed, or the key's name
  enum { kDown, kUp, kText } kind;
};
std::vector<Stroke> strokes;
struct Notches {
  glm::vec2 pixel;
  float count;
};
std::vector<Notches> turned;
// A key pressed and let go between two frames is in both sets.
std::set<std::string> went_down, went_up;
bool primary_went_down = false;

bool Over(TouchPhase phase) { return phase == TouchPhase::kEnded || phase == TouchPhase::kCancelled; }

Touch* Find(int finger) {
  auto it = std::find_if(touches.begin(), touches.end(), [&](const Touch& t) { return t.finger == finger; });
  return it == touches.end() ? nullptr : &*it;
}

// False when the finger has to wait for the next frame with it.
bool Take(const Touch& event) {
  Touch* touch = Find(event.finger);
  if (event.phase == TouchPhase::kBegan) {
    // A finger put down again without having ended: this frame shows the old touch as cancelled,
    // and the new one waits until that is cleared away.
    if (touch && !Over(touch->phase) && touch->phase != TouchPhase::kBegan)
      touch->phase = TouchPhase::kCancelled;  // lost
    if (touch) return false;
    primary_went_down = primary_went_down || touches.empty();
    touches.push_back(event);
    return true;
  }
  // True drops the event, since waiting would not help it.
  if (!touch) return true;  // of a finger that was never put down
  // A beginning and an end each stay visible for a whole frame. Other phases are overwritten, so
  // several moves in one frame leave the last position.
  if (touch->phase == TouchPhase::kBegan || Over(touch->phase)) return false;
  touch->phase = event.phase;
  touch->position = event.position;
  return true;
}

void TakeTouches() {
  // Ended touches were shown for one frame and go before new events are taken, which frees their
  // finger numbers.
  std::erase_if(touches, [](const Touch& t) { return Over(t.phase); });
  for (Touch& touch : touches) touch.phase = TouchPhase::kStationary;
  // Once one event of a finger waits, its later ones wait too, which keeps their order. Down, move
  // and up posted together show the beginning in this frame; the next takes the move and then the
  // up, and shows the end.
  std::set<int> waiting;
  std::erase_if(posted, [&](const Touch& event) {
    if (waiting.contains(event.finger)) return false;
    if (Take(event)) return true;
    waiting.insert(event.finger);
    return false;
  });
}

void TakeStrokes() {
  went_down.clear();
  went_up.clear();
  std::vector<Stroke> now;
  // Strokes posted by a handler during the loop land in the emptied list and wait for the next
  // frame.
  now.swap(strokes);
  for (const Stroke& stroke : now) {
    // Asked anew for each stroke, because a return or a handler may move the focus in between.
    InputField* field = InputField::Writing();
    if (stroke.kind == Stroke::kText) {
      if (field) field->Type(stroke.text);
    } else if (stroke.kind == Stroke::kDown) {
      went_down.insert(stroke.text);
      if (field && stroke.text == "backspace") field->Backspace();
      if (field && stroke.text == "return") field->Blur();
    } else {
      went_up.insert(stroke.text);
    }
  }
}

}  // namespace

const std::vector<Touch>& Touches() { return touches; }
bool PrimaryWentDown() { return primary_went_down; }
bool KeyWentDown(const std::string& key) { return went_down.contains(key); }
bool KeyWentUp(const std::string& key) { return went_up.contains(key); }

void PostTouch(int finger, TouchPhase phase, glm::vec2 pixel) { posted.push_back({finger, phase, pixel}); }
void PostKey(const std::string& key, bool down) { strokes.push_back({key, down ? Stroke::kDown : Stroke::kUp}); }
void PostWheel(glm::vec2 pixel, float notches) { turned.push_back({pixel, notches}); }
void PostText(const std::string& utf8) { strokes.push_back({utf8, Stroke::kText}); }

void BeginFrame() {
  primary_went_down = false;
  TakeTouches();
  // Before the strokes, so that a focus changed by a touch already counts for this frame's text.
  pointer::Dispatch(touches);
  for (const Notches& notches : std::exchange(turned, {})) pointer::Wheel(notches.pixel, notches.count);
  TakeStrokes();
}

}  // namespace engine::input
