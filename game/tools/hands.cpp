#include "game/tools/hands.h"

#include <string_view>

#include "engine/ui/canvas.h"
#include "game/core/ui_mgr.h"

using engine::Object;

namespace hands {
namespace {

const Object* FindShown(const Object& top, std::string_view name) {
  if (!top.Active() || !engine::canvases::SightOf(top).shown) return nullptr;
  if (top.Name() == name) return &top;
  for (const Object* child : top.Children()) {
    if (const Object* found = FindShown(*child, name)) return found;
  }
  return nullptr;
}

UIViewId FrontView() {
  UIMgr& views = UIMgr::GetInstance();
  UIViewId front = dz_None;
  std::pair<int, int> height;
  for (UIViewId id : views.GetOpenViews()) {
    UIViewBase* view = views.GetView(id);
    if (!view || id == dz_ShowFly || id == dz_DebugInfo) continue;
    std::pair<int, int> own = {view->GetCanvas().SortingLayer(), view->GetCanvas().SortingOrder()};
    if (front == dz_None || own > height) front = id, height = own;
  }
  return front;
}

}  // namespace

bool PopupInFront() {
  UIViewId front = FrontView();
  return front != dz_None && front != dz_Main && front != dz_Game;
}

std::optional<glm::vec2> FindButton(std::span<const char* const> names) {
  const UIViewBase* view = UIMgr::GetInstance().GetView(FrontView());
  for (const char* name : names) {
    const Object* found = view ? FindShown(view->GetObject(), name) : nullptr;
    if (!found) continue;
    glm::vec4 box = engine::canvases::PixelBox(*found->GetRect());
    return glm::vec2(box.x + box.z, box.y + box.w) / 2.0f;
  }
  return {};
}

}  // namespace hands
