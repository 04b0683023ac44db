/*
 * Counts frames against real time and turns each window of just over half a second into a rate.
 * While a record runs, the rounded rate also widens the range and joins the samples that
 * StopRecord averages.
 */
#include "game/core/fps_counter.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <numeric>

#include "engine/data/clock.h"

namespace {

// In the default rounding mode halves go to the even neighbour: 58.5 gives 58, 59.5 gives 60.
int RoundToEven(double value) { return static_cast<int>(std::nearbyint(value)); }

}  // namespace

int FpsCounter::GetFpsRounded() const { return RoundToEven(fps_); }

void FpsCounter::StartRecord() {
  recording_ = true;
  record_ = {std::numeric_limits<int>::max(), 0, 0};
  samples_.clear();
  samples_.reserve(1024);
}

FpsRecord FpsCounter::StopRecord() {
  recording_ = false;
  if (!samples_.empty()) {
    record_.Average = RoundToEven(std::accumulate(samples_.begin(), samples_.end(), 0.0) / samples_.size());
  }
  return record_;
}

void FpsCounter::OnTick() {
  ++frames_;
  window_ += engine::TheClock().RealDelta();
  if (window_ <= 0.5) return;
  // 26 frames in 0.52 seconds give 50.
  fps_ = static_cast<float>(frames_ / window_);
  frames_ = 0;
  window_ = 0;
  if (!recording_) return;
  int rounded = GetFpsRounded();
  record_.Min = std::min(record_.Min, rounded);
  record_.Max = std::max(record_.Max, rounded);
  samples_.push_back(rounded);
}
