// The tables and texts that the game ships, by their path without extension: "Levels_1/z4k9_12".
#pragma once

#include <optional>
#include <string>

namespace CommonUtil {

std::optional<std::string> LoadTextAsset(const std::string& path);  // none when there is no such file

// What is made for one platform wins: "FOLDER/android/NAME" before "FOLDER/NAME".
std::optional<std::string> LoadPlatformResource(const std::string& folder, const std::string& name);

}  // namespace CommonUtil
