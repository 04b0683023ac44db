// Places its active children in a row, a column or a grid, in child order, whenever one of them changes.
#pragma once

#include "engine/scene/rect.h"

namespace engine {

class LayoutGroup : public Component {
 public:
  enum class Flow { kRow, kColumn, kGrid };
  void Set(Flow flow, glm::vec2 spacing, glm::vec2 alignment, glm::vec4 padding);  // alignment: shares, 0 0 lower left
  void SetSpacing(glm::vec2 spacing);
  void SetColumns(int columns);      // of a grid; 0 = as many as fit
  void SetCountsScale(bool on);      // scaled children take their scaled room
  void SetFitsContent(bool on);      // the own rectangle takes the size of the content
  void Place();                      // now, instead of before the next canvas pass

 protected:
  void Attached() override;
  void Destroyed() override;

 private:
  friend class LayoutPass;
  Flow flow_ = Flow::kRow;
  glm::vec2 spacing_{0}, alignment_{0.5f};
  glm::vec4 padding_{0};
  int columns_ = 0;
  bool counts_scale_ = false, fits_ = false;
};

}  // namespace engine
