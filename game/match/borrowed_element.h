// An element of one view that shows inside another one for a while, at the same place of the screen: above its dim.
//
// An empty place stays behind, so that nothing moves up; the element follows that place and returns to it. When the
// place is gone, the element goes too.
#pragma once

#include "engine/scene/rect.h"

class BorrowedElement {
 public:
  ~BorrowedElement() { GiveBack(); }
  void Take(engine::Rect& element, engine::Object& into, int index);
  void Follow();
  void GiveBack();
  engine::Rect* Get() const { return element_.Get(); }
  engine::Rect* Home() const { return place_.Get(); }  // the place that it left

 private:
  engine::Ref<engine::Rect> element_, place_;
  glm::vec3 scale_{1};
};
