// A ribbon that an object draws behind itself. How it looks is written in a layout (docs/effects.md).
#pragma once

#include <memory>

#include "engine/motion/effect.h"

namespace engine {

struct TrailRules {
  const Sprite* picture = nullptr;  // its left edge is the trail's end
  float glow = 0;                   // from paint to light
  float life = 0.4f;                // seconds that the ribbon reaches back
  float across = 1;                 // at its widest
  Course<float> growth;             // from the object to the end
  Course<float> fade;
  Course<glm::vec4> colours;
};

class Trail : public Effect {
 public:
  void SetRules(std::shared_ptr<const TrailRules> rules) { rules_ = std::move(rules); }
  void Clear() { points_.clear(); }  // an object that was put elsewhere draws no line from its old place

  void DrawFlat(DrawList& list) override;

 protected:
  void BecameActive() override;
  void BecameInactive() override;
  void Update() override;

 private:
  struct Point {
    glm::vec2 pixel;
    double time;
  };
  std::shared_ptr<const TrailRules> rules_;
  std::vector<Point> points_;  // the oldest first
};

}  // namespace engine
