// How long the player has played: ever, today, and since this start. Stored once a second.
#pragma once

#include "game/core/tick.h"

class PlayTimeCounter final : public UpdatableSingleton<PlayTimeCounter> {
 public:
  void Init() override;
  float GetTotalPlayTime() const { return total_ + Unstored(); }  // seconds
  float GetDailyPlayTime() const { return today_ + Unstored(); }
  float GetLaunchPlayTime() const { return launch_ + Unstored(); }
  void ResetDailyPlayTime();

 protected:
  void OnTick() override;

 private:
  float Unstored() const;
  float total_ = 0, today_ = 0, launch_ = 0;
  double stored_at_ = 0;  // game time
};
