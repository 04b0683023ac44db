// A picture that is never quite still. Its layout says how: Beat="0.05" grows once a second like a heart, by that
// share; Bob="4" floats up and down by so many units.
#pragma once

#include "engine/scene/rect.h"

class Orvane_IdleMotion : public engine::Component {
 protected:
  void Attached() override;
  void Update() override;

 private:
  float beat_ = 0, bob_ = 0, height_ = 0;
};
