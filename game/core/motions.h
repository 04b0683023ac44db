// Motions that go on after the call that started them. Who owns them completes them when his view closes: else they
// would move on unseen, and end in a view that was opened anew.
#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/motion/tween.h"

class Motions {
 public:
  void Keep(const engine::Tween& motion) {
    std::erase_if(kept_, [](const engine::Tween& old) { return !old.Running(); });
    kept_.push_back(motion);
  }
  bool Running() const {
    return std::any_of(kept_.begin(), kept_.end(), [](const engine::Tween& one) { return one.Running(); });
  }
  void Complete() {
    for (engine::Tween& motion : std::exchange(kept_, {})) motion.Complete();
  }

 private:
  std::vector<engine::Tween> kept_;
};
