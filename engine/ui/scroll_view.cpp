/*
 * Moves a content behind a viewport by drag, glide and pull. Overshoot is the common measure: what
 * has to be added to the position to bring the content back to its bounds. Drag uses it to hold or
 * stretch the content at an end, and Update to let it spring back. While a finger drags, Update
 * just measures the speed, with which the content glides on after EndDrag. Position changes are
 * reported through MoveTo.
 */
#include <algorithm>
#include <cmath>

#include "engine/data/clock.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"

namespace engine {
namespace {

constexpr float kGlide = 0.135f;   // share of the speed that is left after a second
constexpr float kPull = 20;        // how fast an end comes back
constexpr float kStretch = 0.55f;  // how much of a drag beyond the end is seen
constexpr float kStill = 0.001f;   // units: only a rounding error

// The further beyond the end, the harder the pull; never more than the view's own length.
float Stretched(float over, float length) {
  if (length <= 0) return 0;
  // In a view 500 long, a drag of 100 beyond the end shows about 50.
  float seen = (1 - 1 / (std::abs(over) * kStretch / length + 1)) * length;
  return std::copysign(seen, over);
}

}  // namespace

void ScrollView::Attached() { WantUpdates(true); }

void ScrollView::BecameInactive() {
  // A target that is switched off is not told of EndDrag, so the drag has to end here.
  dragging_ = false;
  StopMovement();
}

void ScrollView::SetAxes(bool horizontal, bool vertical) {
  horizontal_ = horizontal;
  vertical_ = vertical;
}

glm::vec2 ScrollView::Position() const { return content_ ? content_->AnchoredPosition() : glm::vec2(0); }

void ScrollView::SetPosition(glm::vec2 position) {
  if (!content_) return;
  last_ = start_ = position;  // a jump is no speed
  // A drag under way goes on from the new position, counted from where the finger was last.
  grab_ = held_;
  MoveTo(position);
}

void ScrollView::MoveTo(glm::vec2 position) {
  content_->SetAnchoredPosition(position);
  if (position == told_) return;
  told_ = position;
  if (auto call = on_moved) call();
}

glm::vec2 ScrollView::Overshoot() const {
  const Object &view = Viewport()->GetObject(), &content = content_->GetObject();
  glm::vec2 low(view.ToLocal(content.ToWorld({content_->LocalMin(), 0})));
  glm::vec2 high(view.ToLocal(content.ToWorld({content_->LocalMax(), 0})));
  glm::vec2 view_low = Viewport()->LocalMin(), view_high = Viewport()->LocalMax();
  glm::vec2 back{0};
  for (int axis = 0; axis < 2; ++axis) {
    if (!(axis == 0 ? horizontal_ : vertical_)) continue;
    // A short content has a place of its own: where its pivot holds it.
    float room = std::max(0.0f, (view_high[axis] - view_low[axis]) - (high[axis] - low[axis]));
    // A view from 0 to 100 and a content 40 high with its pivot at the top leave a room of 60.
    // Lying from 60 to 100 it needs no correction; from 50 to 90, to is 90 and back becomes 10.
    float from = low[axis] - room * content_->Pivot()[axis], to = high[axis] + room * (1 - content_->Pivot()[axis]);
    if (from > view_low[axis]) {
      back[axis] = view_low[axis] - from;
    } else if (to < view_high[axis]) {
      back[axis] = view_high[axis] - to;
    }
    if (std::abs(back[axis]) < kStill) back[axis] = 0;
  }
  return back;
}

void ScrollView::BeginDrag(const PointerEvent& event) {
  if (!content_ || dragging_ || !ActiveAndEnabled()) return;
  dragging_ = true;
  finger_ = event.finger;
  grab_ = held_ = canvases::ToLocal(*Viewport(), event.position);
  start_ = last_ = Position();
  StopMovement();
}

void ScrollView::Drag(const PointerEvent& event) {
  if (!content_ || !dragging_ || event.finger != finger_) return;
  held_ = canvases::ToLocal(*Viewport(), event.position);
  glm::vec2 way = held_ - grab_, before = Position();
  glm::vec2 position = start_ + way * glm::vec2(horizontal_, vertical_);
  // The content is put there just to measure the overshoot, and put back at once, so that on_moved
  // hears of the final position alone.
  content_->SetAnchoredPosition(position);
  glm::vec2 back = Overshoot(), size = Viewport()->Size();
  content_->SetAnchoredPosition(before);
  position += back;
  if (elastic_) position -= glm::vec2(Stretched(back.x, size.x), Stretched(back.y, size.y));
  MoveTo(position);
}

void ScrollView::GlideUp(float units) {
  // A speed v that fades to the share kGlide in a second covers v / -log(kGlide) in sum. So 120
  // units add a speed of about 240, and the glide covers about 120.
  if (!dragging_) velocity_.y -= units * std::log(kGlide);
}

void ScrollView::EndDrag(const PointerEvent& event) {
  if (event.finger == finger_) dragging_ = false;
}

void ScrollView::Update() {
  auto seconds = static_cast<float>(TheClock().RealDelta());
  // Without time gone by, the speed below would be divided by 0.
  if (!content_ || seconds <= 0) return;
  glm::vec2 position = Position();
  if (dragging_) {
    // Smooths the finger's speed: at 60 frames a second, a sixth of the newest value goes in.
    velocity_ = glm::mix(velocity_, (position - last_) / seconds, std::min(1.0f, seconds * 10));
    last_ = position;
    return;
  }
  glm::vec2 back = Overshoot();
  for (int axis = 0; axis < 2; ++axis) {
    float& speed = velocity_[axis];
    if (!(axis == 0 ? horizontal_ : vertical_)) {
      speed = 0;
    } else if (back[axis] != 0 && elastic_) {
      // A spring that returns without swinging, solved for the whole step, so the way hardly
      // depends on the frame rate. From 50 beyond the end at rest, 0.05 seconds leave about 37.
      float away = -back[axis], push = speed + kPull * away, fade = std::exp(-kPull * seconds);
      away = (away + push * seconds) * fade;
      speed = (speed - kPull * push * seconds) * fade;
      if (std::abs(away) < 0.2f && std::abs(speed) < 2) away = speed = 0;
      position[axis] += back[axis] + away;
    } else if (back[axis] != 0) {
      position[axis] += back[axis];
      speed = 0;
    } else if (speed != 0) {
      speed *= std::pow(kGlide, seconds);
      if (std::abs(speed) < 1) speed = 0;
      position[axis] += speed * seconds;
    }
  }
  // Set before MoveTo, whose handler may call SetPosition and so set last_ itself.
  last_ = position;
  MoveTo(position);
}

}  // namespace engine
