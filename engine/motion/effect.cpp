/*
 * Gives active effects their turn in the flat drawing and tells them where they are on the screen.
 * The first one to become active registers Offer, once for all; Offer then walks the shared list
 * and adds a turn for each effect that can be seen. A canvas among the parents decides about
 * camera and stage.
 */
#include "engine/motion/effect.h"

#include <glm/geometric.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/texture.h"
#include "engine/ui/flat_place.h"

namespace engine {
namespace {

std::vector<Effect*> active;

}  // namespace

void Effect::BecameActive() {
  static bool offered = false;
  if (!offered) device::OnFlat(Offer);
  offered = true;
  active.push_back(this);
}

void Effect::BecameInactive() { std::erase(active, this); }

void Effect::Offer(std::vector<device::Turn>& turns) {
  for (Effect* effect : active) {
    const Object& object = effect->GetObject();
    const Canvas* canvas = object.GetInParents<Canvas>();
    canvases::Sight sight = canvases::SightOf(object);
    if (!sight.shown || (!canvas && !Camera::Showing(object.Layer()))) continue;
    device::Stage stage = canvas ? TurnOf(sight.stage) : device::Stage::kBoard;
    // Just above the canvas it hangs in, unless it says otherwise.
    bool follows = canvas && !effect->HasSortingLayer();
    int layer = follows ? canvas->SortingLayer() : effect->SortingLayer();
    // In a canvas with order 5, an effect with order 2 gets 7; with a layer of its own it keeps 2.
    int order = effect->SortingOrder() + (follows ? canvas->SortingOrder() : 0);
    turns.push_back({stage, layer, order, object.Layer(), effect, true});
  }
}

Effect::Spot Effect::FindSpot() const {
  const Camera* camera =
      GetObject().GetInParents<Canvas>() ? &canvases::InterfaceCamera() : Camera::Showing(GetObject().Layer());
  if (!camera) return {};
  glm::mat4 place = GetObject().PictureMatrix();
  float scale = glm::length(glm::vec3(place[0]));
  // HalfHeight spans half the screen: 1000 pixels and a half height of 5 make 100 pixels a world
  // unit, so an object scaled by 2 has a unit of 200.
  float pixels = static_cast<float>(device::ScreenSize().y) / (2 * camera->HalfHeight());
  return {glm::vec2(camera->WorldToPixel(glm::vec3(place[3]))), pixels * scale};
}

canvases::Sight Effect::Seen() const {
  canvases::Sight sight = canvases::SightOf(GetObject());
  if (HasSortingLayer()) sight.clip = kNoClip;
  return sight;
}

namespace effects {

void Begin(DrawList& list, const Sprite& sprite, float glow, const glm::vec4& clip) {
  list.Begin(sprite.texture, glow > 0 ? FlatShader::kAdd : FlatShader::kSprite, clip);
}

}  // namespace effects
}  // namespace engine
