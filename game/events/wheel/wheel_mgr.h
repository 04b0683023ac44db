// The lucky wheel: a spin for coins, and one for a video every 15 minutes. What a spin wins is the player's as soon as
// he has paid for it; the wheel only turns to it.
#pragma once

#include <deque>
#include <optional>

#include "game/core/singleton.h"
#include "game/events/event.h"

class WheelMgr final : public Singleton<WheelMgr>, public GameEvent {
 public:
  static constexpr int kPrice = 500;

  void Start() override;  // a video pays, whoever sees the wheel then
  bool IsWheelOpen() const;
  bool BuySpin();                   // false: too few coins
  Ticks GetVideoPause() const;      // 0 or less: there may be one
  std::optional<size_t> NextWin();  // the segment of a spin that the wheel has not shown yet

 private:
  void Spin();
  std::deque<size_t> unseen_;
};
