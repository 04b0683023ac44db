// Turns its object by itself: waiting wheels, rays of light.
#pragma once

#include "engine/data/clock.h"
#include "engine/scene/object.h"

namespace engine {

class Spin : public Component {
 public:
  void SetSpeed(float degrees) { speed_ = degrees; }  // a second, counter-clockwise

 protected:
  void Attached() override { WantUpdates(true); }
  void Update() override {
    auto turn = static_cast<float>(TheClock().Delta()) * speed_;
    GetObject().SetLocalRotation(GetObject().LocalRotation() * glm::angleAxis(glm::radians(turn), glm::vec3(0, 0, 1)));
  }

 private:
  float speed_ = 0;
};

}  // namespace engine
