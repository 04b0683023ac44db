// Canvases: what interface elements are drawn on.
//
// The three root canvases ("back", "middle", "root") share one scale: 720×1280 units, grown so that neither side is
// ever smaller (720×1600, 960×1280). One unit is one unit of the interface's world, whose middle is the middle of the
// screen; InterfaceCamera turns it into pixels. A canvas below another one that overrides its sorting is drawn apart,
// in the order of sorting layer, order and place in the tree, and free of the masks above it. A disabled canvas hides
// its tree and keeps it alive. Elements are drawn in tree order. Nothing is rebuilt while nothing changes.
#pragma once

#include <functional>
#include <glm/vec4.hpp>
#include <memory>

#include "engine/draw/draw_list.h"
#include "engine/scene/rect.h"

namespace engine {

class Camera;
struct Sheet;

class Canvas : public Component {
 public:
  Canvas();
  ~Canvas() override;

  enum class Stage { kNested, kBack, kMiddle, kRoot };
  Stage GetStage() const { return stage_; }
  void SetStage(Stage stage);  // of a root canvas

  bool OverridesSorting() const { return override_; }
  void SetOverrideSorting(bool on);
  int SortingLayer() const;  // inherited unless overridden
  int SortingOrder() const;
  void SetSortingLayer(int id);
  void SetSortingOrder(int order);

 protected:
  void Attached() override;
  void Destroyed() override;

 private:
  friend class CanvasPass;
  const Canvas& Sorter() const;  // whose sorting counts
  Stage stage_ = Stage::kNested;
  bool override_ = false;
  int layer_ = 0, order_ = 0;
  std::unique_ptr<Sheet> sheet_;
};

// Lets the pointer reach the elements of the nearest canvas above or on the same object. Without one they are only
// seen.
class Raycaster : public Component {
 public:
  Raycaster();
};

// Alpha and touch of a whole subtree.
class CanvasGroup : public Component {
 public:
  CanvasGroup();
  float Alpha() const { return alpha_; }
  void SetAlpha(float alpha) { alpha_ = alpha; }
  bool TakesTaps() const { return taps_; }
  void SetTakesTaps(bool on) { taps_ = on; }

 private:
  float alpha_ = 1;
  bool taps_ = true;
};

// Clips what lies below to its rectangle. Elements that are not maskable are drawn all the same.
class RectMask : public Component {
 public:
  RectMask();
};

namespace canvases {

Camera& InterfaceCamera();
glm::vec2 Size();  // of the three root canvases, in units
float PixelsPerUnit();

// The frame's step "canvas pass": sizes, layout groups, and the lists of what changed. The device draws them.
void RunPass();

// Calls one listener, or none, before each canvas pass, with the frame's screen size already in place.
void OnWillRender(std::function<void()> call);

// Screen pixels (origin lower left) and the place in a rectangle, relative to its pivot.
glm::vec2 ToPixel(const Rect& rect);  // the pivot
glm::vec2 ToLocal(const Rect& rect, glm::vec2 pixel);
glm::vec4 PixelBox(const Rect& rect);  // the whole rectangle: left, bottom, right, top

// How something is seen that hangs below a canvas and is no graphic: particles, trails.
struct Sight {
  Canvas::Stage stage = Canvas::Stage::kNested;  // kNested: below no canvas at all
  bool shown = true;                             // false under a disabled canvas
  float alpha = 1;
  glm::vec4 clip = kNoClip;
};
Sight SightOf(const Object& object);

}  // namespace canvases
}  // namespace engine
