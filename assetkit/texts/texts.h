// What the game says, in the languages of game/ids/languages.h.
//
// assets/texts/*.txt: one key a line, then its text in each language, in their order, parted by " | ":
//   PauseTitle | Pause | Pause | Пауза | 暂停 | Pause | Pausa | Pausa | 暫停 | ポーズ | 일시정지
// {0} takes an argument and must stand in all of them. A line that begins with # is a comment.
//
// A key that code uses must exist. These are the keys of code: the quoted names in calls of GetText, SetLocalizedText,
// SetLocalizedFormat and ShowNotice, and what a comment lists that begins with "text keys:".
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "game/ids/languages.h"

namespace texts {

struct Entry {
  std::string key;
  std::array<std::string, LanguageCount> texts;
};

// Of one file. Throws "file:line: reason" for the first mistake.
std::vector<Entry> ReadTable(const std::string& file, const std::string& content);

struct UsedKey {
  std::string key;
  int line;
};
std::vector<UsedKey> FindKeysInCode(const std::string& code);

std::map<std::string, std::string> ReadEnglish(const std::string& folder);

// `project` is the folder with assets/ and game/. Writes the table "Language".
void BuildTexts(const std::string& project, const std::string& output);

}  // namespace texts
