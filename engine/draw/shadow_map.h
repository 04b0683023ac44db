// Inside of the draw folder: what the light sees. Besides the depth of the nearest thing it keeps the mean depth around
// each point, from which corners deep in the heap know how little sky reaches them. What lies around a change is drawn
// again, the rest stays.
#pragma once

#include <glm/mat4x4.hpp>

#include "engine/draw/gl.h"
#include "engine/draw/patches.h"

namespace engine {

class ShadowMap {
 public:
  // Where the light looks: a box in the world (things on its ground throw shadows from above it too) and the turn of
  // the light. True when that changed.
  bool Aim(glm::vec3 low, glm::vec3 high, const glm::mat3& turn);

  // Between the two, the caller draws the casters that touch the patch with `Matrix()`.
  void Begin(const Patch& patch);
  void End(const Patch& patch);
  const glm::mat4& Matrix() const { return matrix_; }
  static constexpr float kAround = 1.05f;  // how far around a thing it changes the light, in units

  // Hands the program what kShadowReading needs; without shadows everything is lit.
  void Tell(gl::Program& program, bool shadows) const;

 private:
  void Make();

  glm::vec3 low_{0}, high_{0};
  glm::mat3 turn_{0};
  glm::mat4 matrix_{1};
  glm::vec3 extent_{1};  // of the map, in units
  int context_ = 0;
  GLuint depth_ = 0, depth_frame_ = 0, means_[3] = {}, mean_frames_[3] = {};
};

}  // namespace engine
