// Cells of one size in as many columns as fit, 5 apart. Places count from the middle of the content's upper edge.
#pragma once

#include <algorithm>
#include <glm/vec2.hpp>

struct ToolGrid {
  static constexpr float kGap = 5;
  float width;
  glm::vec2 cell;

  int Columns() const { return std::max(1, static_cast<int>((width - kGap) / (cell.x + kGap))); }
  glm::vec2 Size(size_t count) const {  // of the whole content
    int rows = (static_cast<int>(count) + Columns() - 1) / Columns();
    return {width, static_cast<float>(rows) * (cell.y + kGap) + kGap};
  }
  glm::vec2 Top(size_t index) const {  // the middle of a cell's upper edge
    int column = static_cast<int>(index) % Columns(), row = static_cast<int>(index) / Columns();
    float all = static_cast<float>(Columns()) * (cell.x + kGap) - kGap;
    return {static_cast<float>(column) * (cell.x + kGap) + (cell.x - all) / 2,
            -static_cast<float>(row) * (cell.y + kGap) - kGap};
  }
};
