// The screen: a window, or none at all, and what draws a frame on it.
//
// The order of a frame: back canvas, solid things, particles of the board, middle canvas, root canvas.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <string>
#include <vector>

namespace engine {

struct DrawList;

// A flat thing that is drawn in its turn: a canvas, particles, a trail. It fills the list in screen pixels, every
// frame.
class FlatThing {
 public:
  virtual void DrawFlat(DrawList& list) = 0;

 protected:
  ~FlatThing() = default;
};

}  // namespace engine

namespace engine::device {

struct Options {
  glm::ivec2 size{720, 1280};  // of the window, or of the picture without one
  bool window = true;
  std::string title = "Quorynth";
  std::string icon;  // a sprite
};
// False when nothing can be drawn at all; the game then goes on without pictures. Says what is missing.
bool Open(const Options& options);
void Close();
bool CanDraw();
bool HasWindow();  // somebody sees it

// Smooth edges and fine shapes. On at first, but for a window that the processor draws into.
void SetFine(bool fine);

// Hands what happened in the window to the input layer. False once the player closed it. While nobody can see the
// window it waits, and the game with it.
bool TakeEvents();

glm::ivec2 ScreenSize();  // in pixels
void Resize(glm::ivec2 size);

void DrawFrame();  // draws and shows what the scene holds now
// For who measures: only lists what a picture would show; returns when the card has drawn it all.
void ListFrame();
void Finish();
// The frame just drawn, as a .png; false when it cannot be written.
bool SavePicture(const std::string& path);

// Whose turn it is: by stage, sorting layer and sorting order; where these are equal canvases come first, then as
// offered.
enum class Stage { kBack, kBoard, kMiddle, kRoot };
struct Turn {
  Stage stage;
  int sorting_layer, sorting_order;
  int object_layer;  // a camera that draws into a texture leaves out what its mask lacks
  FlatThing* thing;  // must live until the frame is drawn
  bool effect = false;
};
// The call appends the turns of everything it stands for. It runs whenever a picture is drawn, after the canvas pass.
void OnFlat(std::function<void(std::vector<Turn>&)> offer);

}  // namespace engine::device
