// A place on home that belongs to one event or offer: its picture, time left, red dot, and what flies into it.
//
// The widget of the entry's template is one of these. home.xml says where it stands; the page knows none by name. It
// plays the click, shrinks, pulses and shows or hides the entry; nobody else does.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

#include "engine/app/task.h"
#include "game/ids/events.h"
#include "game/ids/sprites.h"
#include "game/ids/views.h"

namespace engine {
class Rect;
}

// What the last level added.
struct ReturnFlight {
  int count = 0;  // icons; above 10 one stands for all
  Orvane_SpriteName icon = q_None;
  float scale = 1;
  glm::vec2 from{150, 0};               // where they start, seen from where they land
  std::function<engine::Task()> after;  // when they have landed; at once when there are none
};

struct EntryHint {
  std::string key;  // "": none
  int number = 0;   // its {0}
};

class HomeEntry {
 public:
  virtual UIViewId View() const = 0;  // what a tap opens now; dz_None, or a view that nobody offers: hidden
  virtual void Click();               // opens it; the page has played the click
  virtual void Opened() {}            // home opens: lists and offers that the entry shows, endless motions
  virtual void Refresh() = 0;         // all but the time; where a flight brings the new number, still the old one
  virtual void Tick() {}              // after each Refresh, and once a second while shown: time left, marks
  virtual std::vector<ZEventType> Events() const { return {}; }  // after which it looks different
  virtual engine::Rect* Drop() { return nullptr; }  // where icons land and the hint points; none: the entry itself
  virtual ReturnFlight Earned() { return {}; }      // once at each return, in the order of home.xml's Flight numbers
  virtual EntryHint Hint() const { return {}; }     // the first one shows after the pop-ups

 protected:
  ~HomeEntry() = default;
};
