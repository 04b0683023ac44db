/*
 * Lets files in folders under the home directory stand in for the game's own pictures, sounds and
 * sprites, and supplies loose config values. LoadAll walks the folders in a fixed order and gives
 * each file to its folder's take function, which either hands the result to the resource manager
 * or stores it in configs. The Get functions read only that map, so until the configs are loaded
 * they give empty text, 0 or false.
 */
#include "game/state/external_config.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <vector>

#include "engine/audio/clip.h"
#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/words.h"
#include "engine/draw/texture.h"
#include "game/core/log.h"
#include "game/core/res_mgr.h"

#define STB_IMAGE_IMPLEMENTATION
#define STB_IMAGE_STATIC
#define STBI_ONLY_JPEG
#define STBI_NO_STDIO
#pragma clang diagnostic push
#pragma clang diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#pragma clang diagnostic pop

namespace fs = std::filesystem;

namespace ExternalConfigLoader {
namespace {

using Values = std::map<std::string, std::string>;
// By file name without folder or extension, then by key.
std::map<std::string, Values> configs;

// --- What becomes of a file ------------------------------------------------------------------------------------------

bool TakeConfig(const std::string& name, const std::string& path) {
  std::string text;
  // The first file of a name wins. A later one from another subfolder is not read but counts as
  // taken, so nobody complains about it.
  if (configs.contains(name) || !engine::paths::ReadFile(path, &text)) return configs.contains(name);
  try {
    Values values;
    const auto json = nlohmann::json::parse(text);
    // Throws when the top level is not an object, which the handler below turns into a refusal.
    for (const auto& [key, value] : json.get_ref<const nlohmann::json::object_t&>()) {
      // Other values are kept as their JSON text, 5 as "5" and true as "true", so that GetInt and
      // GetBool can read both forms.
      values[key] = value.is_string() ? value.get<std::string>() : value.dump();
    }
    // Stored only after all values are converted, so a broken file leaves no entry behind.
    configs[name] = std::move(values);
    return true;
  } catch (const nlohmann::json::exception& error) {
    GameLog::LogErrorFormat("加载外部配置错误, 文件名:{0} msg:{1}", name, error.what());
    return false;
  }
}

std::shared_ptr<engine::Texture> ReadPicture(const std::string& path) {
  if (path.ends_with("png") || path.ends_with("PNG")) return engine::Texture::FromFile(path);
  std::string bytes;
  int width = 0, height = 0, channels = 0;
  if (!engine::paths::ReadFile(path, &bytes)) return nullptr;
  // The final 4 asks for RGBA whatever the file holds, which the size of the copy below depends
  // on; channels only receives the file's own count.
  auto* pixels = stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(bytes.data()), static_cast<int>(bytes.size()),
                                       &width, &height, &channels, 4);
  if (!pixels) return nullptr;
  // Copied because the decoder's buffer has to go back through stbi_image_free. The factors are
  // widened first so that the product is not computed in int.
  std::vector<uint8_t> rgba(pixels, pixels + 4 * static_cast<size_t>(width) * static_cast<size_t>(height));
  stbi_image_free(pixels);
  return engine::Texture::FromPixels({width, height}, std::move(rgba));
}

bool TakePicture(const std::string& name, const std::string& path) {
  auto texture = ReadPicture(path);
  // A picture whose name the game does not know replaces nothing but still counts as taken; sounds
  // and sprites are treated alike.
  if (texture && Orvane_TextureNameFromName(name)) Orvane_ResMgr::GetInstance().ReplaceTexture(name, texture);
  return texture != nullptr;
}

bool TakeSound(const std::string& name, const std::string& path) {
  if (!engine::AudioClip::Find(path)) return false;
  if (Orvane_AudioNameFromName(name)) Orvane_ResMgr::GetInstance().ReplaceAudio(name, path);
  return true;
}

std::unique_ptr<engine::Sprite> ReadSprite(const std::string& name, const std::string& path) {
  auto texture = ReadPicture(path);
  if (!texture) return nullptr;
  auto sprite = std::make_unique<engine::Sprite>();
  sprite->name = name;
  sprite->texture = texture;
  sprite->size = texture->Size();
  return sprite;
}

bool TakeSprite(const std::string& name, const std::string& path) {
  auto sprite = ReadSprite(name, path);
  if (!sprite) return false;
  if (Orvane_SpriteNameFromName(name)) Orvane_ResMgr::GetInstance().ReplaceSprite(name, std::move(sprite));
  return true;
}

bool TakeEntitySprite(const std::string& name, const std::string& path) {
  auto sprite = ReadSprite(name, path);
  if (!sprite) return false;
  // Names are not checked here, unlike for the other pictures.
  Orvane_ResMgr::GetInstance().ReplaceEntitySprite(name, std::move(sprite));
  return true;
}

struct Folder {
  const char* name;
  // In lower case and with the dot, as FindFiles compares them with the lowered extension.
  std::vector<std::string> extensions;
  bool (*take)(const std::string& name, const std::string& path);
};

std::vector<fs::path> FindFiles(const Folder& folder) {
  fs::path root = fs::path(engine::paths::Home()) / folder.name;
  std::error_code error;
  // Creates the folder if need be, so that there is a place to put files. A failure here is not
  // reported; the walk then finds nothing.
  fs::create_directories(root, error);
  std::vector<fs::path> files;
  // Uses the forms that report through error instead of throwing; an error ends the walk and keeps
  // the files found so far.
  for (fs::recursive_directory_iterator it(root, fs::directory_options::skip_permission_denied, error), end;
       !error && it != end; it.increment(error)) {
    std::string extension = engine::LowerCase(it->path().extension().string());
    if (std::ranges::find(folder.extensions, extension) != folder.extensions.end()) files.push_back(it->path());
  }
  std::ranges::sort(files);  // the same order on every machine
  return files;
}

}  // namespace

engine::Task LoadAll() {
  // Lives in the coroutine's frame, so IsLoading is cleared when the work ends and also when the
  // task is destroyed halfway.
  struct Loading {
    Loading() { IsLoading = true; }
    ~Loading() { IsLoading = false; }
  } loading;
  const std::vector<Folder> folders = {{"ExternalConfig", {".json"}, TakeConfig},
                                       {"ExternalPic", {".png", ".jpg"}, TakePicture},
                                       {"ExternalAudio", {".wav"}, TakeSound},
                                       {"ExternalSprite", {".png"}, TakeSprite},
                                       {"ExternalEntitySprite", {".png"}, TakeEntitySprite}};
  for (const Folder& folder : folders) {
    for (const fs::path& file : FindFiles(folder)) {
      if (!folder.take(file.stem().string(), file.string())) engine::Complain(file.string() + " is left out");
      // One file a frame, so a full folder does not stall the game. Other code runs in between and
      // may see only part of the files in place.
      co_await engine::NextFrame{};
    }
  }
}

// --- Values ----------------------------------------------------------------------------------------------------------

std::string GetText(const std::string& file, const std::string& key) {
  // An unknown file, an unknown key and an empty value all look the same to the caller.
  auto config = configs.find(file);
  if (config == configs.end()) return {};
  auto value = config->second.find(key);
  return value == config->second.end() ? std::string() : value->second;
}

int GetInt(const std::string& file, const std::string& key) {
  return engine::ReadNumber<int>(GetText(file, key)).value_or(0);
}

float GetFloat(const std::string& file, const std::string& key) {
  return engine::ReadNumber<float>(GetText(file, key)).value_or(0);
}

bool GetBool(const std::string& file, const std::string& key) {
  // "True" and a JSON true both count; anything else, "1" included, is false.
  return engine::LowerCase(GetText(file, key)) == "true";
}

}  // namespace ExternalConfigLoader
