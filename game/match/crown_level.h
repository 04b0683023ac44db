// Up to three crowns for levels won in a row.
#pragma once

#include "game/core/singleton.h"
#include "game/events/event.h"

class CrownLevel final : public Singleton<CrownLevel>, public GameEvent {
 public:
  EventGain Gain(const WonLevel& level) const override;
  void LevelWon(const WonLevel& level) override;
  void LevelLost() override;
};
