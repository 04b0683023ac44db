/*
 * Builds the layouts: it collects what they may refer to, gives the compiler lookups into it,
 * reads the files of effects and ui, and only then compiles their templates. Each template gets an
 * XML file, and each ui file a header with bindings. Layouts that no template wrote this time are
 * removed.
 */
#include "assetkit/layouts/layouts.h"

#include <algorithm>
#include <filesystem>
#include <set>

#include "assetkit/files.h"
#include "assetkit/layouts/binding.h"
#include "assetkit/sprites/sprites.h"
#include "assetkit/texts/texts.h"

namespace layouts {
namespace {

namespace fs = std::filesystem;

// Sorted, as the order in which a folder lists its files is not fixed, and which of two equal
// names is reported depends on it.
std::vector<fs::path> FilesIn(const fs::path& folder, const char* kind) {
  std::vector<fs::path> files;
  for (auto& entry : fs::recursive_directory_iterator(folder))
    if (entry.path().extension() == kind) files.push_back(entry.path());
  std::sort(files.begin(), files.end());
  return files;
}

}  // namespace

void BuildLayouts(const std::string& assets, const std::string& build) {
  auto sizes = sprites::ListSprites(assets + "/sprites");
  for (auto& toy : fs::recursive_directory_iterator(assets + "/toys"))  // Food/apple is shown as Food_apple
    sizes[toy.path().parent_path().filename().string() + "_" + toy.path().stem().string()] = {128, 128};
  auto english = texts::ReadEnglish(assets + "/texts");
  // The lookups capture by reference, and find_text hands out pointers into english, so these
  // locals must outlive the compiler.
  Compiler compiler({
      [&](const std::string& name, glm::vec2* size) {
        auto found = sizes.find(name);
        // Element passes no size when it only asks whether the sprite exists.
        if (found != sizes.end() && size) *size = found->second;
        return found != sizes.end();
      },
      [&](const std::string& key) {
        auto found = english.find(key);
        return found == english.end() ? nullptr : &found->second;
      },
      [&](const std::string& name) { return fs::exists(assets + "/figures/" + name + ".txt"); },
  });
  std::vector<fs::path> files = FilesIn(assets + "/effects", ".xml");
  size_t effects = files.size();  // no code looks into them, so they need no bindings
  for (fs::path& file : FilesIn(assets + "/ui", ".xml")) files.push_back(std::move(file));
  // A file may use parts and styles of a later one, so reading is done before the first Compile.
  for (const fs::path& file : files) compiler.Read(file.string(), ReadText(file.string()));

  fs::path layouts = fs::path(build) / "assets/layouts", bindings = fs::path(build) / "generated/ui";
  fs::create_directories(layouts);
  fs::create_directories(bindings);
  std::set<std::string> written;
  for (size_t i = 0; i < files.size(); i++) {
    // Named from assets/ on, so the header does not depend on where the project lies.
    std::string file = files[i].string(), source = "assets/" + files[i].lexically_relative(assets).string();
    std::vector<Template> templates;
    for (const std::string& name : compiler.TemplatesOf(file)) templates.push_back(compiler.Compile(name));
    if (i >= effects) {
      WriteChanged((bindings / (files[i].stem().string() + "_binding.h")).string(), WriteBindings(source, templates));
    }
    for (const Template& one : templates) {
      written.insert(one.name);
      WriteChanged((layouts / (one.name + ".xml")).string(), one.xml);
    }
  }
  for (auto& entry : fs::directory_iterator(layouts))
    if (!written.contains(entry.path().stem().string())) fs::remove(entry.path());
}

}  // namespace layouts
