// The pop-ups that greet the player on home, one after another. Players see the order: a row each in pops.cpp.
#pragma once

#include <functional>
#include <vector>

#include "game/core/args.h"
#include "game/state/main_pop_entry.h"

using Pops = std::vector<MainPopEntry>;

struct PopRow {
  UIViewId view;       // while nobody offers it the row is left out, with all its effects
  void (*add)(Pops&);  // adds what is due; may start or end its event. No pop-up is open yet
};
std::vector<PopRow>& AllPops();
Pops BuildPops();  // all that is due now, in order

// Opens the view when its turn comes. The next waits until it and `also` are closed. `shown` stores that it was seen.
MainPopEntry Pop(UIViewId view, std::vector<UIViewId> also = {}, Args args = {}, std::function<void()> shown = {});
