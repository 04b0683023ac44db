/*
 * Reads the tables of texts, checks them, and joins them into one table with tabs between the
 * cells. BuildTexts first gathers the entries of all tables, then searches the game's code for
 * keys and demands an entry for each, and writes at the very end. The first mistake throws, so a
 * faulty table or a missing key leaves the earlier output as it was.
 */
#include "assetkit/texts/texts.h"

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <set>
#include <sstream>
#include <stdexcept>

#include "assetkit/files.h"

namespace texts {
namespace {

namespace fs = std::filesystem;

// The bracket belongs to the search text, so a call with a space before it is not found, while a
// longer name that ends in one of these is.
const char* const kCalls[] = {"GetText(", "SetLocalizedText(", "SetLocalizedFormat(", "ShowNotice("};

// Removing "\r" lets tables with Windows line ends read the same as others.
std::string Trim(const std::string& text) {
  size_t from = text.find_first_not_of(" \t\r"), to = text.find_last_not_of(" \t\r");
  return from == std::string::npos ? "" : text.substr(from, to + 1 - from);
}

std::vector<std::string> Split(const std::string& line) {
  std::vector<std::string> cells;
  // With <= a closing "|" still yields its empty cell: "a|" gives "a" and "". An empty line gives
  // one empty cell, so there is always a first one.
  for (size_t from = 0; from <= line.size();) {
    size_t to = std::min(line.find('|', from), line.size());
    cells.push_back(Trim(line.substr(from, to - from)));
    from = to + 1;
  }
  return cells;
}

// "{0}", "{1:D2}": the numbers of the arguments that a text shows.
std::set<char> Arguments(const std::string& text) {
  // Takes the first digit after each brace, so "{1:D2}" gives '1'. Being a set, it ignores order
  // and repetition: translations may move an argument or show it twice.
  std::set<char> found;
  for (size_t i = 0; i + 1 < text.size(); i++)
    if (text[i] == '{' && std::isdigit(static_cast<unsigned char>(text[i + 1]))) found.insert(text[i + 1]);
  return found;
}

bool IsKey(const std::string& text) {
  // The cast matters: bytes of UTF-8 letters can be negative as char, for which isalpha is
  // undefined.
  return !text.empty() && std::isalpha(static_cast<unsigned char>(text[0])) &&
         std::all_of(text.begin(), text.end(), [](unsigned char c) { return std::isalnum(c) || c == '_'; });
}

std::vector<fs::path> FilesBelow(const fs::path& folder, const std::set<std::string>& extensions) {
  std::vector<fs::path> files;
  if (fs::exists(folder))
    for (auto& entry : fs::recursive_directory_iterator(folder))
      if (extensions.contains(entry.path().extension().string())) files.push_back(entry.path());
  // Sorted so that the same mistake is reported first on every run.
  std::sort(files.begin(), files.end());
  return files;
}

std::map<std::string, Entry> ReadAll(const std::string& folder) {
  std::map<std::string, Entry> all;
  std::map<std::string, std::string> places;
  for (const fs::path& file : FilesBelow(folder, {".txt"})) {
    for (Entry& entry : ReadTable(file.string(), ReadText(file.string()))) {
      // Finds a key repeated within one file as well as across files; the message then names the
      // same file twice.
      auto [other, is_new] = places.emplace(entry.key, file.string());
      if (!is_new) throw std::runtime_error(file.string() + ": " + entry.key + " is already in " + other->second);
      all.emplace(entry.key, std::move(entry));
    }
  }
  return all;
}

}  // namespace

std::vector<Entry> ReadTable(const std::string& file, const std::string& content) {
  std::vector<Entry> entries;
  std::istringstream lines(content);
  std::string line;
  for (int number = 1; std::getline(lines, line); number++) {
    // The test for an empty line must come first, as it guards line[0]. A # counts in the first
    // column only: after a space it is read as a key and refused.
    if (Trim(line).empty() || line[0] == '#') continue;
    std::vector<std::string> cells = Split(line);
    auto fail = [&](const std::string& reason) {
      throw std::runtime_error(file + ":" + std::to_string(number) + ": " + cells[0] + " " + reason);
    };
    if (!IsKey(cells[0])) fail("is no key");
    if (cells.size() != LanguageCount + 1)
      fail("needs " + std::to_string(LanguageCount) + " texts and has " + std::to_string(cells.size() - 1) +
           "; game/ids/languages.h has their order");
    Entry entry{cells[0], {}};
    for (const auto& [name, language] : LanguageMembers()) {
      // Cell 0 is the key, so the text of language 0 is in cell 1, that of language 1 in cell 2,
      // and so on.
      std::string& text = entry.texts[language] = cells[language + 1];
      if (text.empty()) fail("has no text in " + std::string(name));
      if (Arguments(text) != Arguments(cells[1])) fail("has other arguments in \"" + text + "\" than in English");
    }
    entries.push_back(std::move(entry));
  }
  return entries;
}

std::vector<UsedKey> FindKeysInCode(const std::string& code) {
  std::vector<UsedKey> found;
  auto add = [&](const std::string& word, size_t at) {
    // The line is one more than the line breaks before the place. Quoted strings that do not have
    // the form of a key, such as "a b", are dropped silently.
    if (IsKey(word)) found.push_back({word, 1 + static_cast<int>(std::count(code.begin(), code.begin() + at, '\n'))});
  };
  // Each call name gets its own pass, so the results are not in the order of the code, and a key
  // inside two nested calls of different names appears twice.
  for (std::string call : kCalls) {
    for (size_t at = 0; (at = code.find(call, at)) != std::string::npos;) {
      at += call.size();
      // The call's own bracket is already open. The scan runs to its partner and takes every
      // quoted string on the way, so GetText(won ? "Win" : "Lose") yields both keys.
      for (int open = 1; open > 0 && at < code.size(); at++) {
        if (code[at] == '(') open++;
        if (code[at] == ')') open--;
        if (code[at] != '"') continue;
        size_t end = std::min(code.find('"', at + 1), code.size());
        add(code.substr(at + 1, end - at - 1), at);
        // Jumps to the closing quote, so that brackets inside a string are not counted. Without a
        // closing quote this is the end of the code, and the scan stops.
        at = end;
      }
    }
  }
  const std::string kList = "// text keys:";
  for (size_t at = 0; (at = code.find(kList, at)) != std::string::npos;) {
    at += kList.size();
    // On a last line without a line break, find gives npos; the count is then huge and substr cuts
    // it to what is left.
    std::istringstream words(code.substr(at, code.find('\n', at) - at));
    for (std::string word; words >> word;) add(word, at);
  }
  return found;
}

std::map<std::string, std::string> ReadEnglish(const std::string& folder) {
  std::map<std::string, std::string> english;
  for (const auto& [key, entry] : ReadAll(folder)) english[key] = entry.texts[0];
  return english;
}

void BuildTexts(const std::string& project, const std::string& output) {
  std::map<std::string, Entry> all = ReadAll(project + "/assets/texts");
  for (const fs::path& file : FilesBelow(project + "/game", {".cpp", ".h"})) {
    for (const auto& [key, line] : FindKeysInCode(ReadText(file.string())))
      if (!all.contains(key))
        throw std::runtime_error(file.string() + ":" + std::to_string(line) + ": assets/texts has no \"" + key + "\"");
  }
  std::string table = "Key";
  // The heading follows the order of LanguageMembers, the rows below follow the index in `texts`.
  // The columns agree only while the members are listed by rising value from 0.
  for (const auto& [name, language] : LanguageMembers()) table += '\t' + std::string(name);
  table += '\n';
  for (const auto& [key, entry] : all) {
    table += key;
    for (const std::string& text : entry.texts) table += '\t' + text;
    table += '\n';
  }
  fs::create_directories(output);
  WriteChanged(output + "/Language", table);
}

}  // namespace texts
