// A second after a level has ended, home: only for as long as nobody offers the result and revive screens.
#pragma once

#include "game/core/tick.h"

class WayHome final : public ITickable {
 public:
  WayHome() { TickDispatcher::GetInstance().Add(this, 4); }
  void Tick() override;

 private:
  double waited_ = 0;
};
