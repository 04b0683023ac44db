/*
 * Answers what a level number plays: it reads the level range and two repeat lists, maps a number
 * beyond the authored ones to another level's file, and loads, decrypts and parses that file. The
 * range and lists live in function-local statics that look for a changed working file on each
 * call, while level files are read anew each time. Failures end as an empty optional, so callers
 * can fall back or stop. The saving half runs the same steps backwards and proves its text with
 * the reader before it writes.
 */
#include "game/state/level_config.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <stdexcept>

#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/words.h"
#include "game/core/asset_cipher.h"
#include "game/core/log.h"
#include "game/core/text_assets.h"
#include "game/platform/device_info.h"

using Json = nlohmann::ordered_json;
namespace fs = std::filesystem;

namespace LevelConfigLoader {
namespace {

std::string WorkFile(const std::string& name) { return engine::paths::Home() + "/" + name; }

// A shipped list that a file of the working folder replaces, also while the game runs.
class EditableText {
 public:
  EditableText(const char* asset, const char* file) : asset_(asset), file_(file) {}

  // What there is to parse, the better text first; nothing while nothing changed.
  std::vector<std::string> TakeChanges() {
    // Starts as an error so that platforms without a working folder take the same path as a file
    // that is not there. last_write_time clears it on success.
    std::error_code missing = std::make_error_code(std::errc::not_supported);
    fs::file_time_type time;
    if (DeviceInfo::IsDesktopOrEditor()) time = fs::last_write_time(WorkFile(file_), missing);
    // A missing file counts as time zero, so creating, changing and deleting the file each differ
    // from the remembered time and cause one new read.
    if (missing) time = {};
    if (read_ && time == time_) return {};
    read_ = true;
    time_ = time;
    std::vector<std::string> texts;
    std::string edited;
    if (!missing && engine::paths::ReadFile(WorkFile(file_), &edited)) texts.push_back(edited);
    // The shipped text is added even when it is empty, so the first call returns at least one text
    // and callers may take the front.
    texts.push_back(CommonUtil::LoadTextAsset(asset_).value_or(""));
    return texts;
  }

 private:
  const char* asset_;
  const char* file_;
  bool read_ = false;
  fs::file_time_type time_;
};

// --- How many levels there are ---------------------------------------------------------------------------------------

struct Range {
  int level_repeat = 0;  // the last level with a file of its own
  int level_max = 0;
};

// Tries the edited text, then the shipped one, until one has both numbers. The range is assigned
// only after both were read, so if no text is usable the former range stays, or zeros at the
// start.
const Range& GetRange() {
  static EditableText source("level_config", "level_config.json");
  static Range range;
  for (const std::string& text : source.TakeChanges()) {
    try {
      Json json = Json::parse(text);
      range = {json.at("level_repeat").get<int>(), json.at("level_max").get<int>()};
      break;
    } catch (const Json::exception& error) {
      engine::Complain("level_config: " + std::string(error.what()));
    }
  }
  return range;
}

// Lines of "level,difficulty".
class LevelList {
 public:
  LevelList(const char* asset, const char* file) : source_(asset, file) {}

  // Only the front text is used: an edited list replaces the shipped one whole. The vector is
  // refilled when the file changes, so copy an entry instead of keeping a reference to it.
  const std::vector<RepeatLevel>& Get() {
    std::vector<std::string> texts = source_.TakeChanges();
    if (!texts.empty()) Read(std::move(texts.front()));
    return levels_;
  }

 private:
  // Takes the text by value because the views below point into it. A line whose first part is no
  // number is skipped and takes no index, which shifts the lines after it forward.
  void Read(std::string text) {
    levels_.clear();
    std::erase(text, '\r');
    for (std::string_view rest = text; !rest.empty();) {
      std::string_view line = rest.substr(0, rest.find('\n'));
      // Drops the line and its newline. The limit matters for a last line without a newline, where
      // size + 1 would go past the end.
      rest.remove_prefix(std::min(line.size() + 1, rest.size()));
      size_t comma = std::min(line.find(','), line.size());
      auto level = engine::ReadNumber<int>(line.substr(0, comma));
      if (!level) continue;
      std::string_view second = line.substr(std::min(comma + 1, line.size()));
      int difficulty = engine::ReadNumber<int>(second.substr(0, second.find(','))).value_or(fl_Normal);
      // Any other number, and a missing one, plays as fl_Normal.
      bool known = difficulty == fl_Hard || difficulty == fl_ExtremeHard;
      levels_.push_back({*level, known ? static_cast<Difficulty>(difficulty) : fl_Normal});
    }
  }

  EditableText source_;
  std::vector<RepeatLevel> levels_;
};

const std::vector<RepeatLevel>& GetRepeatLevels() {
  static LevelList levels("repeat_level", "repeat_level.txt");
  return levels.Get();
}

const std::vector<RepeatLevel>& GetRounds() {
  static LevelList rounds("graduate_level", "graduate_level.txt");
  return rounds.Get();
}

}  // namespace

int GetLevelMax() { return GetRange().level_max; }

std::optional<RepeatLevel> GetRepeatLevel(int level) {
  // The list starts right after the last authored level: with level_repeat 100, level 101 gives
  // index 0 and level 100 gives -1, which is no repeat.
  int index = level - GetRange().level_repeat - 1;
  if (index < 0 || index >= static_cast<int>(GetRepeatLevels().size())) return std::nullopt;
  return GetRepeatLevels()[index];
}

std::optional<Orvane_LevelData> GetLevelData(int level) {
  auto repeat = GetRepeatLevel(level);
  return LoadLevelData(repeat ? repeat->Level : level, 0);
}

// For a repeated level the list decides, not the file it plays. The Difficulty inside the result
// of GetLevelData can therefore differ from this one.
Difficulty GetLevelDifficulty(int level) {
  if (auto repeat = GetRepeatLevel(level)) return repeat->Difficulty;
  auto data = LoadLevelData(level, 0);
  return data ? data->Difficulty : fl_Normal;
}

// --- Rounds ----------------------------------------------------------------------------------------------------------

int GetGraduateRoundCount() { return static_cast<int>(GetRounds().size()); }

std::optional<RepeatLevel> GetGraduateRoundStep(int round) {
  const std::vector<RepeatLevel>& rounds = GetRounds();
  if (rounds.empty()) GameLog::LogError("GetRoundLevelFailed, no level");
  // Both checks must come before the modulo: an empty list would divide by zero, and a negative
  // round would become a huge index. With 3 entries, round 7 plays entry 1.
  if (rounds.empty() || round < 0) return std::nullopt;
  return rounds[static_cast<size_t>(round) % rounds.size()];
}

std::optional<Orvane_LevelData> GetGraduateRoundLevelData(int round) {
  std::optional<RepeatLevel> step = GetGraduateRoundStep(round);
  return step ? LoadLevelData(step->Level, 0) : std::nullopt;
}
// Without a step this is 0, and the difficulty below is fl_Normal, the defaults of RepeatLevel.
int GetGraduateRoundLevelId(int round) { return GetGraduateRoundStep(round).value_or(RepeatLevel()).Level; }
Difficulty GetGraduateRoundDifficulty(int round) {
  return GetGraduateRoundStep(round).value_or(RepeatLevel()).Difficulty;
}

// --- One file --------------------------------------------------------------------------------------------------------

std::string GetLevelFileName(int level, int variant, bool withExtension) {
  std::string name = "z4k9_" + std::to_string(level);
  if (variant > 0) name += "_" + std::to_string(variant);
  return withExtension ? name + ".bytes" : name;
}

namespace {

Json WriteList(const std::vector<Orvane_LevelEntityInfo>& list) {
  Json json = Json::array();
  for (const auto& info : list) json.push_back({{"Id", info.Id}, {"Count", info.Count}});
  return json;
}

constexpr int kMostOfAKind = 1000;  // more is a broken number, and would fill the memory
constexpr float kLargestScale = 10;

// A missing list is empty, but an entry without Id or Count throws, as does a Count outside 0 to
// 1000. ReadLevelText catches it and refuses the whole level.
std::vector<Orvane_LevelEntityInfo> ReadList(const Json& level, const char* name) {
  std::vector<Orvane_LevelEntityInfo> list;
  for (const Json& info : level.value(name, Json::array())) {
    int count = info.at("Count");
    if (count < 0 || count > kMostOfAKind) throw std::range_error("Count is " + std::to_string(count));
    list.push_back({info.at("Id").get<std::string>(), count});
  }
  return list;
}

}  // namespace

// The keys must match those in ReadLevelText letter for letter, "Versioin" included: a key that
// differs reads back as its default without an error.
std::string WriteLevelText(const Orvane_LevelData& level) {
  return Json{{"LevelID", level.LevelID},
              {"Versioin", level.Versioin},
              {"Difficulty", int{level.Difficulty}},
              {"Duration", level.Duration},
              {"Assist", level.Assist},
              {"Ease", level.Ease},
              {"Targets", WriteList(level.Targets)},
              {"Items", WriteList(level.Items)},
              {"ModeScales", level.ModeScales}}
      .dump();
}

std::optional<Orvane_LevelData> ReadLevelText(const std::string& text, std::string* error) {
  try {
    Json json = Json::parse(text);
    // value() gives its default only for a missing key and throws on a null, hence the removal.
    // erase returns the next field, so the loop must not step on after it.
    for (auto field = json.begin(); field != json.end();) {  // null is as good as nothing
      field = field->is_null() ? json.erase(field) : std::next(field);
    }
    Orvane_LevelData level;
    level.LevelID = json.value("LevelID", 0);
    level.Versioin = json.value("Versioin", "");
    level.Difficulty = static_cast<Difficulty>(std::clamp<int>(json.value("Difficulty", 0), fl_Normal, fl_ExtremeHard));
    level.Duration = json.value("Duration", 0);
    level.Assist = json.value("Assist", 0);
    level.Ease = json.value("Ease", 0);
    level.Targets = ReadList(json, "Targets");
    level.Items = ReadList(json, "Items");
    level.ModeScales = json.value("ModeScales", std::vector<float>());
    // Only the upper end is checked, since values below 0 mean not set: 10 passes, 10.5 refuses
    // the level.
    for (float scale : level.ModeScales) {
      if (scale > kLargestScale) throw std::range_error("ModeScale is " + std::to_string(scale));
    }
    return level;
  } catch (const std::exception& wrong) {
    if (error) *error = wrong.what();
    return std::nullopt;
  }
}

namespace {

std::optional<Orvane_LevelData> ReadLevelFile(const std::string& path, const std::string& bytes, int level,
                                              const std::string& name) {
  std::string error;
  auto data = ReadLevelText(AssetCipher::Decrypt(bytes, name), &error);
  if (!data) {
    GameLog::LogErrorFormat("读取关卡{0}失败，{1}", level, error);
    engine::Complain(path + " is left out: " + error);
  }
  return data;
}

}  // namespace

// An edited file that cannot be read is reported and the shipped one is tried next. A level with
// neither file returns nothing without a complaint, which is how ForEachLevel finds the end.
std::optional<Orvane_LevelData> LoadLevelData(int level, int variant) {
  std::string name = GetLevelFileName(level, variant, false), path = "Levels_1/" + name, bytes;
  GameLog::LogFormat("Path {0}", path);
  std::string edited = WorkFile("Levels/" + name + ".bytes");
  if (DeviceInfo::IsDesktopOrEditor() && engine::paths::ReadFile(edited, &bytes)) {
    if (auto data = ReadLevelFile(edited, bytes, level, name)) return data;
  }
  auto shipped = CommonUtil::LoadTextAsset(path);
  return shipped ? ReadLevelFile(path, *shipped, level, name) : std::nullopt;
}

// --- For the editor --------------------------------------------------------------------------------------------------

bool SaveLevelData(const Orvane_LevelData& level, int variant, int number, std::string* reason) {
  std::string name = GetLevelFileName(number < 0 ? level.LevelID : number, variant, false), refused;
  auto fail = [&](const std::string& why) {
    engine::Complain("level " + name + " cannot be saved: " + why);
    if (reason) *reason = why;
    return false;
  };
  const std::string text = WriteLevelText(level);
  // Reads the text back before anything on disk is touched. A Count of 1001, for example, is
  // refused here and the old file stays as it was.
  if (!ReadLevelText(text, &refused)) return fail(refused);
  auto bytes = AssetCipher::Encrypt(text, name);
  std::error_code error;
  fs::create_directories(WorkFile("Levels"), error);
  std::string file = WorkFile("Levels/" + name + ".bytes"), old;
  // An existing file that does not read back may hold work worth rescuing, so it goes to SetAside
  // before the new bytes take its name.
  bool damaged = engine::paths::ReadFile(file, &old) && !ReadLevelText(AssetCipher::Decrypt(old, name), nullptr);
  if (damaged) engine::paths::SetAside(file);
  return (bytes && engine::paths::WriteFile(file, *bytes)) || fail("nothing can be written to " + file);
}

// Variants run from 0 to the first gap, and a level without variant 0 ends the whole walk. Files
// 1, 1_1, 2 and 4 give three calls, as level 3 stops it. A file that cannot be read counts as a
// gap too.
void ForEachLevel(const std::function<void(int, int, const Orvane_LevelData&)>& call, int first) {
  for (int level = first;; ++level) {
    int variant = 0;
    while (auto data = LoadLevelData(level, variant)) call(level, variant++, *data);
    if (variant == 0) return;
  }
}

// Lists each id once, in order of first appearance, targets before items within a level.
// Placeholders such as "?" are kept as ids.
std::vector<std::string> GetEntityIdsFromLevel(int first) {
  std::vector<std::string> ids;
  ForEachLevel(
      [&ids](int, int, const Orvane_LevelData& level) {
        for (const auto* list : {&level.Targets, &level.Items}) {
          for (const auto& [id, count] : *list) {
            if (!id.empty() && std::find(ids.begin(), ids.end(), id) == ids.end()) ids.push_back(id);
          }
        }
      },
      first);
  return ids;
}

}  // namespace LevelConfigLoader
