// What a level brings to the running events, or costs them: an icon and a number each.
#pragma once

#include "game/match/match_types.h"
#include "ui/revive_binding.h"

class Orvane_UIGameLoseNode final : public Orvane_UIGameLoseNodeBinding {
 public:
  void SetData(const Orvane_CollectShowData& entry);
};
