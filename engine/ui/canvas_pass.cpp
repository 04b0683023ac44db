/*
 * Gathers the scene tree into flat lists and turns each canvas's sheet into one draw list, redoing
 * only what changed. Refresh walks down from the root canvases when the tree's version has moved.
 * Run lets layouts follow their content, refreshes again, works out clips and alphas, and redraws
 * the sheets whose looks differ from those last drawn. Offer hands the finished sheets to the
 * device, and Under searches the same lists for what lies below a finger. The lists hold bare
 * pointers into the tree, so they must be refreshed before use.
 */
#include "engine/ui/canvas_pass.h"

#include <algorithm>

#include "engine/scene/scene.h"
#include "engine/ui/flat_place.h"
#include "engine/ui/layout_group.h"
#include "engine/ui/marks.h"
#include "engine/ui/pointer.h"

namespace engine {

std::vector<Canvas*> CanvasPass::roots;
uint32_t CanvasPass::seen_tree_ = 0;
std::vector<Sheet*> CanvasPass::sheets_;
std::vector<CanvasPass::Clip> CanvasPass::clips_;
std::vector<CanvasPass::Group> CanvasPass::groups_;
std::vector<Layout*> CanvasPass::layouts_;

void CanvasPass::Run() {
  static bool offered = false;
  if (!offered) device::OnFlat(Offer);
  offered = true;

  Refresh();
  for (size_t i = layouts_.size(); i-- > 0;)
    layouts_[i]->Follow();  // inner ones first: their size may be their content's
  // The layouts may have changed the tree, which makes the lists stale; if not, this costs one
  // comparison.
  Refresh();
  FollowClipsAndGroups();
  for (Sheet* sheet : sheets_) {
    if (Changed(*sheet)) Draw(*sheet);
  }
}

// --- The tree as lists -----------------------------------------------------------------------------------------------

void CanvasPass::Refresh() {
  if (seen_tree_ == scene::TreeVersion()) return;
  seen_tree_ = scene::TreeVersion();
  sheets_.clear();
  layouts_.clear();
  // Entry 0 stands for no mask and no group, so real ones start at 1 and an index of 0 ends the
  // way outwards.
  clips_.assign(1, {.pixels = kNoClip});
  groups_.assign(1, {});
  for (Canvas* canvas : roots) {
    if (!canvas->ActiveAndEnabled()) continue;
    Visit(canvas->GetObject(), {Open(*canvas, canvas->GetStage()), 0, 0, false});
  }
  // Stable, so canvases of equal sorting keep their place in the tree. Each sheet belongs to a
  // root or an overriding canvas, whose own layer and order are the ones that count.
  std::stable_sort(sheets_.begin(), sheets_.end(), [](const Sheet* a, const Sheet* b) {
    if (a->stage != b->stage) return a->stage < b->stage;
    if (a->canvas->layer_ != b->canvas->layer_) return a->canvas->layer_ < b->canvas->layer_;
    return a->canvas->order_ < b->canvas->order_;
  });
}

Sheet* CanvasPass::Open(Canvas& canvas, Canvas::Stage stage) {
  if (!canvas.sheet_) canvas.sheet_ = std::make_unique<Sheet>();
  Sheet* sheet = canvas.sheet_.get();
  sheet->canvas = &canvas;
  sheet->stage = stage;
  // Only the items are gathered anew. `list` and `drawn` stay, so a sheet whose looks come out the
  // same need not be drawn again.
  sheet->items.clear();
  sheets_.push_back(sheet);
  return sheet;
}

// `spot` is passed by value: what an object changes in it reaches its children and not its
// siblings.
void CanvasPass::Visit(Object& object, Spot spot) {
  if (!object.ActiveSelf() || object.IsDestroyed()) return;
  Rect* rect = object.GetRect();
  Canvas* canvas = nullptr;
  RectMask* mask = nullptr;
  bool raycaster = false;
  for (const auto& owned : object.Components()) {
    Component* component = owned.get();
    if (component->Mark() == marks::kCanvas) {
      canvas = static_cast<Canvas*>(component);
    } else if (!component->Enabled()) {
      continue;
    } else if (component->Mark() == marks::kRaycaster) {
      raycaster = true;
    } else if (component->Mark() == marks::kGroup) {
      groups_.push_back({static_cast<CanvasGroup*>(component), spot.group});
      spot.group = static_cast<int>(groups_.size()) - 1;
    } else if (component->Mark() == marks::kMask) {
      mask = static_cast<RectMask*>(component);
    } else if (component->Mark() == marks::kLayout) {
      layouts_.push_back(static_cast<Layout*>(component));
    }
  }
  if (canvas) {
    if (!canvas->Enabled()) return;
    // Each canvas decides afresh: a nested one without a Raycaster makes its elements deaf, though
    // the canvas above has one.
    spot.live = raycaster;
    if (canvas->stage_ == Canvas::Stage::kNested && canvas->override_) {
      // The new sheet keeps the stage of the one around it. The clip is dropped, the group is not,
      // so it still fades with what is above.
      spot.sheet = Open(*canvas, spot.sheet->stage);
      spot.clip = 0;
    }
  }
  if (rect) {
    for (const auto& component : object.Components()) {
      if (component->Mark() != marks::kGraphic || !component->Enabled()) continue;
      Graphic* graphic = static_cast<Graphic*>(component.get());
      spot.sheet->items.push_back({graphic, graphic->Maskable() ? spot.clip : 0, spot.group, spot.live});
    }
    // After the graphics, so a mask clips the children of its object and not the graphics beside
    // it.
    if (mask) {
      clips_.push_back({rect, spot.clip});
      spot.clip = static_cast<int>(clips_.size()) - 1;
    }
  }
  for (Object* child : object.Children()) Visit(*child, spot);
}

// --- What changed ----------------------------------------------------------------------------------------------------

void CanvasPass::FollowClipsAndGroups() {
  // Outer entries were added before inner ones, so one pass forward finds each outer clip and
  // alpha already worked out.
  for (size_t i = 1; i < clips_.size(); ++i) {
    Clip& clip = clips_[i];
    clip.pixels = Overlap(canvases::PixelBox(*clip.rect), clips_[clip.outer].pixels);
  }
  for (size_t i = 1; i < groups_.size(); ++i) {
    Group& group = groups_[i];
    group.alpha = std::clamp(group.group->Alpha(), 0.0f, 1.0f) * groups_[group.outer].alpha;
  }
}

Sheet::Look CanvasPass::LookOf(const Sheet::Item& item) {
  // Alpha in steps of 1/256: 0.5 becomes 128 and 1 becomes 256. Fades too small to change the step
  // cause no redraw.
  return {item.graphic->Version(), item.graphic->GetObject().PlaceVersion(),
          static_cast<uint32_t>(groups_[item.group].alpha * 256 + 0.5f), clips_[item.clip].pixels};
}

bool CanvasPass::Changed(const Sheet& sheet) {
  return sheet.screen != device::ScreenSize() ||
         !std::equal(sheet.items.begin(), sheet.items.end(), sheet.drawn.begin(), sheet.drawn.end(),
                     [](const Sheet::Item& item, const Sheet::Look& look) { return LookOf(item) == look; });
}

// --- Drawing ---------------------------------------------------------------------------------------------------------

const BuiltGraphic& CanvasPass::Built(Graphic& graphic) {
  if (!graphic.built_) graphic.built_ = std::make_unique<BuiltGraphic>();
  BuiltGraphic& built = *graphic.built_;
  const Rect& rect = *graphic.GetRect();
  glm::vec2 size = rect.Size();
  float pixels = canvases::PixelsPerUnit();  // letters are drawn for the screen's own pixels
  // The geometry is in the rectangle's own units, so moving or fading a graphic reuses it; only
  // these four things build it anew.
  if (built.version == graphic.Version() && built.size == size && built.pivot == rect.Pivot() &&
      built.pixels == pixels) {
    return built;
  }
  built.pixels = pixels;
  built.version = graphic.Version();
  built.size = size;
  built.pivot = rect.Pivot();
  built.list.Clear();
  graphic.Build(built.list);
  // Effects run in component order, each on what the last one left, and before the bounds are
  // taken, so they count in these.
  for (const auto& component : graphic.GetObject().Components()) {
    if (component->Mark() == marks::kGraphicEffect && component->Enabled()) {
      static_cast<GraphicEffect*>(component.get())->Change(built.list);
    }
  }
  built.min = glm::vec2(1e9f);
  built.max = glm::vec2(-1e9f);
  for (const FlatVertex& vertex : built.list.vertices) {
    built.min = glm::min(built.min, vertex.position);
    built.max = glm::max(built.max, vertex.position);
  }
  return built;
}

namespace {

uint32_t Faded(uint32_t color, uint32_t alpha) {  // alpha: 0 to 256
  return (color & 0xffffffu) | ((((color >> 24) * alpha) >> 8) << 24);
}

// Appends a list; what it draws keeps its own looks and takes the clip.
template <class Move>
void Append(DrawList& out, const DrawList& in, const glm::vec4* clip, Move move) {
  auto base = static_cast<uint32_t>(out.vertices.size());
  for (const FlatVertex& vertex : in.vertices) out.vertices.push_back(move(vertex));
  for (const FlatCommand& command : in.commands) {
    if (command.count == 0) continue;
    out.Begin(command.texture, command.shader, clip ? *clip : command.clip, command.parameters);
    // Indices count from the start of their own list, so they are moved up by the vertices already
    // there.
    for (uint32_t i = 0; i < command.count; ++i) out.indices.push_back(in.indices[command.first + i] + base);
    out.commands.back().count += command.count;
  }
}

}  // namespace

void CanvasPass::Draw(Sheet& sheet) {
  sheet.screen = device::ScreenSize();
  sheet.list.Clear();
  sheet.drawn.clear();
  for (const Sheet::Item& item : sheet.items) {
    Graphic& graphic = *item.graphic;
    // Noted before anything is skipped: Changed compares item by item, so hidden graphics need
    // their look in the list too.
    const Sheet::Look look = sheet.drawn.emplace_back(LookOf(item));
    if (look.alpha == 0 || graphic.Alpha() <= 0) continue;
    const BuiltGraphic& built = Built(graphic);
    FlatPlace place = FlatPlace::Of(graphic.GetObject());
    glm::vec4 seen = Overlap(Overlap(place.Bounds(built.min, built.max), look.clip), {0, 0, glm::vec2(sheet.screen)});
    if (Empty(seen)) continue;
    Append(sheet.list, built.list, &look.clip, [&](FlatVertex vertex) {
      vertex.position = place.ToPixel(vertex.position);
      if (look.alpha != 256) {
        vertex.color = Faded(vertex.color, look.alpha), vertex.color2 = Faded(vertex.color2, look.alpha);
      }
      return vertex;
    });
  }
}

void Sheet::DrawFlat(DrawList& out) {
  Append(out, list, nullptr, [](const FlatVertex& vertex) { return vertex; });
}

// What a camera's mask tells apart are the three root canvases, whatever layer the objects below them have.
void CanvasPass::Offer(std::vector<device::Turn>& turns) {
  // In the order of Stage: nested, back, middle, root.
  static const int layers[] = {LayerByName("UI"), LayerByName("BackUI"), LayerByName("MiddleUI"), LayerByName("UI")};
  if (seen_tree_ != scene::TreeVersion()) Run();  // a camera takes a picture in the middle of a frame
  for (Sheet* sheet : sheets_) {
    if (sheet->list.indices.empty()) continue;
    turns.push_back({TurnOf(sheet->stage), sheet->canvas->layer_, sheet->canvas->order_,
                     layers[static_cast<int>(sheet->stage)], sheet});
  }
}

// --- Fingers ---------------------------------------------------------------------------------------------------------

bool CanvasPass::Catches(const Sheet::Item& item, glm::vec2 pixel) {
  const Graphic& graphic = *item.graphic;
  if (!item.live || !graphic.TakesTaps()) return false;
  const Rect& rect = *graphic.GetRect();
  glm::vec2 local;
  if (!FlatPlace::Of(graphic.GetObject()).ToLocal(pixel, &local) || !rect.Contains(local)) return false;
  if (!Inside(clips_[item.clip].pixels, pixel)) return false;
  for (int group = item.group; group; group = groups_[group].outer) {
    if (!groups_[group].group->TakesTaps()) return false;
  }
  return !graphic.CoversNothing() || graphic.GetObject().Get<PointerTarget>();
}

void CanvasPass::Under(glm::vec2 pixel, bool first_only, std::vector<Graphic*>& found) {
  // May be asked between passes, so lists and clips are brought up to date first, in this order,
  // as Refresh empties the clips.
  Refresh();
  FollowClipsAndGroups();
  // Backwards through the drawing order, so `found` has the topmost first.
  for (size_t s = sheets_.size(); s-- > 0;) {
    const std::vector<Sheet::Item>& items = sheets_[s]->items;
    for (size_t i = items.size(); i-- > 0;) {
      if (!Catches(items[i], pixel)) continue;
      found.push_back(items[i].graphic);
      if (first_only) return;
    }
  }
}

}  // namespace engine
