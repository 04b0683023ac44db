// The sun of a scene: one directional light, with soft shadows or none.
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
