/*
 * Turns finished levels into text: a JSON file for each level, two lists for the game, and tables
 * in a report. WriteLevels numbers the files by their place in the vector, and WriteRepeats finds
 * levels again by that number, so the order of the vector matters. WriteReport replaces what
 * follows its heading and keeps the text above. Both expect the vector to hold at least kLevels
 * entries.
 */
#include "assetkit/levels/report.h"

#include <cmath>
#include <cstdio>

#include "assetkit/files.h"
#include "assetkit/levels/curve.h"

namespace levels {
namespace {

constexpr int kHighest = 2000;   // offered
constexpr int kFirstAgain = 41;  // files before this one teach, or are too easy for who comes that far

std::string WriteList(const char* name, const std::vector<Some>& list) {
  std::string text = "  \"" + std::string(name) + "\": [";
  for (const Some& some : list) {
    // Compares addresses, so two equal entries still get their comma. An empty list never enters
    // the loop, and front() is not called on it.
    if (&some != &list.front()) text += ",";
    text += "\n    {\"Id\": \"" + some.toy + "\", \"Count\": " + std::to_string(some.count) + "}";
  }
  return text + "\n  ],\n";
}

std::string WriteLevel(const MadeLevel& made, bool lesson) {
  const Level& level = made.level;
  // The note becomes a comment line above the opening brace, so whoever reads the file must accept
  // // in JSON.
  std::string text = made.note.empty() ? "" : (lesson ? "// Teaches " : "// Goals: ") + made.note + ".\n";
  text += "{\n";
  auto number = [&](const char* name, int value) {
    text += "  \"" + std::string(name) + "\": " + std::to_string(value) + ",\n";
  };
  number("LevelID", level.id);
  text += "  \"Versioin\": \"1\",\n";
  number("Difficulty", level.difficulty);
  number("Duration", level.seconds);
  number("Assist", level.assist);
  number("Ease", level.ease);
  // The entries before it all end in a comma; ModeScales comes last and closes the object without
  // one.
  return text + WriteList("Targets", level.goals) + WriteList("Items", level.others) + "  \"ModeScales\": []\n}\n";
}

// Rounds of ten keep their order, so the rhythm of hard levels goes on; the rounds themselves come in another one each
// time.
std::string WriteRepeats(const std::vector<MadeLevel>& levels) {
  std::string text;
  // Counts whole rounds only: when the files from kFirstAgain on do not fill the last ten, that
  // rest is not repeated.
  const int rounds = (kLevels + 1 - kFirstAgain) / 10;
  for (int i = 0; i < kHighest - kLevels; ++i) {
    // Goes seven rounds on for every ten levels, and one more after each full pass, so that the
    // next pass starts at another round. With more than seven rounds, i = 13 gives round 7 and
    // file 41 + 70 + 3 = 114.
    int round = i / 10 * 7 + i / 10 / rounds;
    int file = kFirstAgain + round % rounds * 10 + i % 10;
    text += std::to_string(file) + "," + std::to_string(levels[static_cast<size_t>(file - 1)].level.difficulty) + "\n";
  }
  return text;
}

int CountThings(const Level& level) {
  int things = 0;
  for (const auto* list : {&level.goals, &level.others}) {
    for (const Some& some : *list) things += some.count;
  }
  return things;
}

// Rounds to the nearest whole; a cast alone would turn 0.29 into 28, since the product falls just
// short of 29.
int Percent(double share) { return static_cast<int>(std::lround(100 * share)); }

// The mean of a round's levels of one difficulty; "–" when it has none.
std::string Mean(const std::vector<MadeLevel>& levels, int from, int to, Difficulty difficulty, auto value) {
  double sum = 0;
  int count = 0;
  for (int i = from; i < to; ++i) {
    if (levels[static_cast<size_t>(i)].level.difficulty != difficulty) continue;
    sum += value(levels[static_cast<size_t>(i)]);
    ++count;
  }
  return count ? std::to_string(std::lround(sum / count)) : "–";
}

}  // namespace

void WriteLevels(const std::vector<MadeLevel>& levels, const std::string& assets) {
  for (size_t i = 0; i < levels.size(); ++i) {
    WriteChanged(assets + "/levels/z4k9_" + std::to_string(i + 1) + ".json", WriteLevel(levels[i], i < 10));
  }
  WriteChanged(assets + "/lists/level_config.json", "{\"level_repeat\": " + std::to_string(levels.size()) +
                                                        ", \"level_max\": " + std::to_string(kHighest) + "}\n");
  WriteChanged(assets + "/lists/repeat_level.txt", WriteRepeats(levels));
}

void WriteReport(const std::vector<MadeLevel>& levels, const std::string& file) {
  std::string text = ReadText(file);
  const std::string heading = "## Figures\n";
  // Without the heading, find gives npos, so the whole text stays and the heading is added at its
  // end.
  text = text.substr(0, text.find(heading)) + heading;
  char line[300];

  text +=
      "\nThe first ten, with the share of plays that the careless player wins:\n\n"
      "| Level | Teaches | Things | Kinds | Time | Won |\n|---|---|---|---|---|---|\n";
  for (size_t i = 0; i < 10; ++i) {
    // Binds by position, not by name: the members of MadeLevel must keep this order.
    const auto& [level, note, thoughtful, careless, helped] = levels[i];
    // A long note is cut off at the end of the buffer. 95 seconds print as 1:35.
    std::snprintf(line, sizeof line, "| %zu | %s | %d | %zu | %d:%02d | %d %% |\n", i + 1, note.c_str(),
                  CountThings(level), level.goals.size() + level.others.size(), level.seconds / 60, level.seconds % 60,
                  Percent(careless.won));
    text += line;
  }

  text +=
      "\nAll others, as means of ten levels: normal · hard · extreme\n\n"
      "| Levels | Thoughtful wins, in % | Careless | After failures | Things | Kinds | Seconds |\n"
      "|---|---|---|---|---|---|---|\n";
  // Each turn reads ten levels, so the vector must reach to the end of the last ten, even if
  // kLevels is no multiple of ten.
  for (int from = 10; from < kLevels; from += 10) {
    auto all = [&](auto value) {
      std::string cell;
      for (Difficulty difficulty : {kNormal, kHard, kExtreme})
        cell += (difficulty ? " · " : "") + Mean(levels, from, from + 10, difficulty, value);
      return cell;
    };
    text += "| " + std::to_string(from + 1) + "–" + std::to_string(from + 10) + " | " +
            all([](const MadeLevel& l) { return 100 * l.thoughtful.won; }) + " | " +
            all([](const MadeLevel& l) { return 100 * l.careless.won; }) + " | " +
            all([](const MadeLevel& l) { return 100 * l.helped.won; }) + " | " +
            all([](const MadeLevel& l) { return CountThings(l.level); }) + " | " +
            all([](const MadeLevel& l) { return static_cast<double>(l.level.goals.size() + l.level.others.size()); }) +
            " | " + all([](const MadeLevel& l) { return l.level.seconds; }) + " |\n";
  }
  WriteChanged(file, text);
}

}  // namespace levels
