// What the core asks of those above it. Who starts the game fills it in (game/start/connect.cpp).
#pragma once

#include <functional>
#include <glm/vec2.hpp>

#include "game/ids/views.h"

struct CoreHooks {
  std::function<void()> clicked;             // a button was pressed
  std::function<UIViewId()> back_from_base;  // the back key, with nothing but main or game open: what opens
  std::function<void()> root_made;
  std::function<void(bool first)> resizing;  // before the views are laid out again
  std::function<void()> resized;
  std::function<void(bool pause)> paused;  // to the background, or back
  std::function<glm::vec2()> insets;       // above and below, as shares of the screen's height
};

inline CoreHooks Hooks;
