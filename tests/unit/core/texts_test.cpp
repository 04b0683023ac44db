/*
 * Checks functions that turn values into texts and ids, mostly through tables of cases with the
 * limits between two forms side by side. They cover countdowns, player names and their filters,
 * the device's language, list texts and the tables for icons and prices. Input outside the known
 * range must get a fixed answer: a default, the nearest entry, or an empty text.
 */
#include <gtest/gtest.h>

#include "game/core/collections.h"
#include "game/core/common_texts.h"
#include "game/core/looks.h"
#include "game/core/player_names.h"
#include "game/core/product_tables.h"

namespace {

// Fractions are dropped, and from 60 s on the hours are shown even when zero. Whole days give a
// key and a number for the translated text; with hours left over the text is made here and days
// stays 0: 90000 s is 1d 1h.
TEST(Countdown, ShowsWhatIsLeft) {
  const struct {
    double seconds;
    const char* text;  // or the key that takes the days
    int days;
  } cases[] = {
      {-5, "00:00", 0},      {59.9, "00:59", 0},     {60, "00:01:00", 0},
      {3600, "01:00:00", 0}, {86399, "23:59:59", 0}, {86400, "CommonTimeDayDesc", 1},
      {90000, "1d 1h", 0},   {172799, "1d 23h", 0},  {172800, "CommonTimeDaysDesc", 2},
  };
  for (const auto& c : cases) {
    CountdownText shown = CommonUtil::GetCountdownText(c.seconds);
    EXPECT_EQ(shown.days > 0 ? std::string(shown.key) : shown.text, c.text);
    EXPECT_EQ(shown.days, c.days);
  }
  // 3725 s is 1 h, 2 min and 5 s; the hour is dropped.
  EXPECT_EQ(CommonUtil::FormatMinutesSeconds(3725), "02:05");
}

// The flag tells whether the whole name was kept. The last argument lets some more signs through,
// but no letters beyond the plain Latin ones tested here.
TEST(FilterName, DropsWhatANameMustNotHold) {
  bool all = true;
  EXPECT_EQ(CommonUtil::FilterName("Ab_c 9", &all), "Abc 9");
  EXPECT_FALSE(all);
  EXPECT_EQ(CommonUtil::FilterName("Ab_c·9é中", &all, true), "Ab_c·9");
  EXPECT_FALSE(all);
  EXPECT_EQ(CommonUtil::FilterName("Ab_c·\\9", &all, true), "Ab_c·\\9");
  EXPECT_TRUE(all);
}

// The language is compared as a whole, so "fry" is not "fr", and a language the game lacks gives
// English. For Chinese the region decides, but a script named in the locale goes before it.
TEST(SystemLanguage, OfTheDevice) {
  const std::pair<const char*, Language> cases[] = {
      {"", fk_English},
      {"C", fk_English},
      {"pt_BR", fk_English},
      {"fr_CA", fk_French},
      {"ko", fk_Korean},
      {"fry_NL", fk_English},
      {"zh_CN", fk_SimplifiedChinese},
      {"zh_HK", fk_TraditionalChinese},
      {"zh_Hant_US", fk_TraditionalChinese},
  };
  for (const auto& [locale, language] : cases) EXPECT_EQ(CommonUtil::LanguageOfLocale(locale), language) << locale;
}

TEST(RandomNames, GoRoundAndEndWhereTheListIsTorn) {
  RandomNameTable names;
  // The length is given because the data holds zero bytes, where a plain literal would end. The
  // last entry is cut off, which leaves two names, and 5 % 2 = 1 gives the second.
  names.SetNames(std::string_view("\3\0\0\0\3\0Ann\3\0Bob\7\0C", 17));
  EXPECT_EQ(names.GetNameAt(5), "Bob");
  EXPECT_NE(names.GetRandomName(), "");
  names.SetNames("");
  EXPECT_EQ(names.GetNameAt(5), "");
}

TEST(NameBlacklist, FindsWordsInDisguise) {
  NameBlacklist list;
  // Words are split at commas and line breaks, blank lines are skipped, and the star inside a word
  // does not count.
  list.SetWords("bad,ü*bel\r\n\nплохо");
  // Case does not matter, beyond ASCII too. One foreign sign between two letters is tolerated, two
  // are not, and no letter may be missing.
  const std::pair<const char*, bool> cases[] = {
      {"BAD", true}, {"b a d", true},   {"b  a  d", false}, {"xbxaxd", true}, {"big bad wolf", true},
      {"bd", false}, {"so Übel", true}, {"ПЛОХО", true},    {"good", false},  {"", false},
  };
  for (const auto& [text, found] : cases) EXPECT_EQ(list.CheckText(text), found) << text;
  std::string result;
  EXPECT_TRUE(list.CheckText(" so bad day, b a d ", &result, 1, false, true));
  // Every sign from the first letter to the last becomes a star, so "b a d" gives five; the blanks
  // at both ends are cut off. Without the further arguments the text comes back unchanged.
  EXPECT_EQ(result, "so *** day, *****");
  EXPECT_TRUE(list.CheckText("bad", &result));
  EXPECT_EQ(result, "bad");
}

TEST(Lists, AsTexts) {
  EXPECT_EQ(ObjectUtil::ToListText<std::string>({"", "a", ""}), "[, a, ]");
  EXPECT_EQ(ObjectUtil::ToListText<int>({}), "[]");
  // A text with the old prefix gets the new one instead, one that has the new prefix stays, and
  // one with neither gets it added. An empty new prefix just takes the old one away.
  const char* cases[][4] = {{"old_x", "old_", "new_", "new_x"},
                            {"new_x", "old_", "new_", "new_x"},
                            {"x", "old_", "new_", "new_x"},
                            {"old_x", "old_", "", "x"},
                            {"x", "", "new_", "new_x"}};
  for (const auto& [text, old_prefix, new_prefix, wanted] : cases)
    EXPECT_EQ(ObjectUtil::ReplacePrefix(text, old_prefix, new_prefix), wanted);
}

TEST(Tables, AnswerForEveryKind) {
  // The sign-in icons end at 6; a day beyond them has none.
  EXPECT_EQ(CommonUtil::GetSignInIcon(7, fr_Coin), q_None);
  EXPECT_EQ(CommonUtil::GetSignInIcon(6, fr_Coin), q_UI_ICON_SIGN_COIN1);
  EXPECT_EQ(CommonUtil::GetResourceIcon(fr_None), q_None);
  EXPECT_EQ(CommonUtil::GetDifficultyBg(static_cast<Difficulty>(7)), q_ICON_COMMON_BG_SUPER_HARD);
  // Numbers outside the list get the nearest portrait, the last one or the first.
  EXPECT_EQ(PortraitTable::GetPortraitSprite(25), q_UI_ICON_HEAD_18);
  EXPECT_EQ(PortraitTable::GetPortraitSprite(-1), q_UI_ICON_HEAD_1);
  for (const auto& [name, id] : ProductIdMembers())
    EXPECT_EQ(CommonUtil::GetProductPrice(id) > 0, id != fp_None) << name;
  // The empty id takes no price, which keeps the rule that just real products cost something.
  CommonUtil::SetProductPrice(fp_None, 5);
  EXPECT_EQ(CommonUtil::GetProductPrice(fp_None), 0);
  // The number at the end is cut off to get the group; a name without one is its own group.
  EXPECT_EQ(CommonUtil::GetProductGroup(fp_PayLife2), "PayLife");
  EXPECT_EQ(CommonUtil::GetProductGroup(fp_NewbieGift), "NewbieGift");
}

}  // namespace
