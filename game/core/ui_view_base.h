// What every view is built from.
//
// The view itself is a component on the root object of its template. Its hooks come in this order: OnInit once after
// loading, then SetSize; at each opening Refresh (texts), OnShow, and PlayOpenAnim while input is locked; OnUpdate
// every frame while open; PlayCloseAnim, then OnClose. A view is loaded once and keeps its fields from one opening to
// the next.
//
// Its event class lives for the whole run, owned by the view manager: it takes the open arguments before the texts are
// set, follows the event bus while the view is open, and may answer the back key.
#pragma once

#include <glm/vec2.hpp>

#include "engine/app/task.h"
#include "engine/scene/rect.h"
#include "engine/ui/canvas.h"
#include "game/core/args.h"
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
  virtual void RegisterEvents() { SetListening(true); }
  virtual void UnregisterEvents() { SetListening(false); }
  virtual void SetListening(bool on) {}
  virtual bool OnBackKey(UIViewId id) { return false; }
};

template <class TView>
class UIViewCtrl : public UIViewCtrlBase {
 public:
  engine::Ref<TView> View;

  UIViewBase* GetView() const override { return View.Get(); }
  void SetView(UIViewBase* view) override { View = dynamic_cast<TView*>(view); }
  void ClearView() override { View = nullptr; }
};
