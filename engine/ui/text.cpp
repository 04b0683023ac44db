/*
 * Lays out a string inside its rectangle and draws it as one quad per visible glyph. Shaping is
 * cached in Glyphs; line breaks, fitted size and positions are worked out from it on each call, so
 * measuring, the caret and Build share the same helpers. Glyph and line widths are in shares of
 * the font size: a rectangle's width is divided by the size before breaking, and results are
 * multiplied by it afterwards.
 */
#include "engine/ui/text.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/draw_list.h"
#include "engine/draw/mesh.h"
#include "engine/text/layout.h"
#include "engine/ui/canvas.h"

namespace engine {

void Text::SetText(std::string text) { Change(text_, std::move(text)); }
void Text::SetFont(const Font* font) { Change(font_, font); }
void Text::SetFontSize(float size) { Change(size_, size); }
void Text::SetLineSpacing(float factor) { Change(spacing_, factor); }
void Text::SetAlignment(AlignX x, AlignY y) {
  align_x_ = x, align_y_ = y;
  Touched();
}
void Text::SetWraps(bool on) { Change(wraps_, on); }
void Text::SetCutsWords(bool on) { Change(cuts_words_, on); }
// Also sets wrapping: kNo turns it on, the other two turn it off, whatever SetWraps said before. A
// differing SetWraps has to come after this call.
void Text::SetOneLine(OneLine shown) {
  Change(one_line_, shown);
  Change(wraps_, shown == OneLine::kNo);
}
void Text::SetBestFit(bool on, float smallest, float largest) {
  best_fit_ = on, smallest_ = smallest, largest_ = largest;
  Touched();
}
void Text::SetOutline(float width, glm::vec4 color) {
  outline_width_ = width, outline_color_ = color;
  Touched();
}
void Text::SetOutlineColor(glm::vec4 color) { Change(outline_color_, color); }
void Text::SetOutlineOn(bool on) { Change(outline_on_, on); }
void Text::SetMaterial(std::shared_ptr<Material> material) {
  material_ = std::move(material);
  Touched();
}

// --- Measures --------------------------------------------------------------------------------------------------------

const std::vector<fonts::Glyph>& Text::Glyphs() const {
  const Font* font = font_ ? font_ : Font::Named("text");
  if (shaped_font_ != font || shaped_text_ != text_) {
    glyphs_ = fonts::Shape(*font, text_);
    shaped_font_ = font;
    shaped_text_ = text_;
  }
  return glyphs_;
}

// A room of 0 sets no limit on the width. This and PreferredHeight measure at the set size, not at
// the one best fit would choose.
float Text::PreferredWidth() const { return std::ceil(fonts::Widest(fonts::Break(Glyphs(), 0)) * size_); }
float Text::PreferredHeight() const { return PreferredHeight(GetRect()->Width()); }
float Text::PreferredHeight(float width) const {
  size_t lines = fonts::Break(Glyphs(), wraps_ ? width / size_ : 0, cuts_words_).size();
  return std::ceil(HeightOf(lines) * size_);
}

// Searches whole sizes by halving. With smallest 2 and size 28, a failing 28 leads to 15; if that
// fits, 22 is next, otherwise 8. The smallest size is returned untested when nothing larger fits.
float Text::FittingSize() const {
  if (!best_fit_) return size_;
  glm::vec2 room = GetRect()->Size();
  auto fits = [&](float size) {
    auto lines = fonts::Break(Glyphs(), wraps_ ? room.x / size : 0);
    // A single line may stand out of a low rectangle by its empty upper and lower edge.
    float height = (static_cast<float>(lines.size()) - 1) * fonts::kLineHeight * spacing_ + 1;
    return fonts::Widest(lines) * size <= room.x + 0.5f && height * size <= room.y + 0.5f;
  };
  int low = std::max(1, static_cast<int>(smallest_)), high = static_cast<int>(largest_ > 0 ? largest_ : size_);
  if (fits(static_cast<float>(high))) return static_cast<float>(high);
  while (low < high) {
    // Rounded up, so that middle is always above low; rounded down, low 14 and high 15 would try
    // 14 for ever.
    int middle = (low + high + 1) / 2;
    if (fits(static_cast<float>(middle))) {
      low = middle;
    } else {
      high = middle - 1;
    }
  }
  return static_cast<float>(low);
}

std::vector<fonts::Line> Text::Lines(float size) const {
  float room = wraps_ ? GetRect()->Width() / size : 0;
  // Centred text is broken evenly and takes no part in cutting words; that setting counts only for
  // left and right alignment.
  return align_x_ == AlignX::kCenter ? fonts::BreakEvenly(Glyphs(), room) : fonts::Break(Glyphs(), room, cuts_words_);
}

// Three lines at spacing 0.5 give 1 + 2 * 0.5 = 2 line heights. Zero lines need their own case, or
// the formula would give 1 - spacing.
float Text::HeightOf(size_t lines) const {
  return lines ? fonts::kLineHeight * (1 + (static_cast<float>(lines) - 1) * spacing_) : 0;
}

float Text::FirstLine(size_t lines, float size) const {
  float low = GetRect()->LocalMin().y, high = GetRect()->LocalMax().y, height = HeightOf(lines) * size;
  // Y grows upwards. In a rectangle from -50 to 50, a middle-aligned text 40 high has its top at
  // (-50 + 50 + 40) / 2 = 20.
  float top = align_y_ == AlignY::kTop ? high : align_y_ == AlignY::kBottom ? low + height : (low + high + height) / 2;
  return top - fonts::kLineHeight * size / 2;
}

float Text::Left(float width) const {
  float low = GetRect()->LocalMin().x, high = GetRect()->LocalMax().x;
  // A line too wide for one-line mode ignores the alignment. In a rectangle from 0 to 100, a width
  // of 130 starts at -30 for kEnd, which keeps the end in view, and at 0 for kBeginning.
  if (one_line_ != OneLine::kNo && width > high - low) return one_line_ == OneLine::kEnd ? high - width : low;
  return align_x_ == AlignX::kLeft ? low : align_x_ == AlignX::kRight ? high - width : (low + high - width) / 2;
}

glm::vec2 Text::CaretPlace() const {
  float size = FittingSize(), step = fonts::kLineHeight * spacing_ * size;
  auto lines = Lines(size);
  if (lines.empty()) return {Left(0), FirstLine(1, size)};
  // The line is placed by its width without trailing blanks, as in Build, but the caret moves past
  // them, so typing a space advances it.
  float width = 0;  // with the blanks at its end
  for (int i = lines.back().first; i < lines.back().end; ++i) width += Glyphs()[static_cast<size_t>(i)].advance;
  float left = Left(lines.back().width * size);
  return {left + width * size, FirstLine(lines.size(), size) - static_cast<float>(lines.size() - 1) * step};
}

// --- Drawing ---------------------------------------------------------------------------------------------------------

void Text::Build(DrawList& list) {
  // Kept in step with the quads: one entry for each, in drawing order. A letter returns in each
  // pass, and glyphs without a page add nothing.
  quad_letters_.clear();
  const auto& glyphs = Glyphs();
  if (glyphs.empty()) return;
  const Font& font = *shaped_font_;
  float size = FittingSize();
  const Rect& rect = *GetRect();
  auto lines = Lines(size);

  // Glyphs are drawn at the size they take in pixels, at least 4, and unit converts back. At size
  // 28 with 2 pixels per unit that is 56 pixels and a unit of 0.5; an outline of width 4 then
  // reaches 4 / 2 / 0.5 = 4 pixels.
  int pixels = std::max(4, static_cast<int>(std::lround(size * canvases::PixelsPerUnit())));
  float unit = size / static_cast<float>(pixels);
  bool outlined = Outlined() && outline_color_.a > 0;
  float outline = outlined ? outline_width_ / 2 * (size / size_) / unit : 0;

  glm::vec2 min = rect.LocalMin(), max = rect.LocalMax();
  float step = fonts::kLineHeight * spacing_ * size, first = FirstLine(lines.size(), size);

  bool gold = material_ && material_->shader == "Gold";
  glm::vec4 gold_values{0};
  if (gold) {
    auto value = [&](const char* name) {
      auto it = material_->values.find(PropertyId(name));
      return it == material_->values.end() ? 0.0f : it->second.x;
    };
    gold_values = {value("_Range"), value("_ExtraRange"), 0, 0};
  }

  // All outlines come before all fills, or they would cover their neighbours.
  auto pass = [&](float drop, glm::vec4 fill, glm::vec4 stroke) {
    float y = first - 0.35f * size - drop;
    for (const fonts::Line& line : lines) {
      float x = Left(line.width * size);
      for (int i = line.first; i < line.end; ++i) {
        const fonts::Glyph& glyph = glyphs[static_cast<size_t>(i)];
        const fonts::Cell& cell = fonts::Draw(font, glyph, pixels, outline);
        // One unit of slack at both edges. A letter left out still advances x, so the others keep
        // their places.
        bool fits = one_line_ == OneLine::kNo || (x > min.x - 1 && x + glyph.advance * size < max.x + 1);
        if (cell.page && fits) {
          glm::vec2 pen = glm::vec2(x, y) + glyph.offset * size;
          glm::vec2 a = pen + cell.min * unit, b = pen + cell.max * unit;
          uint32_t c = PackColor(fill), s = PackColor(stroke);
          auto corner = [&](float px, float py, float u, float v) {
            // The corner's place as a share of the rectangle; the lower bound of 1 prevents
            // division by zero when it is empty.
            glm::vec2 place = (glm::vec2(px, py) - min) / glm::max(max - min, glm::vec2(1));
            return FlatVertex{{px, py}, {u, v}, c, s, place};
          };
          list.Begin(cell.page, gold ? FlatShader::kGold : FlatShader::kGlyph, kNoClip, gold_values);
          list.Quad({corner(a.x, a.y, cell.uv.x, cell.uv.y), corner(a.x, b.y, cell.uv.x, cell.uv.w),
                     corner(b.x, b.y, cell.uv.z, cell.uv.w), corner(b.x, a.y, cell.uv.z, cell.uv.y)});
          quad_letters_.push_back(glyph.letter);
        }
        x += glyph.advance * size;
      }
      y -= step;
    }
  };
  glm::vec4 fill = Color(), stroke = outline_color_, none(0);
  // Lets the outline fade along with the text.
  stroke.a *= fill.a;
  if (outlined) {
    // The fitted size decides whether there is a drop, and scales it: set at 48 and fitted to 40,
    // it lies 2.5 lower. It comes first, to lie beneath the rest.
    if (size >= 36) pass(3 * size / size_, none, stroke);
    pass(0, none, stroke);
  }
  pass(0, fill, none);
}

}  // namespace engine
