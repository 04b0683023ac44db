// Frames a second, measured over half seconds whatever the game's speed, and their range over a level.
#pragma once

#include <vector>

#include "game/core/tick.h"

struct FpsRecord {
  int Min = 0, Max = 0, Average = 0;
};

class FpsCounter final : public UpdatableSingleton<FpsCounter> {
 public:
  float GetFps() const { return fps_; }
  int GetFpsRounded() const;

  void StartRecord();
  FpsRecord StopRecord();  // without a whole half second: the average is 0, Min and Max have met nothing

 protected:
  void OnTick() override;

 private:
  double window_ = 0;  // seconds since the last measure
  int frames_ = 0;
  float fps_ = 0;
  bool recording_ = false;
  FpsRecord record_;
  std::vector<int> samples_;
};
