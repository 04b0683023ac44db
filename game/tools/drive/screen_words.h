// Words about the screen: targets, fingers, keys, views, pictures.
#pragma once

#include <glm/vec2.hpp>
#include <string>

#include "engine/scene/object.h"
#include "game/ids/views.h"

namespace drive {

void AddScreenWords();

UIViewId ViewNamed(const std::string& word);         // "dz_Pause"
engine::Object& Element(const std::string& target);  // "dz_Pause/main_rect/close_btn", "page3/top_rect", "root/Loading"
void Tap(glm::vec2 pixel, double seconds = 0);       // two frames: the finger comes, and goes
void PressKey(const std::string& name);

}  // namespace drive
