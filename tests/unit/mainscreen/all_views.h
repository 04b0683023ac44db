// Every view and widget as the game offers them, and the root that they hang in.
#pragma once

#include "engine/data/paths.h"
#include "engine/data/settings.h"
#include "game/core/ui_view_root.h"
#include "game/start/scenes.h"
#include "game/start/views.h"
#include "tests/unit/frames.h"

inline void OfferAllViews() {
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  DefineScenes();
  OfferViews();
  Orvane_UIViewRoot::Create();
}

inline engine::Object& ViewRoot() { return Orvane_UIViewRoot::Instance()->RootTransform()->GetObject(); }
