// The sun of a scene: one directional light, with soft shadows or none.
//
// Without a turn of its object it shines as the house's light does (toy_light.h): from above, a little from the left.
// Turning the object turns the whole light. Without a light things are lit all the same, but throw no shadows.
#pragma once

#include "engine/scene/object.h"

namespace engine {

class Light : public Component {
 public:
  bool SoftShadows() const { return soft_shadows_; }
  void SetSoftShadows(bool soft) { soft_shadows_ = soft; }

 protected:
  void BecameActive() override;
  void BecameInactive() override;

 private:
  bool soft_shadows_ = true;
};

}  // namespace engine
