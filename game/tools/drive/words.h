// A line of a script as words: blanks part them, quotes hold them together, \n and \" stand for themselves inside
// quotes. A # at the start of a word begins a remark.
#pragma once

#include <string>
#include <vector>

namespace drive {

inline std::vector<std::string> SplitWords(const std::string& line) {
  std::vector<std::string> words;
  std::string word;
  bool inside = false, quoted = false;
  for (size_t i = 0; i < line.size(); ++i) {
    char c = line[i];
    if (quoted) {
      if (c == '"') {
        quoted = false;
      } else if (c == '\\' && i + 1 < line.size()) {
        char next = line[++i];
        word += next == 'n' ? '\n' : next;
      } else {
        word += c;
      }
    } else if (c == '"') {
      quoted = inside = true;
    } else if (c == ' ' || c == '\t' || c == '\n' || c == '\r') {
      if (inside) words.push_back(std::move(word));
      word.clear();
      inside = false;
    } else if (c == '#' && !inside) {
      break;
    } else {
      word += c;
      inside = true;
    }
  }
  if (inside) words.push_back(std::move(word));
  return words;
}

}  // namespace drive
