// The place of an interface element: a rectangle that hangs from its parent's rectangle by anchors.
//
// Anchors are two points of the parent (shares, 0 0 lower left to 1 1). The size is the distance between the anchors
// plus the size delta. The pivot (a share of the own size) is the point that the anchored position places, relative to
// the same share between the anchors. y grows upwards.
#pragma once

#include <glm/vec2.hpp>

#include "engine/scene/object.h"

namespace engine {

class Rect : public Component {
 public:
  glm::vec2 AnchorMin() const { return anchor_min_; }
  glm::vec2 AnchorMax() const { return anchor_max_; }
  void SetAnchors(glm::vec2 min, glm::vec2 max);
  glm::vec2 Pivot() const { return pivot_; }
  void SetPivot(glm::vec2 pivot);  // the anchored position stays, so the rectangle moves

  glm::vec2 AnchoredPosition() const { return anchored_; }
  void SetAnchoredPosition(glm::vec2 position);
  glm::vec2 SizeDelta() const { return delta_; }
  void SetSizeDelta(glm::vec2 delta);

  glm::vec2 Size() const;  // as laid out
  float Width() const { return Size().x; }
  float Height() const { return Size().y; }
  void SetSize(glm::vec2 size);  // whatever the anchors are
  void SetWidth(float width) { SetSize({width, Size().y}); }
  void SetHeight(float height) { SetSize({Size().x, height}); }

  // The lower left and the upper right corner, each relative to its anchor.
  glm::vec2 OffsetMin() const { return anchored_ - delta_ * pivot_; }
  glm::vec2 OffsetMax() const { return anchored_ + delta_ * (1.0f - pivot_); }
  void SetOffsetMin(glm::vec2 offset);
  void SetOffsetMax(glm::vec2 offset);

  // The corners relative to the own pivot, as children and pictures see them.
  glm::vec2 LocalMin() const { return -Size() * pivot_; }
  glm::vec2 LocalMax() const { return Size() * (1.0f - pivot_); }
  bool Contains(glm::vec2 local) const;

 private:
  friend class Object;
  glm::vec2 LocalPlace() const;  // of the pivot, relative to the parent's pivot
  void Changed();

  glm::vec2 anchor_min_{0.5f}, anchor_max_{0.5f}, pivot_{0.5f}, anchored_{0}, delta_{100};
};

}  // namespace engine
