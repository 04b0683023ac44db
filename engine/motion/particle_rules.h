// What a layout says of particles (docs/effects.md). Ranges are drawn from for each particle.
#pragma once

#include <glm/vec4.hpp>

#include "engine/motion/effect.h"

namespace engine {

struct ParticleRules {
  using Range = glm::vec2;

  std::vector<const Sprite*> pictures;  // one of them each
  float glow = 0;                       // from paint to light

  Range burst{0};              // at once
  float rate = 0, during = 0;  // a second; for how long, 0: until it is stopped
  bool warm = false;           // starts as if it had run for a while
  float delay = 0, every = 0;  // before it starts; seconds from one burst to the next, 0: one only
  Range life{1};

  glm::vec2 area{0};             // half width and height of the ellipse they start in
  float ring = 0;                // share of the area that stays empty in the middle
  float aim = 90, spread = 360;  // degrees, 0 = right, 90 = up
  bool outwards = false;         // away from the middle of the area instead
  Range speed{0};
  glm::vec2 pull{0};  // acceleration
  float drag = 0;     // share of the speed lost in a second, as a power

  Range across{1};  // size
  Course<float> growth, fade;
  Course<glm::vec4> colours;
  std::vector<glm::vec4> tints;  // one of them each, times the colour
  Range turn{0}, whirl{0};       // degrees; degrees a second
  float streak = 0;              // seconds of its way that it is drawn out to
  bool flips = false;            // tumbles like paper
  bool stays = false;            // keeps its place when the effect moves on
};

}  // namespace engine
