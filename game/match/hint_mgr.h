// Panels that a view shows one after another in the same place: what the player would lose by giving up. The view owns
// the panels and supplies the passage from one to the next.
#pragma once

#include <functional>
#include <vector>

#include "engine/app/task.h"
#include "engine/scene/rect.h"

struct Orvane_HintItem {
  engine::Ref<engine::Rect> Target;
  std::function<bool()> Condition;  // asked when the series reaches the panel; the first one needs none
};

class Orvane_HintMgr {
 public:
  using Panel = engine::Ref<engine::Rect>;
  using Passage = std::function<engine::Task(Panel from, Panel to)>;
  explicit Orvane_HintMgr(Passage passage = nullptr) : switch_(std::move(passage)) {}

  void AddHint(engine::Rect* panel, std::function<bool()> condition = nullptr);
  void ResetHints();    // only the first panel shows
  bool ShowNextHint();  // false when none is left: the view goes on by itself

 private:
  Passage switch_;
  std::vector<Orvane_HintItem> items_;
  size_t current_ = 0;
};
