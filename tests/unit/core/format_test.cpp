#include "game/core/format.h"

#include <gtest/gtest.h>

TEST(FormatText, FillsNumberedPlaces) {
  const struct {
    const char* format;
    const char* text;
  } cases[] = {
      {"{1} of {0}", "b of 7"},
      {"{0:D2}:{2:D2}", "07:125"},
      {"{3:D2} {0:X2}", "-05 07"},
      {"no place", "no place"},
      {"{9} {x} {0:Q2} {", "{9} {x} {0:Q2} {"},
  };
  for (const auto& [format, text] : cases) EXPECT_EQ(FormatText(format, {7, "b", 125, -5}), text) << format;
}
