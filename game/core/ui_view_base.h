// What every view is built from.
//
// The view itself is a component on the root object of its template. Its hooks come in this order: OnInit once after
// loading, then SetSize; at each opening Refresh (texts), OnShow, and PlayOpenAnim while input is locked; OnUpdate
// every frame while open; PlayCloseAnim, then OnClose. A view is loaded once and keeps its fields from one opening to
// the next.
//
// Its controller lives for the whole run, owned by the view manager: it takes the open arguments before the texts are
// set, hears of the bus's events that its constructor names while the view is open, and may answer the back key.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/app/task.h"
#include "engine/scene/rect.h"
#include "engine/ui/canvas.h"
#include "game/core/args.h"
#include "game/core/event_system.h"
#include "game/ids/views.h"

class UIViewBase : public engine::Component {
 public:
  engine::Ref<engine::Raycaster> GR;  // views behind the board have none
  glm::vec2 OriginOffsetMin{0}, OriginOffsetMax{0};
  engine::Ref<engine::Rect> RootTransform;  // the rectangle that the view hangs in

  virtual engine::Canvas& GetCanvas();
  virtual void OnInit() = 0;
  virtual void OnViewDestroyed() = 0;
  virtual engine::Task PlayOpenAnim();
  virtual engine::Task PlayCloseAnim();
  virtual void OnShow() {}
  virtual void OnClose() {}
  virtual void Refresh() {}
  virtual void OnUpdate() {}
  virtual void SetSize() {}

  float GetTopInset() const;  // of the device, in units of the interface
  float GetBottomInset() const;
  void ApplySafeArea();

 protected:
  void Destroyed() override { OnViewDestroyed(); }

 private:
  engine::Ref<engine::Canvas> canvas_;
};

class UIViewCtrlBase {
 public:
  virtual ~UIViewCtrlBase() = default;
  bool IsOpen = false;
  bool Busy = false;  // the open or close animation runs

  virtual UIViewBase* GetView() const = 0;
  virtual void SetView(UIViewBase* view) = 0;
  virtual void ClearView() = 0;
  virtual void OnOpen(const Args& args) {}
  virtual bool OnBackKey(UIViewId id) { return false; }

  void RegisterEvents();
  void UnregisterEvents();

 protected:
  void Hear(ZEventType event, ZeventHandler handler) { heard_.emplace_back(event, std::move(handler)); }

 private:
  std::vector<std::pair<ZEventType, ZeventHandler>> heard_;
};

template <class TView>
class UIViewCtrl : public UIViewCtrlBase {
 public:
  engine::Ref<TView> View;

  UIViewBase* GetView() const override { return View.Get(); }
  void SetView(UIViewBase* view) override { View = dynamic_cast<TView*>(view); }
  void ClearView() override { View = nullptr; }

 protected:
  // Hear(bw_OnRefreshMain, &Orvane_UIMainView::RefreshPages), or a function that takes the view and the event's
  // arguments.
  template <class Tell>
  void Hear(ZEventType event, Tell tell) {
    UIViewCtrlBase::Hear(event, [this, tell](const Args& args) {
      TView* view = View.Get();
      if (!view) return;
      if constexpr (std::is_invocable_v<Tell, TView&, const Args&>) {
        std::invoke(tell, *view, args);
      } else {
        std::invoke(tell, *view);
      }
    });
  }
};
