// The game's end of the test driver: it takes one command a line from a pipe, plays by game time alone and answers with
// what was asked for. docs/driving.md lists the commands.
//
// Whoever builds a part of the game adds its own words: a command throws Failure with the reason when it cannot be
// done; a condition answers, and throws when it makes no sense. Words are the command's own arguments, quotes taken
// off.
#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

namespace drive {

struct Failure : std::runtime_error {
  using std::runtime_error::runtime_error;
};

using Words = std::vector<std::string>;
void AddCommand(const std::string& name, std::function<void(const Words&)> run);
void AddCondition(const std::string& name, std::function<bool(const Words&)> holds);
// A number that "count NAME", "counts" and "keep" know: objects, tasks, locks …
void AddCount(const std::string& name, std::function<double()> count);

void Print(const std::string& line);  // to whoever drives
// A script's files lie where the driver was started, not in the home folder.
std::string FileOf(const std::string& word);
void PlayFrame(bool draw = false);  // 1/60 s of game time; waits for replies that are on their way first
void PlaySeconds(double seconds);

// Numbers and texts of conditions: "= 5", "< 3", "~ 100" (within 1 %, at least 1), "= \"text\"".
bool Compare(const std::string& value, const std::string& sign, const std::string& wanted);
double Number(const std::string& word);

// Answers lines until the pipe closes or the game ends.
void Run(int in, int out);

}  // namespace drive
