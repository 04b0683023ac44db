// Elements that are seen: pictures and texts.
#pragma once

#include <glm/vec4.hpp>
#include <memory>
#include <string>

#include "engine/scene/rect.h"

namespace engine {

struct DrawList;
class Texture;
struct Sprite;
struct Material;

class Graphic : public Component {
 public:
  glm::vec4 Color() const { return color_; }
  void SetColor(glm::vec4 color);  // not premultiplied, 0 to 1
  float Alpha() const { return color_.a; }
  void SetAlpha(float alpha) { SetColor({color_.r, color_.g, color_.b, alpha}); }
  bool TakesTaps() const { return taps_; }
  void SetTakesTaps(bool on) { taps_ = on; }
  bool Maskable() const { return maskable_; }
  void SetMaskable(bool on);

  // What the canvas needs: draws the element into the list, in its rectangle's own units; the canvas moves it into place.
  virtual void Build(DrawList& list) = 0;
  uint32_t Version() const { return version_; }  // grows when it must be built again

 protected:
  void Touched() { ++version_; }

 private:
  glm::vec4 color_{1};
  bool taps_ = true, maskable_ = true;
  uint32_t version_ = 1;
};

class Image : public Graphic {
 public:
  enum class Kind { kSimple, kSliced, kTiled, kFilled };
  enum class Fill { kLeftToRight, kRightToLeft, kBottomToTop, kTopToBottom, kRadial };  // radial: clockwise from the top

  const Sprite* GetSprite() const { return sprite_; }
  void SetSprite(const Sprite* sprite);      // none: a plain rectangle in the colour
  void SetSprite(const std::string& name);   // "" = none
  void SetNativeSize();
  Kind GetKind() const { return kind_; }
  void SetKind(Kind kind);  // a sprite with borders starts sliced, others simple
  void SetFill(Fill fill);  // and the kind kFilled
  float FillAmount() const { return amount_; }
  void SetFillAmount(float amount);  // 0 to 1
  void SetKeepAspect(bool on);

  void Build(DrawList& list) override;

 private:
  const Sprite* sprite_ = nullptr;
  Kind kind_ = Kind::kSimple;
  Fill fill_ = Fill::kLeftToRight;
  float amount_ = 1;
  bool keep_aspect_ = false;
};

class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture_; }
  void SetTexture(std::shared_ptr<Texture> texture);
  glm::vec4 Window() const { return window_; }
  void SetWindow(glm::vec4 window);  // x, y, width, height in texture shares; repeats beyond 0 to 1, may be negative

  void Build(DrawList& list) override;

 private:
  std::shared_ptr<Texture> texture_;
  glm::vec4 window_{0, 0, 1, 1};
};

}  // namespace engine
