/*
 * Converts between pixels, world and clip space for an orthographic camera, and keeps the active
 * cameras in a shared list. Sizes are asked for at each call, so a resized screen or another
 * target takes effect at once.
 */
#include "engine/draw/camera.h"

#include "engine/draw/device.h"
#include "engine/draw/picture.h"
#include "engine/draw/texture.h"
#include "engine/draw/world_lists.h"

namespace engine {
namespace {

constexpr float kReach = 500;  // before and behind the camera: things fall in from far above it

}  // namespace

Camera::Camera() : mask_(~0u) {
  for (const char* layer : {"UI", "MiddleUI", "BackUI"}) mask_ &= ~(1u << LayerByName(layer));
}

void Camera::BecameActive() { WorldLists::cameras.push_back(this); }
void Camera::BecameInactive() { std::erase(WorldLists::cameras, this); }

Camera* Camera::Showing(int object_layer) {
  // Cameras with a target of their own are passed over, as they do not draw on the screen.
  for (Camera* camera : WorldLists::cameras) {
    if (!camera->target_ && camera->mask_ >> object_layer & 1) return camera;
  }
  return nullptr;
}

glm::vec2 Camera::Pixels() const { return target_ ? target_->Size() : device::ScreenSize(); }

glm::vec3 Camera::PixelToWorld(glm::vec3 pixel) const {
  glm::vec2 size = Pixels();
  // The height alone sets the scale: 6.4 at 1280 pixels gives 0.01 units per pixel, both ways.
  glm::vec2 at = (glm::vec2(pixel) - size * 0.5f) * (2 * half_height_ / size.y);
  return GetObject().Position() + GetObject().Rotation() * glm::vec3(at, pixel.z);
}

glm::vec3 Camera::WorldToPixel(glm::vec3 world) const {
  glm::vec2 size = Pixels();
  glm::vec3 at = glm::inverse(GetObject().Rotation()) * (world - GetObject().Position());
  return {glm::vec2(at) * (size.y / (2 * half_height_)) + size * 0.5f, at.z};
}

glm::mat4 Camera::ViewMatrix() const {
  glm::mat4 turn = glm::mat4_cast(glm::inverse(GetObject().Rotation()));
  // Moves first, then turns; the last column must still be (0, 0, 0, 1) when it is multiplied.
  turn[3] = turn * glm::vec4(-GetObject().Position(), 1);
  return turn;
}

glm::mat4 Camera::ProjectionMatrix() const {
  glm::vec2 size = Pixels();
  glm::mat4 projection(1);
  projection[0][0] = size.y / size.x / half_height_;
  projection[1][1] = 1 / half_height_;
  // Depths from -500 to 500 become -1 to 1.
  projection[2][2] = 1 / kReach;
  return projection;
}

void Camera::RenderInto(const std::shared_ptr<Texture>& target) {
  if (target) picture::Take(*this, *target);
}

}  // namespace engine
