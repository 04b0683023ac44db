// What one event hangs over the island, across the whole screen. The widget of its template is one; the page knows it
// by no other name. It greets the player before anything flies to the entries.
#pragma once

#include <functional>

#include "engine/app/task.h"
#include "game/mainscreen/home/pops.h"

namespace engine {
class Rect;
}

class HomeStrip {
 public:
  // `changed`: it came or went. `target`: the level button, into which prizes jump.
  virtual void Setup(std::function<void()> changed, engine::Rect& target) = 0;
  virtual void Refresh() = 0;
  virtual void Tick() = 0;                     // once a second
  virtual engine::Task Greet(Pops* news) = 0;  // with each visit; `news` shows after it, before all other pop-ups

 protected:
  ~HomeStrip() = default;
};
