/*
 * Checks how text is broken into lines and which glyphs it gets. Lines shapes a text, breaks it
 * and returns the glyphs per line; a blank at a line's end counts, a line feed does not. Widths
 * are mostly measured from a sample text, so the cases do not depend on a font's exact sizes.
 */
#include <gtest/gtest.h>

#include "engine/data/utf8.h"
#include "engine/text/layout.h"
#include "engine/ui/text.h"

namespace engine {
namespace {

std::vector<std::string> Lines(const std::string& text, float width) {
  auto glyphs = fonts::Shape(*Font::Named("text"), text);
  std::vector<std::string> lines;
  for (const fonts::Line& line : fonts::Break(glyphs, width)) {
    // A width of 0 means no limit. A line that is too wide is accepted only below 12 glyphs, for a
    // single word that cannot be broken.
    EXPECT_TRUE(width == 0 || line.width <= width || line.end - line.first < 12) << line.width;
    lines.push_back(std::to_string(line.end - line.first));
  }
  return lines;
}

TEST(TextLines, BreakWhereTheLanguageAllows) {
  using Counts = std::vector<std::string>;
  EXPECT_EQ(Lines("one two three", 4.5f), (Counts{"8", "5"}));
  EXPECT_EQ(Lines("one\ntwo\n\nthree", 0), (Counts{"3", "3", "0", "5"}));
  EXPECT_EQ(Lines("消除三个相同的玩具。", 9 * 0.92f), (Counts{"8", "2"}));  // the full stop takes a character along
  EXPECT_EQ(Lines("Unbreakable", 1), (Counts{"11"}));
  const auto cut = fonts::Break(fonts::Shape(*Font::Named("text"), "a wwwwwwwwwwwwwwwwwwww"), 4, true);
  EXPECT_GT(cut.size(), 3u);
  // The short word and its blank stay on the first line; only the long word is cut.
  EXPECT_EQ(cut.front().end, 2);
  EXPECT_LE(fonts::Widest(cut), 4.001f);

  auto room_for = [](const char* text) {
    return fonts::Widest(fonts::Break(fonts::Shape(*Font::Named("text"), text), 0));
  };
  // There is room up to "jouer", but the question mark may not begin a line, so the word moves
  // down with it.
  EXPECT_EQ(Lines("Prêt à jouer ?", room_for("Prêt à jouer")), (Counts{"7", "7"}));
  EXPECT_EQ(Lines("今すぐフリーズ", room_for("今すぐフリ")), (Counts{"3", "4"}));
  // Chinese and Japanese lines end between phrases, unless one is too long.
  EXPECT_EQ(Lines("准备好了，快来看看", room_for("准备好了，快来")), (Counts{"5", "4"}));
  EXPECT_EQ(Lines("玩具を全部集めます", room_for("玩具を全部集")), (Counts{"3", "6"}));
  EXPECT_EQ(Lines("おもちゃがいっぱい", room_for("おもちゃがい")), (Counts{"5", "4"}));
  EXPECT_EQ(Lines("もう一度お試し", room_for("もう一度お")), (Counts{"4", "3"}));
  EXPECT_EQ(Lines("点“继续”吧", room_for("点“")), (Counts{"1", "2", "2", "1"}));  // quotes stay with their word
  // Filling the first line would leave "four" alone on the second.
  auto even = fonts::BreakEvenly(fonts::Shape(*Font::Named("text"), "one two three four"), room_for("one two three"));
  ASSERT_EQ(even.size(), 2u);
  EXPECT_EQ(even[0].end, 8) << "one two / three four";
}

TEST(TextLines, EveryScriptHasGlyphs) {
  for (const char* text : {"Möhre", "Игра", "玩具", "おもちゃ", "장난감", "Tiếng Việt", "A漢Я가"}) {
    // One glyph per code point.
    EXPECT_EQ(fonts::Shape(*Font::Named("title-jp"), text).size(), utf8::Decode(text).size()) << text;
  }
  EXPECT_EQ(fonts::Shape(*Font::Named("text"), "a😀b").size(), 2u) << "what no font has is left out";
  EXPECT_TRUE(fonts::Shape(*Font::Named("text"), "").empty());
  EXPECT_FALSE(fonts::Shape(*Font::Named("text"), "\xff\xfe broken").empty());
}

}  // namespace
}  // namespace engine
