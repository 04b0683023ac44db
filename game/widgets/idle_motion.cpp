/*
 * Pulses and floats an object every frame, working out scale and height from the engine clock
 * instead of adding up steps, so no error builds up. The amounts and the resting height are read
 * once, on attaching.
 */
#include "game/widgets/idle_motion.h"

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <numbers>

#include "engine/data/clock.h"

void Orvane_IdleMotion::Attached() {
  beat_ = std::strtof(GetObject().Data("Beat").c_str(), nullptr);
  bob_ = std::strtof(GetObject().Data("Bob").c_str(), nullptr);
  height_ = GetRect()->AnchoredPosition().y;
  WantUpdates(true);
}

void Orvane_IdleMotion::Update() {
  constexpr double kBeat = 0.35, kBob = 2.4, kPi = std::numbers::pi;
  double now = engine::TheClock().Now();
  if (beat_ > 0) {
    // The pulse takes the first 0.35 s of each second; after that the min holds share at 1, where
    // the sine is 0 and the scale rests at 1. Halfway, at 0.175 s, Beat 0.05 gives 1.05.
    double share = std::min(std::fmod(now, 1.0) / kBeat, 1.0);
    GetObject().SetLocalScale(1 + beat_ * static_cast<float>(std::sin(share * kPi)));
  }
  if (bob_ > 0) {
    float up = bob_ * static_cast<float>(std::sin(now / kBob * 2 * kPi));
    GetRect()->SetAnchoredPosition({GetRect()->AnchoredPosition().x, height_ + up});
  }
}
