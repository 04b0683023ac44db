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
