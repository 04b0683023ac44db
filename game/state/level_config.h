// The levels: how many there are, what each holds, and whose file a level beyond the authored ones plays.
//
// On desktops the files of the working folder win over the shipped ones, and edits show at once. A level is read from
// its file every time. What cannot be read is complained about and counts as missing; it is never written over.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "game/ids/levels.h"

struct Orvane_LevelEntityInfo {
  std::string Id;  // a toy, or a placeholder: "?" any, "!fruit" one with that tag
  int Count = 0;
  bool operator==(const Orvane_LevelEntityInfo&) const = default;
};

struct Orvane_LevelData {
  int LevelID = 0;
  std::string Versioin;
  ::Difficulty Difficulty = fl_Normal;
  int Duration = 0;          // seconds
  int Assist = 0, Ease = 0;  // the help that a player gets, and after how many failures
  std::vector<Orvane_LevelEntityInfo> Targets, Items;
  std::vector<float> ModeScales;  // below 0: not set
  bool operator==(const Orvane_LevelData&) const = default;
};

// A level number that plays the file of another.
struct RepeatLevel {
  int Level = 0;
  ::Difficulty Difficulty = fl_Normal;
};

namespace LevelConfigLoader {

int GetLevelMax();  // the highest level that the game offers
std::optional<RepeatLevel> GetRepeatLevel(int level);
std::optional<Orvane_LevelData> GetLevelData(int level);                // what a player of that level gets
std::optional<Orvane_LevelData> LoadLevelData(int level, int variant);  // one file as it stands
Difficulty GetLevelDifficulty(int level);

// Rounds, for who has won all levels. They count from 0 and go through their list again and again.
int GetGraduateRoundCount();  // in the list
std::optional<RepeatLevel> GetGraduateRoundStep(int round);
std::optional<Orvane_LevelData> GetGraduateRoundLevelData(int round);
int GetGraduateRoundLevelId(int round);
Difficulty GetGraduateRoundDifficulty(int round);

std::string GetLevelFileName(int level, int variant, bool withExtension);
std::string WriteLevelText(const Orvane_LevelData& level);  // JSON
std::optional<Orvane_LevelData> ReadLevelText(const std::string& json, std::string* error);

// For the editor: files of the working folder.
// `number` names the file; below 0 the level's own id does. False when it cannot be written.
// Refuses, with the reason, what could not be read again.
bool SaveLevelData(const Orvane_LevelData& level, int variant, int number = -1, std::string* reason = nullptr);
// Level 1 on, each with its variants, up to the first number without a file.
void ForEachLevel(const std::function<void(int level, int variant, const Orvane_LevelData&)>& call, int first = 1);
std::vector<std::string> GetEntityIdsFromLevel(int first);

}  // namespace LevelConfigLoader
