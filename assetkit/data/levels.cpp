/*
 * Checks the level files and throws one error that lists their mistakes. CheckLevels first looks
 * whether levels 1 to level_repeat exist, then runs a Check on each JSON file whose name fits and
 * whose number is not past the last. A Check serves a single level: Run gathers its mistakes as
 * text, and CheckLevels puts the file's path before them.
 */
#include "assetkit/data/levels.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iterator>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "assetkit/files.h"

namespace data {
namespace {

using Json = nlohmann::ordered_json;

// Compared letter by letter: a new field must be entered here, or levels that have it are refused.
constexpr const char* kFields[] = {"LevelID", "Versioin", "Difficulty", "Duration",  "Assist",
                                   "Ease",    "Targets",  "Items",      "ModeScales"};

class Check {
 public:
  // The number that the file's name has.
  Check(int file, const Json& level, const Json& catalogue) : file_(file), level_(level), catalogue_(catalogue) {}

  std::string Run() {
    for (const auto& [name, value] : level_.items()) {
      if (std::ranges::find(kFields, name) == std::end(kFields)) Say("unknown field " + name);
    }
    // Guides go by the id: another level's would teach again what it taught, and 0 lays out the tutorial.
    int id = Number("LevelID");
    // z4k9_1 may have 1 or 0, z4k9_5 only 5. Number gives 0 for a missing field, so a missing
    // LevelID passes in level 1 alone.
    if (id != file_ && !(id == 0 && file_ == 1)) Say("LevelID is " + std::to_string(id));
    if (Number("Duration") <= 0) Say("Duration must be above 0");
    if (int difficulty = Number("Difficulty"); difficulty < 0 || difficulty > 2) Say("Difficulty must be 0, 1 or 2");
    CheckList("Targets");
    CheckList("Items");
    if (level_.value("Targets", Json::array()).empty()) Say("a level without Targets is won by the first tap");
    return mistakes_;
  }

 private:
  void Say(const std::string& mistake) { mistakes_ += (mistakes_.empty() ? "" : "; ") + mistake; }
  int Number(const char* name) { return level_.value(name, 0); }

  void CheckList(const std::string& name) {
    for (const Json& entry : level_.value(name, Json::array())) {
      std::string id = entry.value("Id", "");
      int count = entry.value("Count", 0);
      if (!Known(id)) Say("no toy \"" + id + "\"");
      // A missing Count is 0 and refused like 4; 12 passes.
      if (count <= 0 || count % 3 != 0) Say(id + ": " + std::to_string(count) + " is no multiple of 3");
      // Targets and Items share seen_, so a toy may stand in one of them, once. Ids that begin
      // with ? or ! may repeat.
      if (id[0] != '?' && id[0] != '!' && !seen_.insert(id).second) Say(id + " stands there twice");
    }
  }

  // An id is "?", the id of a toy, or "!" with a tag; the tag counts only if a toy with Type above
  // 0 has it.
  bool Known(const std::string& id) {
    if (id == "?") return true;
    for (const Json& toy : catalogue_["List"]) {
      if (toy["id"] == id) return true;
      for (const Json& tag : toy["Tags"]) {
        if (toy["Type"] > 0 && id == "!" + tag.get<std::string>()) return true;
      }
    }
    return false;
  }

  int file_;
  // Borrowed: both must outlive the Check.
  const Json &level_, &catalogue_;
  std::set<std::string> seen_;
  std::string mistakes_;
};

}  // namespace

void CheckLevels(const std::string& assets, const std::string& catalogue) {
  const Json toys = Json::parse(ReadText(catalogue));
  const std::string config = assets + "/lists/level_config.json";
  // Without level_repeat this is 0, and then each numbered level file lies past the end.
  const int last = Json::parse(ReadText(config), nullptr, true, true).value("level_repeat", 0);
  std::string mistakes;
  auto add = [&](const std::string& file, const std::string& mistake) {
    mistakes += (mistakes.empty() ? "" : "\n") + file + ": " + mistake;
  };
  for (int level = 1; level <= last; ++level) {
    const std::string name = "z4k9_" + std::to_string(level) + ".json";
    if (!std::filesystem::exists(assets + "/levels/" + name)) add(config, "level_repeat needs levels/" + name);
  }
  for (const auto& entry : std::filesystem::recursive_directory_iterator(assets + "/levels")) {
    if (entry.path().extension() != ".json") continue;
    std::string found;
    // A level that is no JSON, or has text where a number belongs, gets the library's words as its
    // mistake, and the others are still checked. A file that cannot be read throws another type
    // and ends the run.
    try {
      const Json level = Json::parse(ReadText(entry.path().string()), nullptr, true, true);
      int file = 0;
      if (std::sscanf(entry.path().stem().c_str(), "z4k9_%d", &file) != 1)
        found = "levels are called z4k9_12.json";
      else
        found =
            file > last ? "lists/level_config.json ends at " + std::to_string(last) : Check(file, level, toys).Run();
    } catch (const Json::exception& error) {
      found = error.what();
    }
    if (!found.empty()) add(entry.path().string(), found);
  }
  if (!mistakes.empty()) throw std::runtime_error(mistakes);
}

}  // namespace data
