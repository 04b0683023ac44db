// Elements that place or size themselves and others before each canvas pass, when something changed.
#pragma once

#include "engine/scene/rect.h"

namespace engine {

class Text;

class Layout : public Component {
 public:
  Layout();
  virtual void Follow() = 0;
};

// Places its active children in a row, a column or a grid, in child order, whenever one of them comes, goes or changes
// its size. What moves them meanwhile is left alone.
class LayoutGroup : public Layout {
 public:
  enum class Flow { kRow, kColumn, kGrid };
  // Alignment: shares, 0 0 lower left. Padding: left, bottom, right, top. A grid fills its rows from the left, the
  // upper one first.
  void Set(Flow flow, glm::vec2 spacing, glm::vec2 alignment, glm::vec4 padding);
  glm::vec2 Spacing() const { return spacing_; }
  void SetSpacing(glm::vec2 spacing);
  void SetColumns(int columns);  // of a grid; 0 = as many as fit
  void SetCountsScale(bool on);  // scaled children take their scaled room
  void SetFitsContent(bool on);  // the own rectangle takes the size of the content
  void Place();                  // now, instead of before the next canvas pass
  void Follow() override;

 private:
  size_t Fingerprint() const;
  glm::vec2 RoomOf(const Object& child) const;

  Flow flow_ = Flow::kRow;
  glm::vec2 spacing_{0}, alignment_{0.5f};
  glm::vec4 padding_{0};
  int columns_ = 0;
  bool counts_scale_ = false, fits_ = false, again_ = true;
  size_t placed_ = 0;
};

// Takes the size that a text inside of it needs, around the text's own distances from the edges: a speech bubble.
class TextFrame : public Layout {
 public:
  void Set(Text* text, float widest);  // lines break at that width; 0: only at line feeds
  void Follow() override;

 private:
  Ref<Text> text_;
  float widest_ = 0;
  uint32_t seen_ = 0;
  glm::vec2 insets_{0};
};

}  // namespace engine
