/*
 * Moves a pressed button's scale like a spring and turns taps and drags into switch and slider
 * values. A press only sets a goal; the button's Update carries the scale there over the frames
 * and ends its own updates once it rests unpressed. The setters of toggle and slider change value
 * and parts silently, and the pointer handlers add the call to on_changed.
 */
#include "engine/ui/controls.h"

#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/ui/canvas.h"

namespace engine {

// --- ButtonPress -----------------------------------------------------------------------------------------------------

namespace {
// Damping below 2 * sqrt(1400), about 75, lets the spring overshoot, which makes the bounce.
constexpr float kPressed = 0.95f, kStiffness = 1400, kDamping = 34, kStep = 1 / 240.0f;
}

void ButtonPress::PointerDown(const PointerEvent&) {
  pressed_ = true;
  WantUpdates(true);
}

// Updates stay on, since the spring still has to travel back.
void ButtonPress::PointerUp(const PointerEvent&) { pressed_ = false; }

void ButtonPress::BecameInactive() {
  pressed_ = false;
  speed_ = 0;
  Show(1);
  WantUpdates(false);
}

// Whatever scale the object was given meanwhile is the plain one.
void ButtonPress::Show(float factor) {
  if (factor == shown_) return;
  glm::vec3 scale = GetObject().LocalScale();
  // With a plain scale of 2 at 0.95, set_ is 1.9; finding 3 there instead makes 3 the plain scale.
  if (shown_ == 1 || scale != set_) plain_ = scale;
  shown_ = factor;
  set_ = factor == 1 ? plain_ : plain_ * glm::vec3(factor, factor, 1);
  GetObject().SetLocalScale(set_);
}

void ButtonPress::Update() {
  float goal = pressed_ ? kPressed : 1, factor = shown_;
  // Short steps keep the stiff spring stable in long frames: 10 ms are two full steps and a rest
  // of about 1.7 ms.
  for (auto left = static_cast<float>(TheClock().RealDelta()); left > 0; left -= kStep) {
    speed_ += ((goal - factor) * kStiffness - speed_ * kDamping) * std::min(left, kStep);
    factor += speed_ * std::min(left, kStep);
  }
  // Both must be small, because a bounce passes the goal at speed.
  if (std::abs(goal - factor) < 0.0005f && std::abs(speed_) < 0.02f) {
    factor = goal;
    speed_ = 0;
    if (!pressed_) WantUpdates(false);
  }
  Show(factor);
}

// --- Toggle ----------------------------------------------------------------------------------------------------------

void Toggle::SetOn(bool on) {
  on_ = on;
  if (on_part_) on_part_->SetActive(on);
  if (off_part_) off_part_->SetActive(!on);
}

void Toggle::SetParts(Object* on, Object* off) {
  on_part_ = on;
  off_part_ = off;
  SetOn(on_);
}

void Toggle::PointerClick(const PointerEvent&) {
  SetOn(!on_);
  // A copy, so that the handler may replace on_changed while it runs.
  if (auto call = on_changed) call(on_);
}

// --- Slider ----------------------------------------------------------------------------------------------------------

void Slider::SetValue(float value) {
  // NaN fails the comparison and becomes 0.
  value_ = value >= 0 ? std::min(value, 1.0f) : 0;
  if (fill_) fill_->SetFillAmount(value_);
  if (!handle_) return;
  handle_->SetAnchors({value_, handle_->AnchorMin().y}, {value_, handle_->AnchorMax().y});
}

void Slider::SetParts(Image* fill, Rect* handle) {
  fill_ = fill;
  handle_ = handle;
  SetValue(value_);
}

void Slider::PointerDown(const PointerEvent& event) { Follow(event); }
void Slider::Drag(const PointerEvent& event) { Follow(event); }

void Slider::Follow(const PointerEvent& event) {
  const Rect& rect = *GetRect();
  float before = value_, width = rect.Width();
  if (width <= 0) return;
  SetValue((canvases::ToLocal(rect, event.position).x - rect.LocalMin().x) / width);
  // A finger dragged on beyond the end leaves the value at 1 and calls nobody.
  if (value_ == before) return;
  if (auto call = on_changed) call(value_);
}

}  // namespace engine
