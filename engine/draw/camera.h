// A camera: orthographic, looking along its object's forward direction. Pixels count from the lower left corner.
#pragma once

#include <memory>

#include "engine/scene/object.h"

namespace engine {

class Texture;

class Camera : public Component {
 public:
  float HalfHeight() const { return half_height_; }
  void SetHalfHeight(float units) { half_height_ = units; }
  uint32_t LayerMask() const { return mask_; }
  void SetLayerMask(uint32_t mask) { mask_ = mask; }

  glm::vec3 PixelToWorld(glm::vec3 pixel) const;  // z = distance from the camera's plane
  glm::vec3 WorldToPixel(glm::vec3 world) const;

  // Draws what the camera sees once into the texture, now.
  void RenderInto(const std::shared_ptr<Texture>& target);

  glm::mat4 ViewMatrix() const;
  glm::mat4 ProjectionMatrix() const;

 private:
  float half_height_ = 6.4f;
  uint32_t mask_ = ~0u;
};

}  // namespace engine
