#include "assetkit/texts/texts.h"

#include <gmock/gmock.h>

#include <stdexcept>

namespace texts {
namespace {

TEST(Texts, TablesNeedTenTextsWithTheSameArguments) {
  std::string good =
      "# comment\nStart | Go {0} | b {0} | c {0} | d {0} | e {0} | f {0} | g {0} | h {0} | i {0} | j {0}\n";
  auto entries = ReadTable("a.txt", good);
  ASSERT_EQ(entries.size(), 1u);
  EXPECT_EQ(entries[0].texts[9], "j {0}");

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
  EXPECT_EQ(error_of("| j {0}", ""), "a.txt:2: Start needs 10 texts and has 9");
  EXPECT_EQ(error_of("b {0}", ""), "a.txt:2: Start has an empty text");
  EXPECT_EQ(error_of("b {0}", "b"), "a.txt:2: Start has other arguments in \"b\" than in English");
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
