// Fonts: from a text to glyphs in a row, and from a glyph to its pixels.
//
// A font writes every script: Latin, Cyrillic and Vietnamese with the house's own face, Han, kana and Hangul with the
// face of its language, whatever stands beside what. Measures are shares of the font size, so a text is shaped once for
// all sizes.
#pragma once

#include <cstdint>
#include <glm/vec2.hpp>
#include <glm/vec4.hpp>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class Texture;
struct Font;

namespace fonts {

struct Glyph {
  uint32_t index = 0;  // within its face
  uint8_t face = 0;
  bool space = false, line_feed = false;
  bool may_break = false;  // a new line may begin after it
  bool cuts = false;       // but it would cut a phrase in two, as Chinese and Japanese have no blanks between words
  float advance = 0;
  glm::vec2 offset{0};
  int letter = 0;  // number of the character it writes
};

// Lines from top to bottom of the text as given; the advances hold the house's spacing.
std::vector<Glyph> Shape(const Font& font, const std::string& utf8);

// A glyph on a page: red is the fill, green the outline, which reaches further. A page lives as long as somebody keeps
// it, also when new ones were begun meanwhile.
struct Cell {
  std::shared_ptr<Texture> page;  // none for blanks
  glm::vec4 uv{0};                // left bottom right top
  glm::vec2 min{0}, max{0};       // pixels from the pen's place on the baseline, y up
};
// pixels: the font size; outline: how far the stroke reaches beyond the fill.
const Cell& Draw(const Font& font, const Glyph& glyph, int pixels, float outline);

}  // namespace fonts
}  // namespace engine
