// The screen: a window, or none at all, and what draws a frame on it.
//
// The order of a frame: back canvas, solid things, particles of the board, middle canvas, root canvas.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <string>

namespace engine::device {

struct Options {
  glm::ivec2 size{720, 1280};  // of the window, or of the picture without one
  bool window = true;
};
// False when nothing can be drawn at all; the game then goes on without pictures. Says what is missing.
bool Open(const Options& options);
void Close();
bool CanDraw();

glm::ivec2 ScreenSize();  // in pixels
void Resize(glm::ivec2 size);

void DrawFrame();  // draws and shows what the scene holds now
// The frame just drawn, as a .png; false when it cannot be written.
bool SavePicture(const std::string& path);

}  // namespace engine::device
