// A camera: orthographic, looking along its object's forward direction. Pixels count from the lower left corner.
//
// Every active camera draws the solid things of its layers, in the order in which the cameras became active, onto the
// screen or into its own target. Nothing is too near or too far to be seen.
#pragma once

#include <glm/vec2.hpp>
#include <memory>

#include "engine/scene/object.h"

namespace engine {

class Texture;

class Camera : public Component {
 public:
  Camera();

  float HalfHeight() const { return half_height_; }
  void SetHalfHeight(float units) { half_height_ = units; }
  uint32_t LayerMask() const { return mask_; }  // at first all but the layers of the interface
  void SetLayerMask(uint32_t mask) { mask_ = mask; }
  // Where it draws in every frame; none: the screen.
  const std::shared_ptr<Texture>& Target() const { return target_; }
  void SetTarget(std::shared_ptr<Texture> target) { target_ = std::move(target); }

  glm::vec3 PixelToWorld(glm::vec3 pixel) const;  // z = distance from the camera's plane
  glm::vec3 WorldToPixel(glm::vec3 world) const;

  static Camera* Showing(int object_layer);  // the first that draws this layer on the screen, if any

  // Draws what the camera sees once into the texture, now: solid things and the flat ones of its layers.
  void RenderInto(const std::shared_ptr<Texture>& target);

  glm::mat4 ViewMatrix() const;
  glm::mat4 ProjectionMatrix() const;  // for the screen or the own target

 protected:
  void BecameActive() override;
  void BecameInactive() override;

 private:
  glm::vec2 Pixels() const;

  float half_height_ = 6.4f;
  uint32_t mask_;
  std::shared_ptr<Texture> target_;
};

}  // namespace engine
