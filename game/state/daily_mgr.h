// What begins anew every day: the sign-in and the daily counters at the player's midnight, the lava event at 08:00 UTC.
// A moment that passed while the game was closed counts at the next start, once.
#pragma once

#include <functional>
#include <vector>

#include "engine/data/every.h"
#include "game/core/tick.h"

class Orvane_DailyMgr final : public UpdatableSingleton<Orvane_DailyMgr> {
 public:
  void Init() override;
  void AddResetTask(std::function<void()> action, bool utc, int hour, int minute, int second);

 protected:
  void OnTick() override;

 private:
  struct Reset {
    std::function<void()> action;
    bool utc;
    int hour, minute, second;
  };
  std::vector<Reset> resets_;
  engine::Every look_{1};
};
