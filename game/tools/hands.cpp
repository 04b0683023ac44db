/*
 * Turns the question of what can be tapped now into a point in pixels. FrontView picks the open
 * view that lies highest, and the two searches walk down that view's tree of objects and return
 * the middle of one that fits. An empty result means that there is no such place. Nothing is
 * touched here; the caller posts the tap.
 */
#include "game/tools/hands.h"

#include <string_view>
#include <vector>

#include "engine/data/random.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"
#include "game/core/ui_mgr.h"

using engine::Object;

namespace hands {
namespace {

// Depth first, a parent before its children, so the first match in tree order wins. An object that
// is inactive or not shown takes its whole subtree out of the search.
const Object* FindShown(const Object& top, std::string_view name) {
  if (!top.Active() || !engine::canvases::SightOf(top).shown) return nullptr;
  if (top.Name() == name) return &top;
  for (const Object* child : top.Children()) {
    if (const Object* found = FindShown(*child, name)) return found;
  }
  return nullptr;
}

glm::vec2 MiddleOf(const Object& object) {
  glm::vec4 box = engine::canvases::PixelBox(*object.GetRect());
  return glm::vec2(box.x + box.z, box.y + box.w) / 2.0f;
}

// Asks who is hit at the object's middle and climbs to the nearest PointerTarget: a button under
// something else fails, one under its own label passes.
bool HearsTap(const Object& object) {
  const auto* target = object.Get<engine::PointerTarget>();
  if (!target || target->HandlesDrags() || !object.GetRect()) return false;
  const Object* hit = engine::pointer::FirstUnder(MiddleOf(object));
  while (hit && !hit->Get<engine::PointerTarget>()) hit = hit->Parent();
  return hit == &object;
}

void AddHearers(const Object& top, std::vector<const Object*>* found) {
  if (!top.Active() || !engine::canvases::SightOf(top).shown) return;
  if (HearsTap(top)) found->push_back(&top);
  for (const Object* child : top.Children()) AddHearers(*child, found);
}

}  // namespace

UIViewId FrontView() {
  UIMgr& views = UIMgr::GetInstance();
  UIViewId front = dz_None;
  std::pair<int, int> height;
  for (UIViewId id : views.GetOpenViews()) {
    UIViewBase* view = views.GetView(id);
    if (!view || id == dz_ShowFly || id == dz_DebugInfo) continue;
    // Pairs compare the layer first, so {2, 0} lies above {1, 9}.
    std::pair<int, int> own = {view->GetCanvas().SortingLayer(), view->GetCanvas().SortingOrder()};
    if (front == dz_None || own > height) front = id, height = own;
  }
  return front;
}

bool PopupInFront() {
  UIViewId front = FrontView();
  return front != dz_None && front != dz_Main && front != dz_Game;
}

std::optional<glm::vec2> FindButton(std::span<const char* const> names, int later) {
  const UIViewBase* view = UIMgr::GetInstance().GetView(FrontView());
  for (const char* name : names) {
    const Object* found = view ? FindShown(view->GetObject(), name) : nullptr;
    // Only shown names count down: with later = 1 and the first and third shown, the third is
    // returned.
    if (found && later-- == 0) return MiddleOf(*found);
  }
  return {};
}

std::optional<glm::vec2> FindAnything() {
  static engine::Random dice(7);  // its own: hands change a game, not its chances
  std::vector<const Object*> found;
  if (const UIViewBase* view = UIMgr::GetInstance().GetView(FrontView())) AddHearers(view->GetObject(), &found);
  if (found.empty()) return {};
  return MiddleOf(*found[static_cast<size_t>(dice.Int(0, static_cast<int>(found.size())))]);
}

}  // namespace hands
