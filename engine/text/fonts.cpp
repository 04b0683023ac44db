/*
 * Turns text into placed glyphs, and glyphs into pixels on shared texture pages. Shape decodes the
 * UTF-8, splits it into runs that one face can write, and has HarfBuzz place each run at one fixed
 * size, so its measures come out as shares of the font size. Draw then looks a glyph up at a real
 * pixel size and has Make rasterise it on a miss. Both use the same FreeType faces, so Make must
 * put the shaping size back. Library, stroker and pages are shared static state without a lock, so
 * calls must not overlap.
 */
#include "engine/text/fonts.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H
#include <hb-ft.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <unordered_map>

#include "engine/data/complain.h"
#include "engine/data/settings.h"
#include "engine/data/utf8.h"
#include "engine/draw/texture.h"
#include "engine/ui/text.h"

namespace engine {
namespace fonts {
namespace {

// How the house thickens a face: strokes grow all round, letters move apart, then all is scaled. Shares of the size.
struct Style {
  float grow, apart, scale;
};
constexpr Style kLatin[2] = {{0.013f, 0.008f, 0.985f}, {0.035f, 0.027f, 0.97f}};  // text, title
constexpr Style kHan[2] = {{0, 0, 0.92f}, {0.01f, 0, 0.92f}};

struct Face {
  FT_Face ft = nullptr;
  hb_font_t* hb = nullptr;
};
constexpr int kAndika = 0, kJp = 1, kKr = 2, kSc = 3, kTc = 4, kFaces = 5;
constexpr int kUnits = 1000;  // shaping size

struct Library {
  FT_Library ft = nullptr;
  FT_Stroker stroker = nullptr;
  std::array<Face, kFaces> faces;

  Library() {
    FT_Init_FreeType(&ft);
    FT_Stroker_New(ft, &stroker);
    std::string latin = settings::Text("fonts.latin", "/usr/share/fonts/truetype/andika/Andika-Bold.ttf");
    std::string han = settings::Text("fonts.han", "/usr/share/fonts/opentype/noto/NotoSansCJK-Bold.ttc");
    for (int i = 0; i < kFaces; ++i) {
      const std::string& path = i == kAndika ? latin : han;
      Face& face = faces[i];
      if (FT_New_Face(ft, path.c_str(), i == kAndika ? 0 : i - 1, &face.ft)) {
        Complain("font missing: " + path);
        face.ft = nullptr;
        continue;
      }
      // The size must be set before the HarfBuzz font is made, as that takes its scale from the
      // face at this moment.
      FT_Set_Pixel_Sizes(face.ft, 0, kUnits);
      face.hb = hb_ft_font_create(face.ft, nullptr);
      hb_ft_font_set_load_flags(face.hb, FT_LOAD_NO_HINTING);
    }
  }
};

Library& The() {
  static Library library;
  return library;
}

bool Title(const Font& font) { return font.name.starts_with("title"); }

const Style& StyleOf(const Font& font, int face) { return (face == kAndika ? kLatin : kHan)[Title(font)]; }

// Faces in the order they are asked for a character: Andika, the language's own, then the
// remaining Han faces. A name like "title-kr" gives 0, 2, 1, 3, 4; a name without a known ending
// counts as kSc.
std::array<int, kFaces> Chain(const Font& font) {
  int first = font.name.ends_with("-jp")   ? kJp
              : font.name.ends_with("-kr") ? kKr
              : font.name.ends_with("-tc") ? kTc
                                           : kSc;
  std::array<int, kFaces> chain = {kAndika, first};
  int n = 2;
  for (int face = kJp; face < kFaces; ++face) {
    if (face != first) chain[n++] = face;
  }
  return chain;
}

// Andika's sign for "endless" is too small to be read on a reward.
int Pick(const std::array<int, kFaces>& chain, char32_t c) {
  for (int face : chain) {
    if (face == kAndika && c == U'∞') continue;
    if (The().faces[face].ft && FT_Get_Char_Index(The().faces[face].ft, c)) return face;
  }
  return kAndika;
}

bool IsHan(char32_t c) {
  return (c >= 0x2e80 && c <= 0x9fff) || (c >= 0xf900 && c <= 0xfaff) || (c >= 0xff00 && c <= 0xffef) || c >= 0x20000;
}
bool Contains(std::u32string_view set, char32_t c) { return set.find(c) != std::u32string_view::npos; }

bool IsKatakana(char32_t c) { return c >= 0x30a1 && c <= 0x30fe; }

// Between Han characters lines break anywhere, but never before a closing mark, which French sets apart, after an
// opening one, or inside a word in katakana.
bool MayBreak(char32_t before, char32_t after) {
  if (before == ' ' || before == '-') return !Contains(U" ?!:;»", after);
  if ((!IsHan(before) && !IsHan(after)) || (IsKatakana(before) && IsKatakana(after))) return false;
  return !Contains(U"、。，．！？：；）」』】〉》〕］｝”’…ーぁぃぅぇぉっゃゅょァィゥェォッャュョ!?,.:;)%", after) &&
         !Contains(U"（「『【〈《〔［｛“‘(", before);
}

bool IsHiragana(char32_t c) { return c >= 0x3041 && c <= 0x309f; }

// The "お" of politeness leads a word: お試し.
bool Honours(std::u32string_view text, size_t at) {
  return text[at] == U'お' && at + 1 < text.size() && text[at + 1] >= 0x4e00 && text[at + 1] <= 0x9fff;
}

// A phrase ends at a mark, in Japanese also with the hiragana after its word. `next` is the first character after it.
bool EndsPhrase(std::u32string_view text, size_t next) {
  // `next` must lie inside the text and not be 0; Shape sees to that by asking only where a line
  // may break. In 食べる人 a phrase ends between る and 人, but not between 食 and べ.
  char32_t before = text[next - 1], after = text[next];
  // Must come first: お is hiragana, and before a Han character the rule below would end a phrase
  // inside お試し.
  if (Honours(text, next - 1)) return false;
  return Contains(U" -，、。！？：；!?”", before) || Honours(text, next) ||
         (!IsHiragana(after) && (IsHiragana(before) || Contains(U"」』）", before)));
}

bool Blank(char32_t c) { return c == ' ' || c == 0xa0 || c == 0x3000 || c == '\t'; }

// --- Pages -----------------------------------------------------------------------------------------------------------

constexpr int kPage = 1024;
constexpr size_t kMostPages = 6;

struct Key {
  uint32_t glyph;
  int pixels, grow, outline;  // the last two in 1/64 pixels
  uint8_t face;
  bool operator==(const Key&) const = default;
};
struct Hash {
  size_t operator()(const Key& k) const {
    uint64_t h = k.glyph;
    for (int part : {k.pixels, k.grow, k.outline, static_cast<int>(k.face)}) {
      h = (h ^ static_cast<uint64_t>(part)) * 0x9e3779b97f4a7c15ull;
      h ^= h >> 29;
    }
    return h;
  }
};

// Fills pages row by row: `next` is the free corner, `row` the height of the tallest cell in the
// current row. Cells share their page, so a page dropped here lives on for those who hold one.
struct Pages {
  std::vector<std::shared_ptr<Texture>> pages;
  glm::ivec2 next{0};
  int row = 0;
  std::unordered_map<Key, Cell, Hash> cells;

  glm::ivec2 Room(glm::ivec2 size) {
    if (next.x + size.x > kPage) next = {0, next.y + row}, row = 0;
    if (pages.empty() || next.y + size.y > kPage) {
      // Cells go with the pages, since they point into them; whatever is still needed is
      // rasterised again at its next Draw.
      if (pages.size() == kMostPages) {
        pages.clear();
        cells.clear();
      }
      pages.push_back(Texture::Sheet({kPage, kPage}));
      next = {0, 0}, row = 0;
    }
    glm::ivec2 place = next;
    next.x += size.x;
    row = std::max(row, size.y);
    return place;
  }
};

Pages& ThePages() {
  static Pages pages;
  return pages;
}

struct Bits {
  FT_Glyph glyph = nullptr;
  ~Bits() {
    if (glyph) FT_Done_Glyph(glyph);
  }
  FT_BitmapGlyph Get() const { return reinterpret_cast<FT_BitmapGlyph>(glyph); }
};

// The glyph as loaded, grown all round, as pixels.
bool Rasterise(FT_Face face, int grow, Bits& out) {
  if (FT_Get_Glyph(face->glyph, &out.glyph)) return false;
  if (grow > 0) {
    FT_Stroker_Set(The().stroker, grow, FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND, 0);
    FT_Glyph_StrokeBorder(&out.glyph, The().stroker, 0, 1);
  }
  return FT_Glyph_To_Bitmap(&out.glyph, FT_RENDER_MODE_NORMAL, nullptr, 1) == 0;
}

// Gives an empty cell when the face, the glyph or its pixels are missing. Draw stores that too, so
// it is not tried again until the pages begin anew.
Cell Make(const Key& key) {
  Cell cell;
  FT_Face face = The().faces[key.face].ft;
  if (!face) return cell;
  FT_Set_Pixel_Sizes(face, 0, static_cast<FT_UInt>(key.pixels));
  bool loaded = FT_Load_Glyph(face, key.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) == 0;
  Bits fill, stroke;
  loaded = loaded && Rasterise(face, key.grow, fill) &&
           (key.outline == 0 || Rasterise(face, key.grow + key.outline, stroke));
  // Put back before the returns below: the HarfBuzz font reads its measures from this same face
  // and expects kUnits.
  FT_Set_Pixel_Sizes(face, 0, kUnits);
  if (!loaded || fill.Get()->bitmap.width == 0) return cell;

  FT_BitmapGlyph outer = key.outline ? stroke.Get() : fill.Get();
  // One empty pixel on each side keeps neighbours on the page out of the glyph's edge when it is
  // sampled.
  glm::ivec2 size(outer->bitmap.width, outer->bitmap.rows), room = size + 2;
  std::vector<uint8_t> pixels(static_cast<size_t>(room.x * room.y * 2));
  auto blit = [&](FT_BitmapGlyph from, int channel) {
    int dx = from->left - outer->left + 1, dy = outer->top - from->top + 1;
    for (int y = 0; y < static_cast<int>(from->bitmap.rows); ++y) {
      for (int x = 0; x < static_cast<int>(from->bitmap.width); ++x) {
        int px = x + dx, py = y + dy;
        if (px < 0 || py < 0 || px >= room.x || py >= room.y) continue;
        pixels[static_cast<size_t>((py * room.x + px) * 2 + channel)] = from->bitmap.buffer[y * from->bitmap.pitch + x];
      }
    }
  };
  blit(fill.Get(), 0);
  if (key.outline) blit(stroke.Get(), 1);

  glm::ivec2 place = ThePages().Room(room);
  cell.page = ThePages().pages.back();
  cell.page->Write(place, room, pixels.data());
  glm::vec2 from = glm::vec2(place) / static_cast<float>(kPage),
            to = glm::vec2(place + room) / static_cast<float>(kPage);
  // Rows are written from the top while v runs upwards: a cell 32 high at the top of the page
  // spans 0.96875 to 1.
  cell.uv = {from.x, 1 - to.y, to.x, 1 - from.y};
  cell.min = {outer->left - 1, outer->top - size.y - 1};
  cell.max = {outer->left + size.x + 1, outer->top + 1};
  return cell;
}

}  // namespace

std::vector<Glyph> Shape(const Font& font, const std::string& utf8) {
  std::u32string text = utf8::Decode(utf8);
  auto chain = Chain(font);
  std::vector<Glyph> glyphs;
  hb_buffer_t* buffer = hb_buffer_create();
  for (size_t i = 0; i < text.size();) {
    if (text[i] == '\n' || text[i] == '\r') {
      if (text[i] == '\n') {
        Glyph feed;
        feed.line_feed = feed.space = true;
        feed.letter = static_cast<int>(i);
        glyphs.push_back(feed);
      }
      ++i;
      continue;
    }
    int face = Pick(chain, text[i]);
    size_t end = i + 1;
    while (end < text.size() && text[end] != '\n' && text[end] != '\r' &&
           (Blank(text[end]) || Pick(chain, text[end]) == face)) {
      ++end;
    }
    if (!The().faces[face].hb) {
      i = end;
      continue;
    }
    hb_buffer_reset(buffer);
    // The whole text goes in with the run marked by offset and length, so clusters number
    // characters of the text and neighbours outside the run still count as context.
    hb_buffer_add_utf32(buffer, reinterpret_cast<const uint32_t*>(text.data()), static_cast<int>(text.size()),
                        static_cast<unsigned>(i), static_cast<int>(end - i));
    hb_buffer_guess_segment_properties(buffer);
    hb_buffer_set_direction(buffer, HB_DIRECTION_LTR);
    hb_shape(The().faces[face].hb, buffer, nullptr, 0);
    unsigned count = 0;
    hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
    hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, nullptr);
    const Style& style = StyleOf(font, face);
    // Positions come in 1/64 pixels at size kUnits. An advance of 32000 is 0.5; in Latin text it
    // becomes (0.5 + 0.008) * 0.985, about 0.5004.
    constexpr float unit = 1.0f / (kUnits * 64);
    for (unsigned k = 0; k < count; ++k) {
      char32_t c = text[infos[k].cluster];
      if (infos[k].codepoint == 0 && !Blank(c)) continue;  // no font has it: better nothing than a box in a name
      Glyph glyph;
      glyph.index = infos[k].codepoint;
      glyph.face = static_cast<uint8_t>(face);
      glyph.letter = static_cast<int>(infos[k].cluster);
      glyph.space = Blank(c);
      glyph.advance = (static_cast<float>(places[k].x_advance) * unit + style.apart) * style.scale;
      glyph.offset = glm::vec2(places[k].x_offset, places[k].y_offset) * unit * style.scale;
      // Glyphs of one cluster, such as a letter and its accent, must not part, so only the last of
      // them may end a line. A ligature of two characters has its `after` two further on.
      size_t after = k + 1 < count ? infos[k + 1].cluster : end;
      glyph.may_break = after != infos[k].cluster && after < text.size() && MayBreak(text[after - 1], text[after]);
      glyph.cuts = glyph.may_break && !EndsPhrase(text, after);
      glyphs.push_back(glyph);
    }
    i = end;
  }
  hb_buffer_destroy(buffer);
  return glyphs;
}

// The reference holds until the pages begin anew, which a later Draw may cause; copy the cell to
// keep it.
const Cell& Draw(const Font& font, const Glyph& glyph, int pixels, float outline) {
  static const Cell blank;
  if (glyph.space) return blank;
  const Style& style = StyleOf(font, glyph.face);
  Key key;
  key.glyph = glyph.index;
  key.face = glyph.face;
  // A title in Andika at 40 pixels is drawn at 39 and grown by 90/64 pixels: 38.8 and 89.6
  // rounded.
  key.pixels = std::max(1, static_cast<int>(std::lround(static_cast<float>(pixels) * style.scale)));
  key.grow = static_cast<int>(std::lround(style.grow * static_cast<float>(pixels) * 64));
  key.outline = static_cast<int>(std::lround(outline * 64));
  auto& cells = ThePages().cells;
  auto it = cells.find(key);
  if (it != cells.end()) return it->second;
  Cell cell = Make(key);  // may begin the pages anew
  // Entered only now, since an entry made before Make could be cleared with the old pages.
  return ThePages().cells.emplace(key, std::move(cell)).first->second;
}

}  // namespace fonts

const Font* Font::Named(const std::string& name) {
  // Fonts are never removed and a map does not move its entries, so the pointers stay good while
  // the program runs.
  static std::map<std::string, Font> fonts;
  auto it = fonts.find(name);
  if (it == fonts.end()) it = fonts.emplace(name, Font{name}).first;
  return &it->second;
}

}  // namespace engine
