/*
 * Setters of the visible elements, which decide when a drawing is out of date. A real change gives
 * the graphic a new version, by which the canvas pass knows to build it again, while setting an
 * equal value costs nothing. Effects on the same object ask for a rebuild through the graphic.
 */
#include "engine/ui/graphic.h"

#include <algorithm>

#include "engine/draw/texture.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/marks.h"

namespace engine {

Graphic::Graphic() : Component(marks::kGraphic) {}
Graphic::~Graphic() = default;

void Graphic::SetColor(glm::vec4 color) { Change(color_, color); }

void Graphic::SetMaskable(bool on) {
  if (on == maskable_) return;
  maskable_ = on;
  // The clip belongs to the flat lists and not to what was built, so the lists must be made anew.
  scene::TreeChanged();
}

GraphicEffect::GraphicEffect() : Component(marks::kGraphicEffect) {}

void GraphicEffect::Again() {
  if (Graphic* graphic = GetObject().Get<Graphic>()) graphic->Rebuild();
}

// --- Image -----------------------------------------------------------------------------------------------------------

void Image::SetSprite(const Sprite* sprite) {
  if (sprite == sprite_) return;
  sprite_ = sprite;
  // Set without Change, as Touched follows anyway.
  if (!kind_chosen_) kind_ = sprite && sprite->border != glm::vec4(0) ? Kind::kSliced : Kind::kSimple;
  Touched();
}

void Image::SetSprite(const std::string& name) { SetSprite(name.empty() ? nullptr : Sprite::Named(name)); }

void Image::SetNativeSize() {
  if (sprite_) GetRect()->SetSize(sprite_->size);
}

void Image::SetKind(Kind kind) {
  // Noted even when the kind stays the same, so that a later sprite with borders no longer alters
  // it.
  kind_chosen_ = true;
  Change(kind_, kind);
}

void Image::SetFill(Fill fill) {
  SetKind(Kind::kFilled);
  Change(fill_, fill);
}

void Image::SetFillAmount(float amount) {
  Change(amount_, amount >= 0 ? std::min(amount, 1.0f) : 0);  // also for what is no number
}

void Image::SetKeepAspect(bool on) { Change(keep_aspect_, on); }

// --- RawImage --------------------------------------------------------------------------------------------------------

void RawImage::SetTexture(std::shared_ptr<Texture> texture) { Change(texture_, std::move(texture)); }
void RawImage::SetWindow(glm::vec4 window) { Change(window_, window); }

}  // namespace engine
