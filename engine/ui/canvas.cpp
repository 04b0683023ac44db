/*
 * Keeps the root canvases as large as the screen, finds whose sorting a canvas follows, and turns
 * interface units into screen pixels. A root stage enters the canvas into CanvasPass::roots;
 * RunPass resizes those first, then calls the listener, then runs the drawing pass. Changes of
 * stage and sorting are reported through scene::TreeChanged, so that the pass gathers its lists
 * anew. FlatPlace flattens an object's world matrix to two axes and an origin in pixels, and the
 * conversions and boxes rest on it.
 */
#include "engine/ui/canvas.h"

#include <algorithm>

#include "engine/draw/camera.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas_pass.h"
#include "engine/ui/flat_place.h"
#include "engine/ui/marks.h"

namespace engine {
namespace {

constexpr glm::vec2 kDesign{720, 1280};

std::function<void()> will_render;
Ref<Camera> camera;

void CoverScreen(Canvas& canvas) {
  Rect& rect = *canvas.GetRect();
  if (rect.SizeDelta() != canvases::Size()) rect.SetSizeDelta(canvases::Size());
}

template <class T>
void Change(T& value, T now) {
  // An equal value must not count as a change, or setters called each frame would have the pass
  // gather its lists anew each time.
  if (value == now) return;
  value = now;
  scene::TreeChanged();
}

}  // namespace

// --- Components ------------------------------------------------------------------------------------------------------

Canvas::Canvas() : Component(marks::kCanvas) {}
Canvas::~Canvas() = default;
Raycaster::Raycaster() : Component(marks::kRaycaster) {}
CanvasGroup::CanvasGroup() : Component(marks::kGroup) {}
RectMask::RectMask() : Component(marks::kMask) {}

void Canvas::Attached() {
  if (!GetRect()) GetObject().Add<Rect>();
}

void Canvas::SetStage(Stage stage) {
  auto& roots = CanvasPass::roots;
  // Taken out first, so that a second call does not enter the canvas twice and kNested leaves it
  // out.
  std::erase(roots, this);
  stage_ = stage;
  if (stage != Stage::kNested) {
    roots.push_back(this);
    CoverScreen(*this);
  }
  scene::TreeChanged();
}

void Canvas::Destroyed() {
  std::erase(CanvasPass::roots, this);
  scene::TreeChanged();
}

const Canvas& Canvas::Sorter() const {
  const Canvas* canvas = this;
  while (canvas->stage_ == Stage::kNested && !canvas->override_) {
    const Object* parent = canvas->GetObject().Parent();
    const Canvas* outer = parent ? parent->GetInParents<Canvas>() : nullptr;
    if (!outer) break;
    canvas = outer;
  }
  return *canvas;
}

int Canvas::SortingLayer() const { return Sorter().layer_; }
int Canvas::SortingOrder() const { return Sorter().order_; }
void Canvas::SetOverrideSorting(bool on) { Change(override_, on); }
void Canvas::SetSortingLayer(int id) { Change(layer_, id); }
void Canvas::SetSortingOrder(int order) { Change(order_, order); }

// --- The screen ------------------------------------------------------------------------------------------------------

namespace canvases {

float PixelsPerUnit() {
  // The smaller share wins: 1440×1920 gives 2 and 1.5, so 1.5, and Size is 960×1280. A screen
  // without size counts as 1, so Size can divide by it.
  glm::vec2 share = glm::vec2(device::ScreenSize()) / kDesign;
  float scale = std::min(share.x, share.y);
  return scale > 0 ? scale : 1;
}

glm::vec2 Size() { return glm::vec2(device::ScreenSize()) / PixelsPerUnit(); }

Camera& InterfaceCamera() {
  if (!camera) {
    Object& object = Object::Create("UICamera");
    object.SurviveLoads();
    object.SetLocalPosition({0, 0, -1000});
    camera = &object.Add<Camera>();
    camera->SetHalfHeight(Size().y / 2);
    uint32_t layers = 0;
    for (const char* layer : {"UI", "MiddleUI", "BackUI"}) layers |= 1u << LayerByName(layer);
    camera->SetLayerMask(layers);
  }
  return *camera;
}

void OnWillRender(std::function<void()> call) { will_render = std::move(call); }

void RunPass() {
  for (Canvas* canvas : CanvasPass::roots) CoverScreen(*canvas);
  if (camera) camera->SetHalfHeight(Size().y / 2);
  // Runs a copy, so a listener may replace itself through OnWillRender while it is being called.
  if (auto call = will_render) call();
  CanvasPass::Run();
}

glm::vec2 ToPixel(const Rect& rect) { return FlatPlace::Of(rect.GetObject()).origin; }

glm::vec2 ToLocal(const Rect& rect, glm::vec2 pixel) {
  glm::vec2 local{0};
  FlatPlace::Of(rect.GetObject()).ToLocal(pixel, &local);
  return local;
}

glm::vec4 PixelBox(const Rect& rect) {
  return FlatPlace::Of(rect.GetObject()).Bounds(rect.LocalMin(), rect.LocalMax());
}

Sight SightOf(const Object& object) {
  Sight sight;
  bool masked = true;
  for (const Object* o = &object; o; o = o->Parent()) {
    bool breaks_out = false;
    for (const auto& component : o->Components()) {
      if (component->Mark() == marks::kCanvas) {
        const Canvas& canvas = static_cast<const Canvas&>(*component);
        sight.shown = sight.shown && canvas.Enabled();
        // The walk goes upwards, so the outermost root canvas has the last word.
        if (canvas.GetStage() != Canvas::Stage::kNested) sight.stage = canvas.GetStage();
        breaks_out = canvas.OverridesSorting();
      } else if (component->Mark() == marks::kGroup && component->Enabled()) {
        sight.alpha *= static_cast<const CanvasGroup&>(*component).Alpha();
      } else if (component->Mark() == marks::kMask && component->Enabled() && masked && o->GetRect()) {
        sight.clip = Overlap(sight.clip, PixelBox(*o->GetRect()));
      }
    }
    // Only after all components of this object: a mask beside the overriding canvas still clips,
    // those further up no longer do.
    masked = masked && !breaks_out;
  }
  return sight;
}

}  // namespace canvases

// --- Planes ----------------------------------------------------------------------------------------------------------

FlatPlace FlatPlace::Of(const Object& object) {
  // The matrix's columns are x axis, y axis, z axis and position. World 0 is mid-screen: at 1.5
  // pixels a unit on 1440×1920, the place (100, 0) becomes pixel (870, 960).
  const glm::mat4& world = object.WorldMatrix();
  float scale = canvases::PixelsPerUnit();
  return {glm::vec2(world[0]) * scale, glm::vec2(world[1]) * scale,
          glm::vec2(world[3]) * scale + glm::vec2(device::ScreenSize()) * 0.5f};
}

bool FlatPlace::ToLocal(glm::vec2 pixel, glm::vec2* local) const {
  // The inverse of ToPixel by determinants; `local` is untouched when the axes span no area.
  float area = x.x * y.y - x.y * y.x;
  if (area == 0) return false;
  glm::vec2 d = pixel - origin;
  *local = glm::vec2(d.x * y.y - d.y * y.x, x.x * d.y - x.y * d.x) / area;
  return true;
}

glm::vec4 FlatPlace::Bounds(glm::vec2 min, glm::vec2 max) const {
  // Starts inside out, so the first corner sets all sides; all four are needed as the place may be
  // turned.
  glm::vec4 box{1e9f, 1e9f, -1e9f, -1e9f};
  for (glm::vec2 corner : {min, max, glm::vec2(min.x, max.y), glm::vec2(max.x, min.y)}) {
    glm::vec2 p = ToPixel(corner);
    box = {std::min(box.x, p.x), std::min(box.y, p.y), std::max(box.z, p.x), std::max(box.w, p.y)};
  }
  return box;
}

}  // namespace engine
