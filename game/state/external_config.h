// Files that a person puts into the working folder to try another look, sound or value without a build. Desktops only.
//
//   ExternalConfig/        NAME.json         read with GetText and its like
//   ExternalPic/           NAME.png, .jpg    in place of the texture of that name
//   ExternalAudio/         NAME.wav          in place of the sound
//   ExternalSprite/        NAME.png          in place of the sprite
//   ExternalEntitySprite/  NAME.png          in place of a toy's picture, or a new one
//
// Subfolders are searched too, and letter case does not count in extensions. What cannot be read is logged and left
// out; a name that the game does not know changes nothing.
#pragma once

#include <string>

#include "engine/app/task.h"

namespace ExternalConfigLoader {

inline bool IsLoading = false;
engine::Task LoadAll();  // once, at the start: one file a frame

// "", 0 and false when file or key are missing, or the value is of another kind.
std::string GetText(const std::string& file, const std::string& key);
int GetInt(const std::string& file, const std::string& key);
float GetFloat(const std::string& file, const std::string& key);
bool GetBool(const std::string& file, const std::string& key);

}  // namespace ExternalConfigLoader
