#include "engine/text/layout.h"

#include <algorithm>

namespace engine::fonts {

std::vector<Line> Break(const std::vector<Glyph>& glyphs, float width) {
  std::vector<Line> lines;
  Line line;
  float pen = 0;        // with trailing blanks
  int last_break = -1;  // the glyph after which the line may end
  float width_at_break = 0, pen_at_break = 0;
  int count = static_cast<int>(glyphs.size());
  auto end_line = [&](int end, float line_width, int next) {
    line.end = end;
    line.width = line_width;
    lines.push_back(line);
    line = {next, next, 0};
    last_break = -1;
  };
  for (int i = 0; i < count; ++i) {
    const Glyph& glyph = glyphs[static_cast<size_t>(i)];
    if (glyph.line_feed) {
      end_line(i, line.width, i + 1);
      pen = 0;
      continue;
    }
    pen += glyph.advance;
    if (!glyph.space) {
      if (width > 0 && pen > width * 1.0001f && last_break >= 0) {
        float rest = pen - pen_at_break;
        end_line(last_break + 1, width_at_break, last_break + 1);
        pen = rest;
      }
      line.width = pen;
    }
    if (glyph.may_break) last_break = i, width_at_break = line.width, pen_at_break = pen;
  }
  if (count && (line.first < count || glyphs.back().line_feed)) end_line(count, line.width, count);
  return lines;
}

std::vector<Line> BreakEvenly(const std::vector<Glyph>& glyphs, float width) {
  std::vector<Line> lines = Break(glyphs, width);
  if (width <= 0 || lines.size() < 2) return lines;
  const float room = std::max(width, Widest(lines));
  float low = 0, high = width;
  for (int step = 0; step < 7; ++step) {
    float middle = (low + high) / 2;
    std::vector<Line> tried = Break(glyphs, middle);
    if (tried.size() > lines.size() || Widest(tried) > room) {
      low = middle;
    } else {
      high = middle;
      lines = std::move(tried);
    }
  }
  return lines;
}

float Widest(const std::vector<Line>& lines) {
  float widest = 0;
  for (const Line& line : lines) widest = std::max(widest, line.width);
  return widest;
}

}  // namespace engine::fonts
