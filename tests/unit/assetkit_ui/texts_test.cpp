/*
 * Checks two readers of text data: one for translation tables, one that finds text keys in source
 * code. The table test builds a correct table from the language list, then spoils one cell at a
 * time and compares the error.
 */
#include "assetkit/texts/texts.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace texts {
namespace {

TEST(Texts, TablesNeedEveryLanguageWithTheSameArguments) {
  std::string good = "# comment\nStart";
  for (const auto& [name, language] : LanguageMembers()) good += " | " + std::string(name) + " {0}";
  auto entries = ReadTable("a.txt", good);
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0].texts[fk_Korean], "Korean {0}");

  // Each call spoils a fresh copy of the good table, so one mistake can't hide another.
  auto error_of = [&](const std::string& from, const std::string& to) -> std::string {
    std::string text = good;
    text.replace(text.find(from), from.size(), to);
    try {
      ReadTable("a.txt", text);
    } catch (const std::runtime_error& mistake) {
      return mistake.what();
    }
    return "";
  };
  EXPECT_THAT(error_of("| Korean {0}", ""), testing::StartsWith("a.txt:2: Start needs "));
  EXPECT_EQ(error_of("French {0}", ""), "a.txt:2: Start has no text in French");
  EXPECT_EQ(error_of("French {0}", "b"), "a.txt:2: Start has other arguments in \"b\" than in English");
}

TEST(Texts, KeysOfCodeAreFound) {
  std::vector<std::string> found;
  for (auto& [key, line] : FindKeysInCode(R"(
    mgr.SetLocalizedText(title(), "PauseTitle", 0);
    mgr.SetLocalizedFormat(tittle_txt(GetName("x y")), is_new ? "New" :
                           "Old", 0, {level});
    field.SetText("Name"); GetText();
    // text keys: Prop1Name Prop2Name
  )"))
    found.push_back(key + " " + std::to_string(line));
  EXPECT_THAT(found, testing::ElementsAre("PauseTitle 2", "New 3", "Old 4", "Prop1Name 6", "Prop2Name 6"));
}

}  // namespace
}  // namespace texts
