// Lines: where a shaped text breaks, and how much room it takes. In shares of the font size.
#pragma once

#include <vector>

#include "engine/text/fonts.h"

namespace engine::fonts {

struct Line {
  int first = 0, end = 0;  // glyphs
  float width = 0;         // without the blanks at its end
};

constexpr float kLineHeight = 36.0f / 28;

// width: of the room, or 0 to break at line feeds only. A word that is wider than the room stands out of it, or
// is cut.
std::vector<Line> Break(const std::vector<Glyph>& glyphs, float width, bool cuts_words = false);
// As many lines, but equally long ones as far as words allow: no last word stands alone.
std::vector<Line> BreakEvenly(const std::vector<Glyph>& glyphs, float width);
float Widest(const std::vector<Line>& lines);

}  // namespace engine::fonts
