/*
 * Computes the easing curves from one base curve for each family. Eased finds family and direction
 * from the position in the enum, so its order matters: linear first, then in, out and in-out of
 * each family, in the order of the cases in In.
 */
#include "engine/motion/ease.h"

#include <cmath>

namespace engine {
namespace {

constexpr float kPi = 3.14159265f;

float Power(float t, int n) {
  float p = t;
  while (--n) p *= t;
  return p;
}

float Bounce(float t) {  // in
  // The curve is written as an "out" bounce, so time is turned round here and the result at the
  // end.
  t = 1 - t;
  const float n = 7.5625f, d = 2.75f;
  float out;
  if (t < 1 / d) {
    out = n * t * t;
  } else if (t < 2 / d) {
    t -= 1.5f / d;
    out = n * t * t + 0.75f;
  } else if (t < 2.5f / d) {
    t -= 2.25f / d;
    out = n * t * t + 0.9375f;
  } else {
    t -= 2.625f / d;
    out = n * t * t + 0.984375f;
  }
  return 1 - out;
}

// Every family is given by its "in" curve; "out" is the same seen from the end, "in-out" both halves.
float In(int family, float t, float overshoot) {
  switch (family) {
    case 0:
      return 1 - std::cos(t * kPi / 2);
    case 1:
    case 2:
    case 3:
    case 4:
      return Power(t, family + 1);
    case 5:
      return t * t * ((overshoot + 1) * t - overshoot);
    default:
      return Bounce(t);
  }
}

}  // namespace

float Eased(Ease ease, float t, float overshoot) {
  if (ease == Ease::kLinear) return t;
  // kOutCubic is 8: index 7, family 2, remainder 1, so the cubic curve is taken from its end.
  int index = static_cast<int>(ease) - 1, family = index / 3;
  switch (index % 3) {
    case 0:
      return In(family, t, overshoot);
    case 1:
      return 1 - In(family, 1 - t, overshoot);
    default: {
      float o = overshoot * 1.525f;
      return t < 0.5f ? In(family, 2 * t, o) / 2 : 1 - In(family, 2 - 2 * t, o) / 2;
    }
  }
}

}  // namespace engine
