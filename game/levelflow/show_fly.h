// Icons of a reward that fly from one point of the screen to another, over everything else.
#pragma once

#include <functional>
#include <glm/vec3.hpp>
#include <memory>

#include "engine/draw/texture.h"
#include "game/core/pools.h"

struct Orvane_ShowFlyParam {
  const engine::Sprite* icon = nullptr;
  int count = 0;                            // five are shown at most
  float delay = 0;                          // seconds
  glm::vec3 from{0}, to{0};                 // pixels
  glm::vec3 popScale{1}, arriveScale{1};    // at the start of the way and at its end
  std::function<void()> onStart, onArrive;  // of each icon
};

// Count is 1 while they fly. After the first 0 the handle belongs to somebody else.
struct FlyHandle : TypedObjectPool<FlyHandle> {
  int Count = 0;
  void Dispose() { Count = 0; }
};

// What the open dz_ShowFly does.
class IShowFly {
 public:
  virtual std::shared_ptr<FlyHandle> FlyElements(const Orvane_ShowFlyParam& param) = 0;  // none when nothing flies

 protected:
  ~IShowFly() = default;
};

namespace CommonUtil {

std::shared_ptr<FlyHandle> FlyWithParam(const Orvane_ShowFlyParam& param);  // none when nothing can fly

}  // namespace CommonUtil
