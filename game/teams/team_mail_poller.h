// Asks the backend for the player's mails, with the lives that team mates gave: at the start, and then once a minute
// while he is in a team or holds such a life.
#pragma once

#include "game/core/tick.h"

class Orvane_TeamMailPoller final : public UpdatableSingleton<Orvane_TeamMailPoller> {
 private:
  void OnTick() override;
  double next_poll_ = 0;
  bool first_poll_ = true;
};
