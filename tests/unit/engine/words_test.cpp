/*
 * Checks splitting text at white space and reading numbers strictly.
 */
#include "engine/data/words.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Words, ArePartedByBlanksAndLineEnds) {
  EXPECT_EQ(Words(" one\ttwo \r\n three"), (std::vector<std::string>{"one", "two", "three"}));
  EXPECT_TRUE(Words("  ").empty());
}

TEST(Words, ANumberIsTheWholeText) {
  EXPECT_EQ(ReadNumber<int>("-12"), -12);
  EXPECT_EQ(ReadNumber<double>("2.5"), 2.5);
  // 2147483648 is one more than a 32-bit int holds; blanks and leftovers fail too.
  for (const char* text : {"", "12 ", "12a", "1.5", "2147483648"}) EXPECT_FALSE(ReadNumber<int>(text)) << text;
  for (const char* text : {"", "2.5 ", "2.5x", "."}) EXPECT_FALSE(ReadNumber<float>(text)) << text;
}
