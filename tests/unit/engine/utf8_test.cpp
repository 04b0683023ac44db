/*
 * Checks decoding, encoding and lowering of UTF-8 text, broken input included.
 */
#include "engine/data/utf8.h"

#include <gtest/gtest.h>

namespace engine {

TEST(Utf8, GoesThereAndBack) {
  std::string text = "aé€😀ж中";
  EXPECT_EQ(utf8::Decode(text), U"aé€😀ж中");
  EXPECT_EQ(utf8::Encode(utf8::Decode(text)), text);
  EXPECT_TRUE(utf8::Valid(text));
}

TEST(Utf8, BrokenBytesBecomeReplacementsAndHideNothing) {
  // In turn: an impossible byte, a cut pair, an overlong form, a surrogate, a cut triple and a
  // value above U+10FFFF. None may swallow the b behind it.
  for (const char* broken : {"\xff", "\xc3", "\xc0\xaf", "\xed\xa0\x80", "\xe2\x82", "\xf4\x90\x80\x80"}) {
    std::string text = std::string("a") + broken + "b";
    EXPECT_FALSE(utf8::Valid(text));
    std::u32string read = utf8::Decode(text);
    EXPECT_EQ(read.front(), U'a');
    EXPECT_EQ(read.back(), U'b');
    EXPECT_EQ(read[1], 0xfffdu);
  }
}

TEST(Utf8, LowersTheAlphabetsOfTheGame) {
  std::u32string lowered;
  // Signs without a lower form, such as ×, stay.
  for (char32_t c : std::u32string(U"ZÉ×ĀŁŹΩЯЁ中ß")) lowered += utf8::Lower(c);
  EXPECT_EQ(lowered, U"zé×āłźωяё中ß");
}

}  // namespace engine
