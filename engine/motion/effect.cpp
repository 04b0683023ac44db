#include "engine/motion/effect.h"

#include <algorithm>
#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include "engine/draw/camera.h"
#include "engine/draw/texture.h"
#include "engine/ui/canvas.h"

namespace engine {
namespace {

std::vector<Effect*> active;

// The nearest canvas; `shown` is false when one of those above is switched off.
const Canvas* CanvasOf(const Object& object, bool* shown) {
  const Canvas* nearest = nullptr;
  for (const Object* o = &object; o; o = o->Parent()) {
    const Canvas* canvas = o->Get<Canvas>();
    if (!canvas) continue;
    if (!nearest) nearest = canvas;
    *shown = *shown && canvas->Enabled();
  }
  return nearest;
}

device::Stage StageOf(const Canvas& canvas) {
  const Canvas* root = &canvas;
  for (const Object* o = canvas.GetObject().Parent(); o; o = o->Parent()) {
    if (const Canvas* outer = o->Get<Canvas>()) root = outer;
  }
  return root->GetStage() == Canvas::Stage::kBack     ? device::Stage::kBack
         : root->GetStage() == Canvas::Stage::kMiddle ? device::Stage::kMiddle
                                                      : device::Stage::kRoot;
}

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
    bool shown = true;
    const Canvas* canvas = CanvasOf(object, &shown);
    if (!shown || (!canvas && !Camera::Showing(object.Layer()))) continue;
    device::Stage stage = canvas ? StageOf(*canvas) : device::Stage::kBoard;
    // Just above the canvas it hangs in, unless it says otherwise.
    bool follows = canvas && !effect->HasSortingLayer();
    int layer = follows ? canvas->SortingLayer() : effect->SortingLayer();
    int order = effect->SortingOrder() + (follows ? canvas->SortingOrder() : 0);
    turns.push_back({stage, layer, order, object.Layer(), effect, true});
  }
}

Effect::Spot Effect::FindSpot() const {
  bool shown = true;
  const Camera* camera =
      CanvasOf(GetObject(), &shown) ? &canvases::InterfaceCamera() : Camera::Showing(GetObject().Layer());
  if (!camera) return {};
  glm::mat4 place = GetObject().PictureMatrix();
  float scale = glm::length(glm::vec3(place[0]));
  float pixels = static_cast<float>(device::ScreenSize().y) / (2 * camera->HalfHeight());
  return {glm::vec2(camera->WorldToPixel(glm::vec3(place[3]))), pixels * scale};
}

float Effect::Fade() const {
  float alpha = 1;
  for (const Object* o = &GetObject(); o; o = o->Parent()) {
    if (const CanvasGroup* group = o->Get<CanvasGroup>()) alpha *= group->Alpha();
  }
  return alpha;
}

namespace effects {

uint32_t Packed(glm::vec4 colour) {
  glm::uvec4 bytes(glm::clamp(colour, 0.0f, 1.0f) * 255.0f + 0.5f);
  return bytes.r | bytes.g << 8 | bytes.b << 16 | bytes.a << 24;
}

void Begin(DrawList& list, const Sprite& sprite, float glow) {
  list.Begin(sprite.texture, glow > 0 ? FlatShader::kAdd : FlatShader::kSprite, {-1e9f, -1e9f, 1e9f, 1e9f});
}

}  // namespace effects
}  // namespace engine
