// Inside of the draw folder: puts a whole picture together, in the order that device.h promises.
#pragma once

#include <glm/vec2.hpp>
#include <string>

namespace engine {

class Camera;
class Texture;

namespace picture {

// The screen's picture is kept until the next one, apart from the window.
void DrawScreen(glm::ivec2 size, bool fine);
void ListScreen();             // our own half of it: nothing is drawn
void Show(glm::ivec2 window);  // copies it into the window
bool Save(const std::string& path);

void Take(const Camera& camera, Texture& target);

}  // namespace picture
}  // namespace engine
