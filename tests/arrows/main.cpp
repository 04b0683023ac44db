// Who may know whom: reads every include of the sources and names each line that breaks an arrow.
//
//   arrows FOLDER   of the project; ends with status 1 when an arrow is broken
#include <cstdio>
#include <filesystem>
#include <fstream>
#include <map>
#include <string>
#include <vector>

namespace {

using Words = std::vector<std::string>;

// The first row that fits a file says what it may include of ours.
struct Arrow {
  // The start of a path from the project folder, not a pattern. The entries of to are compared in
  // the same way, so one may name a folder or a single header.
  std::string from;
  Words to;
  const char* reason;
};
// Order matters, since the first fitting row wins: "engine/data/" has to stand before "engine/",
// and "game/" after all its subfolders, or the wider row would hide the narrower one. Each row
// also lists its own folder, because nothing is allowed by itself.
const Arrow kArrows[] = {
    {"engine/data/",
     {"engine/data/", "engine/motion/ease.h"},
     "the data folder serves the tools too: no picture, no sound"},
    {"engine/", {"engine/"}, "the engine knows no game"},
    {"game/ids/", {"game/ids/"}, "the shared lists know nobody"},
    {"game/core/", {"game/core/", "game/ids/", "engine/", "ui/"}, "the core knows nobody above it; see hooks.h"},
    {"game/backend/client/", {"game/backend/client/", "engine/"}, "the client of the backend knows no game"},
    {"game/backend/wrapper/",
     {"game/backend/", "game/core/", "game/ids/", "game/platform/", "game/state/", "engine/"},
     "the backend serves everybody and knows no event"},
    {"game/state/",
     {"game/state/", "game/core/", "game/ids/", "game/backend/", "game/platform/", "game/events/event.h", "engine/",
      "outside/publisher/publisher.h"},
     "what the player owns knows no event by name; see game/events/event.h"},
    {"game/match/",
     {"game/match/", "game/core/", "game/ids/", "game/backend/", "game/platform/", "game/state/", "game/widgets/",
      "game/events/event.h", "game/start/game_state.h", "engine/", "ui/", "outside/publisher/publisher.h"},
     "a level knows no event by name; see game/events/event.h"},
    {"game/widgets/",
     {"game/widgets/", "game/core/", "game/ids/", "game/backend/", "game/state/", "engine/", "ui/"},
     "widgets serve every screen and know none"},
    {"game/mainscreen/home/",
     {"game/mainscreen/", "game/core/", "game/ids/", "game/backend/", "game/platform/", "game/state/", "game/widgets/",
      "game/events/event.h", "game/levelflow/next_level.h", "game/start/game_state.h", "engine/", "ui/"},
     "home knows no event by name; see home_entry.h, home_strip.h and pops.h"},
    {"game/",
     {"game/", "engine/", "ui/", "outside/publisher/publisher.h"},
     "the game reaches outside by the publisher alone"},
    {"outside/publisher/", {"outside/publisher/"}, "the publisher knows no game"},
    {"outside/server/", {"outside/server/", "engine/data/"}, "the server shares no code with the game"},
    {"assetkit/",
     {"assetkit/", "engine/data/", "engine/draw/toy_light.h", "game/core/asset_cipher.h", "game/core/binary_reader.h",
      "game/ids/languages.h"},
     "the asset kit is built before the game"},
};
// Only includes that begin like this are held against the arrows; <string> and other libraries
// pass. No arrow leads to "tests/", so a file with a row may not include from there.
const Words kOurs = {"engine/", "game/", "outside/", "assetkit/", "tests/", "ui/"};
// These put the whole game together, so they may include views. Their arrow still applies.
const Words kKnowEverybody = {"game/main.cpp", "game/start/", "game/tools/"};
const char kInside[] = "// Inside of the ";  // how a header begins that only its own folder may include

struct Include {
  int line;
  std::string what;
};
struct File {
  std::vector<Include> includes;
  bool inside = false;
};
std::map<std::string, File> files;
int broken = 0;

bool StartsWithAny(const std::string& text, const Words& starts) {
  for (const std::string& start : starts) {
    if (text.starts_with(start)) return true;
  }
  return false;
}

File Read(const std::filesystem::path& path) {
  File file;
  std::ifstream in(path);
  int number = 0;
  for (std::string line; std::getline(in, line);) {
    // Counts every line, also those without an include, so that the number printed later is the
    // one an editor shows.
    if (++number == 1) file.inside = line.starts_with(kInside);
    const std::string mark = "#include ";
    if (!line.starts_with(mark)) continue;
    // Skips the opening quote or bracket: the mark has 9 characters, so the name begins at index
    // 10 and runs to the closing one.
    size_t first = mark.size() + 1;
    file.includes.push_back({number, line.substr(first, line.find_first_of("\">", first) - first)});
  }
  return file;
}

// Keeps the last slash: "game/match/a.h" gives "game/match/". A name without a slash gives an
// empty folder.
std::string Folder(const std::string& file) { return file.substr(0, file.rfind('/') + 1); }
bool IsHeader(const std::string& file) { return file.ends_with(".h"); }

// A header is a view's when it includes a layout's binding, itself or by another one.
bool IsView(const std::string& header) {
  static std::map<std::string, bool> known;
  // Decided by the name alone, before the lookup, because main reads no files from "ui/".
  if (header.starts_with("ui/") && header.ends_with("_binding.h")) return true;
  auto file = files.find(header);
  if (!header.starts_with("game/") || file == files.end()) return false;
  // The answer is stored as false before the includes are followed, so headers that include each
  // other in a ring end here instead of calling forever. A map keeps its entries in place while
  // the calls below add more, so answer stays valid.
  auto [answer, fresh] = known.emplace(header, false);
  if (!fresh) return answer->second;
  for (const Include& include : file->second.includes) answer->second = answer->second || IsView(include.what);
  return answer->second;
}

void Break(const std::string& file, const Include& include, const std::string& reason) {
  std::printf("%s:%d: includes %s: %s\n", file.c_str(), include.line, include.what.c_str(), reason.c_str());
  ++broken;
}

void Check(const std::string& name, const File& file) {
  const Arrow* arrow = nullptr;
  for (const Arrow& row : kArrows) {
    if (!arrow && name.starts_with(row.from)) arrow = &row;
  }
  size_t view = name.find("_view_");  // game_view_boosters.cpp is a part of game_view.cpp
  // Adding 5 keeps "_view" and drops the rest, so game_view_boosters.cpp is judged by game_view.h.
  // Any other file is judged by the header of its own name, and a header by itself.
  std::string header = name.substr(0, view != std::string::npos ? view + 5 : name.rfind('.')) + ".h";
  bool knows_views = IsView(header) || name.ends_with("/offer.cpp") || StartsWithAny(name, kKnowEverybody);
  for (const Include& include : file.includes) {
    const std::string& what = include.what;
    // A file that no row fits has no arrow and gets only the checks below.
    if (arrow && StartsWithAny(what, kOurs) && !StartsWithAny(what, arrow->to)) Break(name, include, arrow->reason);
    if (auto known = files.find(what); known != files.end() && known->second.inside && Folder(what) != Folder(name)) {
      Break(name, include, "this header is for its own folder only");
    }
    if (!knows_views && IsView(what)) Break(name, include, "rules never know a view; open it by its id");
    // regex is refused everywhere, the json header only in headers, where each file that includes
    // them would pay for it too. A .cpp file may use it.
    if (what == "regex" || (what == "nlohmann/json.hpp" && IsHeader(name)))
      Break(name, include, "it slows every build");
  }
}

}  // namespace

int main(int count, char** words) {
  if (count != 2) return std::fputs("arrows FOLDER\n", stderr), 2;
  std::filesystem::path top = words[1];
  // All files are read before the first is checked, since a check looks up the headers that a file
  // includes.
  for (const char* folder : {"engine", "game", "outside", "assetkit"}) {
    for (auto& entry : std::filesystem::recursive_directory_iterator(top / folder)) {
      // Relative to the project folder, so that names compare directly with the text of an
      // include.
      std::string name = entry.path().lexically_relative(top).string();
      if (IsHeader(name) || name.ends_with(".cpp")) files[name] = Read(entry.path());
    }
  }
  for (const auto& [name, file] : files) Check(name, file);
  std::printf("%zu files, %d broken arrows\n", files.size(), broken);
  // Gives 1 for any number of broken arrows, as a count of 256 could reach the shell as 0. Finding
  // no files at all is a failure too.
  return broken || files.empty();
}
