// True once in so many seconds of game time, for what looks after itself while frames pass:
//
//   if (look_.Due()) Refresh();
#pragma once

#include "engine/data/clock.h"

namespace engine {

class Every {
 public:
  explicit Every(double seconds) : seconds_(seconds) {}

  bool Due() {
    double now = TheClock().Now();
    if (now - last_ < seconds_) return false;
    last_ = now;
    return true;
  }

 private:
  double seconds_, last_ = 0;
};

}  // namespace engine
