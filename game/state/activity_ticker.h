// Looks once a second whether a timed event or privilege is over, or may begin.
#pragma once

#include <vector>

#include "engine/data/every.h"
#include "game/core/tick.h"
#include "game/state/timed_activity.h"

class Orvane_ActivityTicker final : public UpdatableSingleton<Orvane_ActivityTicker> {
 public:
  void Init() override;

 protected:
  void OnTick() override;

 private:
  std::vector<ITimedActivity*> activities_;
  engine::Every look_{1};
};
