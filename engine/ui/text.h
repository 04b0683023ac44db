// Written elements. Sizes and looks follow the house style; any mixture of Latin, Cyrillic, Chinese, Japanese and
// Korean shows in any font. Text is never read as markup.
#pragma once

#include <vector>

#include "engine/text/fonts.h"
#include "engine/text/layout.h"
#include "engine/ui/graphic.h"

namespace engine {

// What a language writes with: "title" or "text", and which face Han characters take (jp, kr, sc, tc).
struct Font {
  std::string name;                                   // "title", "text", "title-jp", …
  static const Font* Named(const std::string& name);  // never null
};

enum class AlignX { kLeft, kCenter, kRight };
enum class AlignY { kTop, kMiddle, kBottom };

class Text : public Graphic {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  const Font* GetFont() const { return font_; }
  void SetFont(const Font* font);
  float FontSize() const { return size_; }
  void SetFontSize(float size);
  void SetLineSpacing(float factor);
  void SetAlignment(AlignX x, AlignY y);
  void SetWraps(bool on);
  void SetCutsWords(bool on);  // that are wider than the rectangle, in texts that hang from its left or right
  // A line that never leaves its rectangle: letters without room at its other end are not drawn.
  enum class OneLine { kNo, kBeginning, kEnd };
  void SetOneLine(OneLine shown);

  // Shrinks until the text fits its rectangle, between the two sizes.
  bool BestFit() const { return best_fit_; }
  void SetBestFit(bool on, float smallest = 2, float largest = 0);

  // A stroke under the fill: width in units, half of it shows. From 36 units up it is repeated 3 lower, as a drop.
  bool Outlined() const { return outline_width_ > 0 && outline_on_; }
  void SetOutline(float width, glm::vec4 color);
  void SetOutlineColor(glm::vec4 color);
  void SetOutlineOn(bool on);

  // Which letter each quad of the built text belongs to, for effects that move letters one by one.
  const std::vector<int>& QuadLetters() const { return quad_letters_; }

  // A look of its own for the glyphs (the gold name): shader name and parameters.
  void SetMaterial(std::shared_ptr<Material> material);

  float PreferredWidth() const;   // on one line for each line feed
  float PreferredHeight() const;  // at the present width
  float PreferredHeight(float width) const;

  void Build(DrawList& list) override;
  bool CoversNothing() const override { return true; }

  // Where the next letter would stand, relative to the pivot: the middle of its line.
  glm::vec2 CaretPlace() const;

 private:
  std::string text_;
  const Font* font_ = nullptr;
  float size_ = 28, spacing_ = 1;
  AlignX align_x_ = AlignX::kCenter;
  AlignY align_y_ = AlignY::kMiddle;
  bool wraps_ = true, cuts_words_ = false, best_fit_ = false;
  OneLine one_line_ = OneLine::kNo;
  float smallest_ = 2, largest_ = 0;
  float outline_width_ = 0;
  glm::vec4 outline_color_{0, 0, 0, 1};
  bool outline_on_ = true;
  std::shared_ptr<Material> material_;

  const std::vector<fonts::Glyph>& Glyphs() const;  // shaped again only when text or font changed
  float FittingSize() const;
  std::vector<fonts::Line> Lines(float size) const;
  float HeightOf(size_t lines) const;               // in shares of the font size; the spacing counts between lines only
  float FirstLine(size_t lines, float size) const;  // the middle of the first line, and the left end of one, as aligned
  float Left(float width) const;
  mutable std::vector<fonts::Glyph> glyphs_;
  mutable std::string shaped_text_;
  mutable const Font* shaped_font_ = nullptr;
  std::vector<int> quad_letters_;
};

}  // namespace engine
