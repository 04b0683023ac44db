/*
 * Draws folders of SVG drawings into atlas pages and single pictures, and leaves alone what has
 * not changed. For sprites, the folders become groups, further names are added to them, and each
 * group whose mark in the output still fits is skipped. The drawings of the others are drawn on
 * all cores into places prepared beforehand; then each group's pages are written and its mark is
 * set. Textures follow the same scheme with one mark for each drawing, while the toy atlas keeps
 * no mark and is built at every call.
 */
#include "assetkit/sprites/sprites.h"

#include <algorithm>
#include <filesystem>
#include <functional>
#include <set>
#include <sstream>
#include <stdexcept>

#include "assetkit/parallel.h"
#include "assetkit/sprites/atlas.h"
#include "assetkit/sprites/compose.h"
#include "assetkit/sprites/digest.h"
#include "engine/data/paths.h"
#include "engine/data/png_file.h"
#include "engine/data/words.h"

namespace sprites {
namespace {

namespace fs = std::filesystem;

struct Group {
  std::string name;
  std::vector<Drawing> drawings;
  // From a further name to the name of the drawing in this group that it stands for.
  std::map<std::string, std::string> also;

  // Everything that the pages depend on.
  std::string Ingredients() const {
    // ReadGroups has already passed the drawings through Compose, so it is their state after that
    // step which counts. The path of a drawing is left out: it does not alter the pages.
    std::string all;
    for (const Drawing& drawing : drawings) all += drawing.name + '\n' + drawing.svg;
    for (const auto& [name, old] : also) all += name + '\t' + old + '\n';
    return all;
  }
};

// Remembers, in NAME.made beside the finished files, what they were made of.
class Made {
 public:
  // CODE_DIGEST stands in front of the hash, so a new value of it makes every mark stale even if
  // no drawing changed.
  Made(const std::string& folder, const std::string& name, const std::string& ingredients)
      : file_(folder + "/" + name + ".made"),
        digest_(CODE_DIGEST " " + std::to_string(std::hash<std::string>()(ingredients))) {}
  // Looks at the mark alone, not at the finished files: to force a rebuild, delete the .made file.
  // A mark that cannot be read counts as a change.
  bool Holds() const {
    std::string old;
    return engine::paths::ReadFile(file_, &old) && old == digest_;
  }
  // Call this after the results are written. Set earlier, the mark would let a run that broke off
  // pass for a finished one.
  void Set() const { engine::paths::WriteFile(file_, digest_); }

 private:
  std::string file_, digest_;
};

// What is gone from the sources must not haunt the game.
void RemoveOthers(const std::string& folder, const std::set<std::string>& names, const std::string& extension) {
  // Goes by the marks, so a file without a .made of the same name is never touched here.
  for (auto& entry : fs::directory_iterator(folder)) {
    std::string name = entry.path().stem().string();
    if (entry.path().extension() != ".made" || names.contains(name)) continue;
    fs::remove(folder + "/" + name + extension);
    fs::remove(entry.path());
  }
}

std::vector<Group> ReadGroups(const std::string& source) {
  std::vector<fs::path> folders{source};
  for (auto& entry : fs::recursive_directory_iterator(source))
    if (entry.is_directory()) folders.push_back(entry.path());
  // Directory iteration has no fixed order; sorting keeps the order of the groups the same from
  // run to run.
  std::sort(folders.begin(), folders.end());
  std::vector<Group> groups;
  for (const fs::path& folder : folders) {
    std::string name = fs::relative(folder, source).string();
    // The name becomes part of file names in one flat output folder: "shop/icons" turns into
    // "shop_icons".
    std::replace(name.begin(), name.end(), '/', '_');
    Group group{name, ReadDrawings(folder.string()), {}};
    // A folder without drawings of its own makes no group. If it had one before, its name is now
    // missing from the set that RemoveOthers gets, and the old files go.
    if (!group.drawings.empty()) groups.push_back(std::move(group));
  }
  std::vector<Drawing*> all;
  for (Group& group : groups)
    for (Drawing& drawing : group.drawings) all.push_back(&drawing);
  Compose(all);
  return groups;
}

// Sprites are asked for by name alone, so a name must be one over all folders.
void GiveFurtherNames(const std::string& table, std::vector<Group>& groups) {
  // These pointers lead into `groups`, which must not grow or be reordered while they are in use.
  std::map<std::string, Group*> owners;
  std::map<std::string, std::string> files;
  for (Group& group : groups) {
    for (const Drawing& drawing : group.drawings) {
      owners[drawing.name] = &group;
      auto [first, is_new] = files.emplace(drawing.name, drawing.file);
      if (!is_new) throw std::runtime_error(drawing.file + ": " + first->second + " has the same name");
    }
  }
  std::string text;
  // The result is not checked: a table that cannot be read is no error here.
  engine::paths::ReadFile(table, &text);
  std::istringstream lines(text);
  std::string line;
  for (int number = 1; std::getline(lines, line); number++) {
    std::string name, old;
    std::istringstream(line) >> name >> old;
    if (name.empty() || name[0] == '#') continue;
    auto fail = [&](const std::string& reason) {
      throw std::runtime_error(table + ":" + std::to_string(number) + ": " + reason);
    };
    // `owners` holds drawings and no further names, so a further name cannot refer to another one.
    // `old` must match the drawing's name exactly, since only the new name is put in lower case.
    if (!owners.contains(old)) fail("there is no drawing \"" + old + "\"");
    name = engine::LowerCase(name);
    // `files` already holds the drawings too, so this refuses a further name that equals a drawing
    // as well as one given twice.
    if (!files.emplace(name, table).second) fail(name + " is there twice");
    owners[old]->also[name] = old;
  }
}

}  // namespace

void BuildSprites(const std::string& source, const std::string& output) {
  fs::create_directories(output);
  std::vector<Group> groups = ReadGroups(source);
  GiveFurtherNames(source + "/names.txt", groups);

  struct Job {
    const Group* group;
    size_t number;
  };
  std::vector<Job> jobs;
  std::map<std::string, std::vector<Piece>> changed;
  std::set<std::string> names;
  for (const Group& group : groups) {
    names.insert(group.name);
    if (Made(output, group.name, group.Ingredients()).Holds()) continue;
    // Made full size before the parallel part: each job then assigns its own element, and neither
    // the map nor its vectors change shape under the threads.
    changed[group.name].resize(group.drawings.size());
    for (size_t i = 0; i < group.drawings.size(); i++) jobs.push_back({&group, i});
  }
  OnAllCores(jobs.size(), [&](size_t i) {
    const auto& [group, number] = jobs[i];
    const Drawing& drawing = group->drawings[number];
    changed.at(group->name)[number] = {drawing.name, Draw(drawing, kDensity)};
  });
  // Writing waits until all drawing is done, because a group's pages need all of its pieces.
  for (const Group& group : groups) {
    if (!changed.contains(group.name)) continue;
    WriteAtlas(output, group.name, changed[group.name], group.also);
    Made(output, group.name, group.Ingredients()).Set();
  }
  RemoveOthers(output, names, ".index");
}

std::map<std::string, glm::vec2> ListSprites(const std::string& source) {
  std::map<std::string, glm::vec2> all;
  std::vector<Group> groups = ReadGroups(source);
  GiveFurtherNames(source + "/names.txt", groups);
  for (const Group& group : groups) {
    for (const Drawing& drawing : group.drawings) all[drawing.name] = ReadSize(drawing);
    // The group's drawings were entered just above, so at() finds `old`: GiveFurtherNames puts a
    // further name into the group that owns its drawing.
    for (const auto& [name, old] : group.also) all[name] = all.at(old);
  }
  return all;
}

void BuildTextures(const std::string& source, const std::string& output) {
  fs::create_directories(output);
  std::vector<Drawing> drawings = ReadDrawings(source);
  std::set<std::string> names;
  for (const Drawing& drawing : drawings) names.insert(drawing.name);
  OnAllCores(drawings.size(), [&](size_t i) {
    // The name needs no place in the ingredients, as it is already in the name of the mark's file.
    Made made(output, drawings[i].name, drawings[i].svg);
    if (made.Holds()) return;
    std::string error, path = output + "/" + drawings[i].name + ".picture";
    if (!engine::WritePicture(path, Draw(drawings[i], kDensity).picture, &error)) throw std::runtime_error(error);
    made.Set();
  });
  RemoveOthers(output, names, ".picture");
}

void BuildToyAtlas(const std::string& source, const std::string& output) {
  fs::create_directories(output);
  std::vector<fs::path> files;
  for (auto& entry : fs::directory_iterator(source))
    if (entry.path().extension() == ".png") files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  std::vector<Piece> pieces(files.size());
  OnAllCores(files.size(), [&](size_t i) {
    auto picture = engine::ReadPng(files[i].string());
    if (!picture) throw std::runtime_error(files[i].string() + ": is no picture");
    // Each toy measures 128 x 128 units whatever its pixels are, and has no nine-slice border.
    pieces[i] = {files[i].stem().string(), {std::move(*picture), {128, 128}, {}}};
  });
  WriteAtlas(output, "toys", pieces, {}, 512);
}

void ShowPicture(const std::string& picture, const std::string& png) {
  std::string error;
  auto pixels = engine::ReadPicture(picture, &error);
  if (!pixels) throw std::runtime_error(error);
  if (!engine::WritePng(png, *pixels)) throw std::runtime_error(png + ": cannot be written");
}

}  // namespace sprites
