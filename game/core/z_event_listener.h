// How the game's code hears of fingers on an element:
//
//   Orvane_ZEventListener::Get(button, false)->OnClick = [this] { … };
//
// Each callback is called when it is set; setting one replaces the last. When all three drag callbacks are set, a click
// that ended more than 10 pixels from where the finger came down is a drag and not a click. A held press repeats
// OnLongPress. A listener that passes through hands press, release and click on to the next listener below it.
#pragma once

#include <functional>

#include "engine/ui/pointer.h"

class Orvane_ZEventListener : public engine::PointerTarget {
 public:
  static Orvane_ZEventListener* Get(engine::Object* object, bool passThrough = false);  // null for null

  std::function<void()> OnClick, OnMouseDown, OnMouseUp, OnLongPress;
  std::function<void(const engine::PointerEvent&)> OnStartDrag, OnDraging, OnStopDrag, OnPointerIn, OnPointerOut;
  double PressTime = -1;
  double LastLongPressTime = 0;
  glm::vec2 PressPosition{0};
  bool PassThrough = false;

  void CopyTo(Orvane_ZEventListener* other) const;  // all but OnLongPress, which stays its own

  void PointerDown(const engine::PointerEvent& event) override;
  void PointerUp(const engine::PointerEvent& event) override;
  void PointerClick(const engine::PointerEvent& event) override;
  void PointerEnter(const engine::PointerEvent& event) override;
  void PointerExit(const engine::PointerEvent& event) override;
  bool HandlesDrags() const override { return OnStartDrag || OnDraging || OnStopDrag; }
  void BeginDrag(const engine::PointerEvent& event) override;
  void Drag(const engine::PointerEvent& event) override;
  void EndDrag(const engine::PointerEvent& event) override;

 protected:
  void Update() override;

 private:
  void PassOn(const engine::PointerEvent& event, void (engine::PointerTarget::*notify)(const engine::PointerEvent&));
};
