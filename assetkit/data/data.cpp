/*
 * Builds the game's data files: BuildData walks the source folders of kKinds, and Build turns one
 * file into its output, checking JSON, packing and enciphering where that applies. The paths that
 * Build returns gather in one set, and other files in the output folder are removed at the end. So
 * a source that is renamed or deleted takes its old output with it, while an exception on the way
 * leaves before that removal.
 */
#include "assetkit/data/data.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <sstream>
#include <stdexcept>

#include "assetkit/data/levels.h"
#include "assetkit/files.h"
#include "engine/data/settings.h"
#include "game/core/asset_cipher.h"
#include "game/core/binary_reader.h"

namespace data {
namespace {

namespace fs = std::filesystem;

struct Kind {
  const char* from;
  const char* to;
  bool enciphered;
};
constexpr Kind kKinds[] = {
    {"levels", "Levels_1", true},
    {"parameters", "OnlineParam", true},
    {"configs", "Configs", true},
    {"lists", "", false},
};

// Without blanks and comments, fields in their order.
std::string CheckJson(const std::string& file, const std::string& text) {
  try {
    return nlohmann::ordered_json::parse(text, nullptr, true, true).dump();
  } catch (const nlohmann::ordered_json::parse_error& error) {
    auto end = text.begin() + static_cast<ptrdiff_t>(std::min(error.byte, text.size()));
    throw std::runtime_error(file + ":" + std::to_string(1 + std::count(text.begin(), end, '\n')) + ": " +
                             error.what());
  }
}

// The number of lines, then each after its length.
std::string Pack(const std::string& text) {
  std::vector<std::string> lines;
  std::istringstream in(text);
  for (std::string line; std::getline(in, line);) {
    if (!line.empty()) lines.push_back(line);
  }
  BinaryReaderEx packed;
  // An upper bound, since line breaks are counted but not written: the lines "a", "" and "bc" are
  // 5 bytes of text and reserve 4 + 5 + 2 * 2 = 13.
  packed.InitWrite(sizeof(int32_t) + text.size() + lines.size() * sizeof(uint16_t));
  packed.WriteInt(static_cast<int32_t>(lines.size()));
  for (const std::string& line : lines) packed.WriteString(line);
  return packed.ToArray();
}

fs::path Build(bool enciphered, const fs::path& file, const fs::path& folder) {
  std::string name = file.stem().string(), text = ReadText(file.string());
  // JSON is reduced before it is packed, and enciphering comes last, over the final bytes.
  if (file.extension() == ".json") text = CheckJson(file.string(), text);
  if (name.ends_with("_bin")) text = Pack(text);
  if (enciphered) {
    auto bytes = AssetCipher::Encrypt(text, name);
    if (!bytes)
      throw std::runtime_error(file.string() + ": cannot be enciphered; \"ciphers.assetFiller\" needs 16 characters");
    text = *bytes;
  }
  fs::create_directories(folder);
  WriteChanged((folder / name).string(), text);
  return folder / name;
}

}  // namespace

void BuildData(const std::string& assets, const std::string& output) {
  engine::settings::Read(assets + "/settings.json");
  std::set<fs::path> written;
  for (const Kind& kind : kKinds) {
    fs::path from = fs::path(assets) / kind.from;
    if (!fs::exists(from)) continue;
    for (auto& entry : fs::recursive_directory_iterator(from)) {
      // For a file right in the kind's folder, relative gives "."; normalising drops it, so that
      // the path equals the one the iterator finds below. Otherwise the fresh file would be
      // removed.
      fs::path folder = fs::path(output) / kind.to / fs::relative(entry.path().parent_path(), from);
      if (entry.is_regular_file()) written.insert(Build(kind.enciphered, entry.path(), folder.lexically_normal()));
    }
  }
  fs::create_directories(output);
  fs::path toys = fs::path(output).parent_path() / "toys";
  if (fs::exists(toys)) {
    CheckLevels(assets, toys / "Entity.json");
    for (auto& entry : fs::directory_iterator(toys))
      if (entry.path().extension() == ".json") written.insert(Build(true, entry.path(), fs::path(output) / "Configs"));
  }
  for (auto& entry : fs::recursive_directory_iterator(output))
    if (entry.is_regular_file() && !written.contains(entry.path())) fs::remove(entry.path());
}

}  // namespace data
