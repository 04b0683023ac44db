#include "game/core/view_flow.h"

#include <ifaddrs.h>
#include <net/if.h>

#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "game/core/hooks.h"
#include "game/core/sound_mgr.h"
#include "game/core/ui_mgr.h"

namespace CommonUtil {

// --- Views, one after another ----------------------------------------------------------------------------------------

engine::Task WaitViewClosed(UIViewId id) {
  UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(id);
  while (ctrl && (ctrl->IsOpen || ctrl->Busy)) co_await engine::NextFrame{};
}

engine::Task WaitViewsClosed(UIViewId id, std::vector<UIViewId> others) {
  others.insert(others.begin(), id);
  for (;;) {
    bool open = false;
    for (UIViewId view : others) {
      UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(view);
      open = open || (ctrl && ctrl->IsOpen);
    }
    if (!open) co_return;
    co_await engine::NextFrame{};
  }
}

engine::Tween PlayPopIn(engine::Rect* rect) {
  engine::Object* object = &rect->GetObject();
  object->SetLocalScale(1);
  engine::Sequence pop;
  pop.Append(engine::ScaleTo(object, 1.02f, 0.12)).Append(engine::ScaleTo(object, 0.99f, 0.09));
  pop.Append(engine::ScaleTo(object, 1, 0.06));
  return pop;
}

// Whole from the first picture: a panel that fades shows its edges through what lies on it.
engine::Task OpenAnimation(engine::Ref<engine::Rect> rect) {
  co_await engine::NextFrame{};
  if (rect) co_await PlayPopIn(rect.Get());
}

// --- Curves ----------------------------------------------------------------------------------------------------------

glm::vec2 QuadBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2) {
  float u = 1 - t;
  return u * u * p0 + 2 * t * u * p1 + t * t * p2;
}

glm::vec2 CubicBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, glm::vec2 p3) {
  float u = 1 - t;
  return u * u * u * p0 + 3 * t * u * u * p1 + 3 * t * t * u * p2 + t * t * t * p3;
}

// --- Fingers and screen ----------------------------------------------------------------------------------------------

void PlayClickSound() {
  SoundMgr::GetInstance().PlaySound(o_SOUND_COMMON_BTN, 0.01f, 1);
  if (Hooks.clicked) Hooks.clicked();
}

glm::vec2 GetScreenPoint(const engine::Rect& rect) { return engine::canvases::ToPixel(rect); }
bool IsInUpperHalf(const engine::Rect& rect) {
  return GetScreenPoint(rect).y >= static_cast<float>(engine::device::ScreenSize().y) * 0.5f;
}

// A way out of the device; a backend on the device itself needs none.
bool IsNetworkReachable() {
  if (!engine::settings::Flag("network", true)) return false;
  if (engine::settings::Text("backend.host").starts_with("127.")) return true;
  ifaddrs* list = nullptr;
  if (getifaddrs(&list)) return false;
  bool up = false;
  for (ifaddrs* a = list; a; a = a->ifa_next) {
    up = up || ((a->ifa_flags & IFF_RUNNING) && !(a->ifa_flags & IFF_LOOPBACK));
  }
  freeifaddrs(list);
  return up;
}

}  // namespace CommonUtil

void OnTap(engine::Object* button, std::function<void()> act) {
  Orvane_ZEventListener::Get(button)->OnClick = [act = std::move(act)] {
    CommonUtil::PlayClickSound();
    act();
  };
}

void CloseOnTap(engine::Object* button, UIViewId view) {
  OnTap(button, [view] { UIMgr::GetInstance().CloseView(view); });
}
