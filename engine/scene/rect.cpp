/*
 * Works out a rectangle's size and place from its parent's on every call and stores no result.
 * Setters end in Changed, which marks the object's matrices stale and needs the component to be
 * attached.
 */
#include "engine/scene/rect.h"

namespace engine {

glm::vec2 Rect::Size() const {
  if (anchor_min_ == anchor_max_) return delta_;
  const Object* parent = GetObject().Parent();
  glm::vec2 outer = parent && parent->GetRect() ? parent->GetRect()->Size() : glm::vec2(0);
  // A parent 200 wide, anchors at 0.25 and 0.75 and a delta of -20 give 80.
  return outer * (anchor_max_ - anchor_min_) + delta_;
}

glm::vec2 Rect::LocalPlace() const {
  const Object* parent = GetObject().Parent();
  const Rect* outer = parent ? parent->GetRect() : nullptr;
  if (!outer) return anchored_;
  glm::vec2 anchor = anchor_min_ + (anchor_max_ - anchor_min_) * pivot_;
  // In a parent 200 wide with pivot 0.5, anchor 0 and anchored 10 give -90.
  return outer->Size() * (anchor - outer->pivot_) + anchored_;
}

void Rect::Changed() { GetObject().PlaceChanged(); }

void Rect::SetAnchors(glm::vec2 min, glm::vec2 max) {
  anchor_min_ = min;
  anchor_max_ = max;
  Changed();
}

void Rect::SetPivot(glm::vec2 pivot) {
  pivot_ = pivot;
  Changed();
}

void Rect::SetAnchoredPosition(glm::vec2 position) {
  if (position == anchored_) return;
  anchored_ = position;
  Changed();
}

void Rect::SetSizeDelta(glm::vec2 delta) {
  if (delta == delta_) return;
  delta_ = delta;
  Changed();
}

void Rect::SetSize(glm::vec2 size) { SetSizeDelta(delta_ + size - Size()); }

void Rect::SetOffsetMin(glm::vec2 offset) {
  glm::vec2 moved = offset - OffsetMin();
  delta_ -= moved;
  // Keeps the upper right corner still: with pivot 0.5 and delta 100, moving the minimum from -50
  // to -30 gives delta 80 and anchored 10, maximum still 50.
  anchored_ += moved * (1.0f - pivot_);
  Changed();
}

void Rect::SetOffsetMax(glm::vec2 offset) {
  glm::vec2 moved = offset - OffsetMax();
  delta_ += moved;
  anchored_ += moved * pivot_;
  Changed();
}

bool Rect::Contains(glm::vec2 local) const {
  glm::vec2 min = LocalMin(), max = LocalMax();
  return local.x >= min.x && local.y >= min.y && local.x <= max.x && local.y <= max.y;
}

}  // namespace engine
