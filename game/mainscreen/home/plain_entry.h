// Stands in for an entry whose event is not built: keeps its place on home and never shows.
#pragma once

#include "engine/scene/object.h"
#include "game/mainscreen/home/home_entry.h"

class PlainEntry final : public engine::Component, public HomeEntry {
 public:
  UIViewId View() const override { return dz_None; }
  void Refresh() override {}
};
