// How a motion spends its time: the share of the way that is done at a share of the time. Back and bounce leave 0 to 1.
#pragma once

namespace engine {

// clang-format off
enum class Ease {
  kLinear,
  kInSine, kOutSine, kInOutSine,
  kInQuad, kOutQuad, kInOutQuad,
  kInCubic, kOutCubic, kInOutCubic,
  kInQuart, kOutQuart, kInOutQuart,
  kInQuint, kOutQuint, kInOutQuint,
  kInBack, kOutBack, kInOutBack,
  kInBounce, kOutBounce, kInOutBounce,
  kDefault = kOutQuad,
};
// clang-format on

float Eased(Ease ease, float t, float overshoot = 1.70158f);

}  // namespace engine
