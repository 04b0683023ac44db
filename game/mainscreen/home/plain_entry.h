// An entry that never shows: it keeps the place on home of an event that is not offered there.
#pragma once

#include "engine/scene/object.h"
#include "game/mainscreen/home/home_entry.h"

class PlainEntry final : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Refresh() override {}
};
