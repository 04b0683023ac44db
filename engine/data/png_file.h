// Pictures in .png files, for players and programs. In memory colours are multiplied by alpha, in files they are not.
#pragma once

#include <optional>
#include <string>

#include "engine/data/atlas_file.h"

namespace engine {

std::optional<Picture> ReadPng(const std::string& path);  // none when it is no sound picture
// Fast rather than small; without an alpha channel when the picture is opaque. False when it cannot be written.
bool WritePng(const std::string& path, const Picture& picture);

}  // namespace engine
