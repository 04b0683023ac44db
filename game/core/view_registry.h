// How each view is loaded and shown: one row a view, keyed by its id, never changed while the game runs.
#pragma once

#include "game/ids/templates.h"
#include "game/ids/views.h"

struct Orvane_UIConfig {
  UIViewId id;
  int layer;         // 1 behind everything, 7 with the board, 9 the main view and nearly all pop-ups, 11 above them all
  int sort;          // the canvas's order within its layer
  bool hasSafeArea;  // kept out of the notch and the system's bars
  UIBgMode bgMode;
  UIHideMainMode hideMain;
  bool goBack;  // the back key closes it
  Orvane_PrefabName resName;
};

namespace UIRegistry {

const Orvane_UIConfig* GetUIConfig(UIViewId id);  // null for dz_None and numbers that are no view

}  // namespace UIRegistry
