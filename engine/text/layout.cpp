/*
 * Breaks a row of glyphs into lines, greedily or evenly. Break walks the glyphs once, remembers
 * the last places where a line could end, and goes back to one when a visible glyph passes the
 * width. BreakEvenly repeats Break at narrower widths and judges each try with Widest and Cuts.
 */
#include "engine/text/layout.h"

#include <algorithm>

namespace engine::fonts {

constexpr float kFilled = 0.4f;  // of a line, before a phrase is cut

std::vector<Line> Break(const std::vector<Glyph>& glyphs, float width, bool cuts_words) {
  std::vector<Line> lines;
  Line line;
  float pen = 0;  // with trailing blanks
  struct Place {
    int glyph = -1;  // after which the line may end
    float width = 0, pen = 0;
  } whole, any;  // between phrases; anywhere
  int count = static_cast<int>(glyphs.size());
  auto end_line = [&](int end, float line_width, int next) {
    line.end = end;
    line.width = line_width;
    lines.push_back(line);
    line = {next, next, 0};
    whole = any = {};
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
      const bool full = width > 0 && pen > width * 1.0001f;
      if (full && cuts_words && any.glyph < 0 && i > line.first) any = {i - 1, line.width, pen - glyph.advance};
      if (full && any.glyph >= 0) {
        // Of a width of 10, a phrase of 5 is taken, but one of 3 would leave the line too bare, so
        // the last place of any kind wins. `at` is a copy, because end_line clears both.
        Place at = whole.width > width * kFilled ? whole : any;
        end_line(at.glyph + 1, at.width, at.glyph + 1);
        pen -= at.pen;
      }
      line.width = pen;
    }
    if (glyph.may_break) any = {i, line.width, pen};
    if (glyph.may_break && !glyph.cuts) whole = any;
  }
  // A text that ends in a line feed gets an empty last line: a letter and a feed make two.
  if (count && (line.first < count || glyphs.back().line_feed)) end_line(count, line.width, count);
  return lines;
}

namespace {

// How many phrases the lines cut in two.
long Cuts(const std::vector<Glyph>& glyphs, const std::vector<Line>& lines) {
  return std::count_if(lines.begin(), lines.end(), [&](const Line& line) {
    return line.end > 0 && line.end < static_cast<int>(glyphs.size()) && glyphs[static_cast<size_t>(line.end - 1)].cuts;
  });
}

}  // namespace

std::vector<Line> BreakEvenly(const std::vector<Glyph>& glyphs, float width) {
  std::vector<Line> lines = Break(glyphs, width);
  if (width <= 0 || lines.size() < 2) return lines;
  const float room = std::max(width, Widest(lines));
  float low = 0, high = width;
  // Halves seven times, to 1/128 of the width, and keeps a narrower try only if it has no more
  // lines, no wider line and no more cut phrases.
  for (int step = 0; step < 7; ++step) {
    float middle = (low + high) / 2;
    std::vector<Line> tried = Break(glyphs, middle);
    if (tried.size() > lines.size() || Widest(tried) > room || Cuts(glyphs, tried) > Cuts(glyphs, lines)) {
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
