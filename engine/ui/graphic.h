// Elements that are seen: pictures and texts.
#pragma once

#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <type_traits>
#include <utility>

#include "engine/scene/rect.h"

namespace engine {

struct BuiltGraphic;
struct DrawList;
class Texture;
struct Sprite;
struct Material;

class Graphic : public Component {
 public:
  Graphic();
  ~Graphic() override;

  glm::vec4 Color() const { return color_; }
  void SetColor(glm::vec4 color);  // not premultiplied, 0 to 1
  float Alpha() const { return color_.a; }
  void SetAlpha(float alpha) { SetColor({color_.r, color_.g, color_.b, alpha}); }
  bool TakesTaps() const { return taps_; }
  void SetTakesTaps(bool on) { taps_ = on; }
  // Takes taps only for what listens on its own object; all others go to what lies behind it.
  virtual bool CoversNothing() const { return false; }
  bool Maskable() const { return maskable_; }
  void SetMaskable(bool on);

  // What the canvas needs: draws the element into the list, in its rectangle's own units; the canvas moves it into
  // place.
  virtual void Build(DrawList& list) = 0;
  uint32_t Version() const { return version_; }  // changes when it must be built again
  void Rebuild() { Touched(); }                  // for those who change what was built

 protected:
  void Touched() { version_ = ++last_version_; }
  template <class T>
  void Change(T& field, std::type_identity_t<T> value) {
    if (field == value) return;
    field = std::move(value);
    Touched();
  }

 private:
  friend class CanvasPass;
  static inline uint32_t last_version_ = 0;
  glm::vec4 color_{1};
  bool taps_ = true, maskable_ = true;
  uint32_t version_ = ++last_version_;
  std::unique_ptr<BuiltGraphic> built_;
};

// Changes what the graphic on its object built, after every build: outlines, letters that move one by one.
class GraphicEffect : public Component {
 public:
  GraphicEffect();
  virtual void Change(DrawList& list) = 0;

 protected:
  void BecameActive() override { Again(); }
  void BecameInactive() override { Again(); }
  void Again();  // has the graphic built once more
};

class Image : public Graphic {
 public:
  enum class Kind { kSimple, kSliced, kTiled, kFilled };
  enum class Fill {
    kLeftToRight,
    kRightToLeft,
    kBottomToTop,
    kTopToBottom,
    kRadial
  };  // radial: clockwise from the top

  const Sprite* GetSprite() const { return sprite_; }
  void SetSprite(const Sprite* sprite);     // none: a plain rectangle in the colour
  void SetSprite(const std::string& name);  // "" = none
  void SetNativeSize();
  Kind GetKind() const { return kind_; }
  void SetKind(Kind kind);  // until it is set: sliced for a sprite with borders, others simple
  void SetFill(Fill fill);  // and the kind kFilled; a sprite with borders keeps its ends while it fills
  float FillAmount() const { return amount_; }
  void SetFillAmount(float amount);  // 0 to 1
  void SetKeepAspect(bool on);

  void Build(DrawList& list) override;

 private:
  const Sprite* sprite_ = nullptr;
  Kind kind_ = Kind::kSimple;
  Fill fill_ = Fill::kLeftToRight;
  float amount_ = 1;
  bool keep_aspect_ = false, kind_chosen_ = false;
};

class RawImage : public Graphic {
 public:
  const std::shared_ptr<Texture>& GetTexture() const { return texture_; }
  void SetTexture(std::shared_ptr<Texture> texture);
  void SetWindow(glm::vec4 window);  // x, y, width, height in texture shares; repeats beyond 0 to 1, may be negative

  void Build(DrawList& list) override;

 private:
  std::shared_ptr<Texture> texture_;
  glm::vec4 window_{0, 0, 1, 1};
};

// Takes taps and shows nothing.
class TapArea : public Graphic {
 public:
  void Build(DrawList&) override {}
};

}  // namespace engine
