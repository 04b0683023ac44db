// One entry of the queue of pop-ups that greets the player on the main screen.
#pragma once

#include <functional>
#include <vector>

#include "game/ids/views.h"

struct MainPopEntry {
  UIViewId view = dz_None;            // waited for until it is closed
  std::function<void()> open;         // opens it; may be empty
  bool stop_after = false;            // nothing follows it
  std::vector<UIViewId> extra_views;  // waited for as well
};

// Held by whoever goes on after his view has closed, from his first step to his last view: the next pop-up waits.
class QueueHold {
 public:
  QueueHold() { ++holds_; }
  ~QueueHold() { --holds_; }
  QueueHold(const QueueHold&) = delete;
  QueueHold& operator=(const QueueHold&) = delete;
  static bool Any() { return holds_ > 0; }

 private:
  static inline int holds_ = 0;
};
