/*
 * Reads commands line by line and answers each with its printed lines followed by "ok" or "no" and
 * a reason. Run splits a line and hands it to Answer, which deals with expect, until, counts and
 * keep itself and looks up other words in the command map; Holds does the same for conditions. The
 * Add functions fill these maps, so they have to run before a script uses the words. What handlers
 * print gathers in one shared string that Run sends when the command has ended.
 */
#include "game/tools/drive/drive.h"

#include <unistd.h>

#include <cmath>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <map>
#include <sstream>

#include "engine/app/app.h"
#include "engine/app/pending.h"
#include "engine/data/words.h"
#include "game/tools/drive/network_words.h"
#include "game/tools/drive/words.h"

namespace drive {
namespace {

// A static inside the function is made on first use, so words can be added at any time, even while
// other globals are still being set up. The two maps below work alike.
std::map<std::string, std::function<void(const Words&)>>& Commands() {
  static std::map<std::string, std::function<void(const Words&)>> commands;
  return commands;
}
std::map<std::string, std::function<bool(const Words&)>>& Conditions() {
  static std::map<std::string, std::function<bool(const Words&)>> conditions;
  return conditions;
}
std::map<std::string, std::function<double()>>& Counts() {
  static std::map<std::string, std::function<double()>> counts;
  return counts;
}
// The outer key is the NAME given to "keep", the inner one the name of the count.
std::map<std::string, std::map<std::string, double>> kept;
std::string printed;
const std::filesystem::path kStartedIn = std::filesystem::current_path();  // before main enters the home folder

bool Holds(const Words& words) {
  if (words.empty()) throw Failure("a condition is missing");
  Words rest(words.begin() + 1, words.end());
  // The rest is judged as a whole condition, so "not" can stand before every kind, even before
  // another "not".
  if (words[0] == "not") return !Holds(rest);
  if (words[0] == "counts") {
    if (rest.size() != 2 || rest[0] != "=" || !kept.contains(rest[1])) throw Failure("counts = NAME, kept before");
    for (const auto& [name, count] : Counts()) {
      // Stops at the first count that differs. One that was added after the keep has no entry and
      // is compared with 0.
      if (kept[rest[1]][name] != count()) {
        Print(name + " is " + std::to_string(static_cast<long>(count())) + ", was " +
              std::to_string(static_cast<long>(kept[rest[1]][name])));
        return false;
      }
    }
    return true;
  }
  // Only a registered count with exactly a sign and a value is answered here. "count log TEXT = 2"
  // has a word more and falls through to the condition that is also called "count".
  if (words[0] == "count" && rest.size() == 3 && Counts().contains(rest[0])) {
    return Compare(std::to_string(Counts()[rest[0]]()), rest[1], rest[2]);
  }
  auto it = Conditions().find(words[0]);
  if (it == Conditions().end()) throw Failure("no such condition: " + words[0]);
  return it->second(rest);
}

void Expect(const Words& words) {
  if (!Holds(words)) throw Failure("does not hold");
}

// A number after a whole condition is the limit; conditions that end in a number of their own come with a sign before
// it.
void UntilHolds(Words words) {
  double limit = 30;
  if (words.size() > 1) {
    std::optional<double> number = engine::ReadNumber<double>(words.back());
    const std::string& before = words[words.size() - 2];
    // In "until get NAME = 5 10" the 10 follows a 5, so it is the limit; in "until get NAME = 5"
    // the 5 follows a sign and stays. The words of "bus" may end in a payload number, so it always
    // keeps the 30 s.
    bool operand = before == "=" || before == "<" || before == ">" || before == "~" || words[0] == "bus";
    if (number && !operand) {
      limit = *number;
      words.pop_back();
    }
  }
  // The limit counts game time, one frame a round. The condition is tried before the first frame,
  // so one that already holds costs no time.
  for (double waited = 0;; waited += 1 / 60.0) {
    size_t said = printed.size();
    if (Holds(words)) return;
    if (waited >= limit) throw Failure("did not come true in " + std::to_string(static_cast<int>(limit)) + " s");
    printed.resize(said);  // only the last state is worth a line
    PlayFrame();
  }
}

void Answer(const Words& words) {
  Words rest(words.begin() + 1, words.end());
  if (words[0] == "expect") return Expect(rest);
  if (words[0] == "until") return UntilHolds(rest);
  if (words[0] == "counts") {
    for (const auto& [name, count] : Counts()) Print(name + " " + std::to_string(static_cast<long>(count())));
    return;
  }
  if (words[0] == "keep") {
    if (rest.size() != 1) throw Failure("keep NAME");
    for (const auto& [name, count] : Counts()) kept[rest[0]][name] = count();
    return;
  }
  auto it = Commands().find(words[0]);
  if (it == Commands().end()) throw Failure("no such command: " + words[0]);
  it->second(rest);
}

}  // namespace

void AddCommand(const std::string& name, std::function<void(const Words&)> run) { Commands()[name] = std::move(run); }
void AddCondition(const std::string& name, std::function<bool(const Words&)> holds) {
  Conditions()[name] = std::move(holds);
}
void AddCount(const std::string& name, std::function<double()> count) { Counts()[name] = std::move(count); }

// An absolute path replaces the folder when joined, so it stays as it was written.
std::string FileOf(const std::string& word) { return kStartedIn / word; }
// The mark before each line tells printed text from the closing "ok" or "no", also when the text
// itself has several lines.
void Print(const std::string& line) {
  std::istringstream lines(line);
  for (std::string one; std::getline(lines, one);) printed += "| " + one + "\n";
}

// While a request is on its way the game stands still: real time passes, game time does not.
void PlayFrame(bool draw) {
  constexpr double kLongest = 40, kLook = 0.01;
  // Looks every 0.01 s for up to 40 s of real time, and goes on to the frame at once when nothing
  // is in flight or all replies are held.
  for (double waited = 0; waited < kLongest && engine::replies::InFlight() > 0 && !AllRepliesHeld(); waited += kLook) {
    if (engine::replies::WaitForPost(kLook)) break;
  }
  engine::app::Frame(1 / 60.0, draw);
}

void PlaySeconds(double seconds) {
  // Rounds to whole frames: 0.01 s is 0.6 of a frame and plays one, 0.005 s plays none.
  for (long frames = std::lround(seconds * 60); frames > 0; --frames) PlayFrame();
}

double Number(const std::string& word) {
  std::optional<double> number = engine::ReadNumber<double>(word);
  if (!number) throw Failure("no number: " + word);
  return *number;
}

bool Compare(const std::string& value, const std::string& sign, const std::string& wanted) {
  std::optional<double> one = engine::ReadNumber<double>(value), other = engine::ReadNumber<double>(wanted);
  // Only when both sides read as numbers are they compared as such, so "5" equals "5.0"; otherwise
  // "=" compares the texts and the other signs throw.
  bool numbers = one && other;
  double a = one.value_or(0), b = other.value_or(0);
  bool holds = false;
  if (sign == "=") {
    holds = numbers ? a == b : value == wanted;
  } else if (!numbers) {
    throw Failure("no numbers: " + value + " " + sign + " " + wanted);
  } else if (sign == "<") {
    holds = a < b;
  } else if (sign == ">") {
    holds = a > b;
  } else if (sign == "~") {
    // For a wanted 1000 the value may be off by 10, for a wanted 50 by 1.
    holds = std::abs(a - b) <= std::max(1.0, std::abs(b) / 100);
  } else {
    throw Failure("no comparison: " + sign);
  }
  if (!holds) Print("it is " + value);
  return holds;
}

void Run(int in, int out) {
  FILE* lines = fdopen(in, "r");
  char* line = nullptr;
  size_t room = 0;
  auto say = [out](const std::string& text) {
    // A write to a pipe may take only part of the text, so the rest is sent in further rounds.
    for (size_t done = 0; done < text.size();) {
      ssize_t n = write(out, text.data() + done, text.size() - done);
      if (n <= 0) return;
      done += static_cast<size_t>(n);
    }
  };
  say("ready\n");
  // After its end the game still says what it told; "quit" ends the program.
  while (getline(&line, &room, lines) > 0) {
    printed.clear();
    std::string result = "ok";
    try {
      Words words = SplitWords(line);
      if (!words.empty()) Answer(words);
    } catch (const std::out_of_range&) {
      // Handlers read their words with at() and leave a missing one to this branch. It has to
      // stand before std::exception, the base class, which would catch it first.
      result = "no a word is missing";
    } catch (const std::exception& e) {
      result = std::string("no ") + e.what();
    }
    say(printed + result + "\n");
    // Tested after the answer has gone out, so the driver still hears how "quit" went.
    if (std::string_view(line).starts_with("quit")) break;
  }
  std::free(line);
  std::fclose(lines);
}

}  // namespace drive
