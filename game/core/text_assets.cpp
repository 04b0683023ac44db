/*
 * Reads shipped texts from the data folder under the assets path, trying a platform's own variant
 * first.
 */
#include "game/core/text_assets.h"

#include "engine/data/paths.h"

namespace CommonUtil {

std::optional<std::string> LoadTextAsset(const std::string& path) {
  std::string text;
  if (!engine::paths::ReadFile(engine::paths::Assets() + "/data/" + path, &text)) return std::nullopt;
  return text;
}

std::optional<std::string> LoadPlatformResource(const std::string& folder, const std::string& name) {
  auto text = LoadTextAsset(folder + "/android/" + name);
  // Asks whether the file was read, not whether it holds text, so an empty platform file still
  // wins.
  return text ? text : LoadTextAsset(folder + "/" + name);
}

}  // namespace CommonUtil
