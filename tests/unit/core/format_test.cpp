/*
 * Runs FormatText over a table of formats, all with the same eight values, so the number in a
 * place picks its value counting from 0.
 */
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
      {"{{\"coins\":{0}}}", "{\"coins\":7}"},
      {"{4} {4:F2} {0:F1}", "1250000 1250000.00 7.0"},
      {"{5} {6}", "0.1 12.016666"},
      {"{7:D1}", "0"},
      {"{9} {x} {0:Q2} {", "{9} {x} {0:Q2} {"},
  };
  // Place 9 has no value and {x} no number, so both stay as written.
  for (const auto& [format, text] : cases)
    EXPECT_EQ(FormatText(format, {7, "b", 125, -5, 1250000.0, 0.1f, 12.016666, 1e30}), text) << format;
}
