#include "engine/draw/device.h"

#include <SDL.h>

#include <algorithm>
#include <cstdlib>
#include <string>
#include <utility>

#include "engine/data/atlas_file.h"
#include "engine/data/complain.h"
#include "engine/draw/gl.h"
#include "engine/draw/picture.h"
#include "engine/draw/texture.h"

namespace engine::device {
namespace {

SDL_Window* window = nullptr;
SDL_GLContext context = nullptr;
std::string icon;      // of the window, until it has one
bool visible = false;  // a real window, or pictures only
bool fine = false;
constexpr glm::ivec2 kSmallest{270, 480};  // window in which texts can still be read
glm::ivec2 size{720, 1280};
int contexts = 0;

// Starts the video driver: offscreen, or the one that SDL and its environment variable choose for a window. It stays
// until another kind is needed, as graphics drivers free their last things only when the process ends.
bool Start(bool for_window) {
  if (const char* running = SDL_GetCurrentVideoDriver()) {
    if ((std::string(running) != "offscreen") == for_window) return true;
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  setenv("XDG_RUNTIME_DIR", "/tmp", 0);  // or graphics drivers complain where nobody is logged in
  SDL_SetHint(SDL_HINT_VIDEODRIVER, for_window ? "" : "offscreen");
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
  SDL_GL_LoadLibrary(nullptr);  // or the last window would take it along
  return (std::string(SDL_GetCurrentVideoDriver()) != "offscreen") == for_window;  // SDL's last choice for a window
}

// A window that is larger than the desktop shrinks and keeps its shape; a tenth stays for frames and bars.
glm::ivec2 OnDesktop(glm::ivec2 wanted) {
  SDL_Rect desktop;
  if (SDL_GetDisplayUsableBounds(0, &desktop) != 0) return wanted;
  glm::vec2 room = glm::vec2(desktop.w, desktop.h) * 0.9f / glm::vec2(wanted);
  return glm::vec2(wanted) * std::min({1.0f, room.x, room.y});
}

// After the first picture: nobody waits for it.
void SetIcon() {
  auto picture = Sprite::Pixels(std::exchange(icon, ""));
  if (!picture) return;
  for (size_t i = 0; i < picture->rgba.size(); i += 4) {  // SDL wants colours that are not multiplied by alpha
    uint8_t* pixel = &picture->rgba[i];
    for (int c = 0; c < 3 && pixel[3] > 0; ++c)
      pixel[c] = static_cast<uint8_t>(std::min(255, pixel[c] * 255 / pixel[3]));
  }
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormatFrom(picture->rgba.data(), picture->width, picture->height, 32,
                                                            4 * picture->width, SDL_PIXELFORMAT_RGBA32);
  SDL_SetWindowIcon(window, surface);
  SDL_FreeSurface(surface);
}

bool MakeContext(const std::string& title) {
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
  SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
  SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // pictures are drawn apart and copied into the window
  if (visible) size = OnDesktop(size);
  uint32_t flags = SDL_WINDOW_OPENGL | (visible ? SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI : 0);
  window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, size.x, size.y, flags);
  if (window && visible) SDL_SetWindowMinimumSize(window, kSmallest.x, kSmallest.y);
  context = window ? SDL_GL_CreateContext(window) : nullptr;
  return context != nullptr;
}

}  // namespace

void SizeChanged();

bool Open(const Options& options) {
  Close();
  size = options.size;
  icon = options.icon;
  visible = options.window && Start(true);
  if (options.window && !visible) {
    Complain("there is no display, so the game runs without a window");
  }
  if (!visible && !Start(false)) {
    Complain(std::string("nothing can be drawn: ") + SDL_GetError());
    return false;
  }
  if (!MakeContext(options.title)) {
    Complain(std::string("nothing can be drawn, OpenGL ES 3.0 is missing: ") + SDL_GetError());
    Close();
    return false;
  }
  gl::SetContext(++contexts);
  std::string card = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
  bool processor = card.find("llvmpipe") != std::string::npos || card.find("softpipe") != std::string::npos;
  fine = !visible || !processor;
  SDL_GL_SetSwapInterval(visible ? 1 : 0);
  SizeChanged();
  return true;
}

void Close() {
  gl::SetContext(0);
  if (context) SDL_GL_DeleteContext(context);
  if (window) SDL_DestroyWindow(window);
  context = nullptr;
  window = nullptr;
}

bool HasWindow() { return visible; }
bool CanDraw() { return context != nullptr; }
void SetFine(bool on) { fine = on; }
glm::ivec2 ScreenSize() { return size; }

void SizeChanged() {
  if (visible) SDL_GL_GetDrawableSize(window, &size.x, &size.y);
}

void Resize(glm::ivec2 wanted) {
  size = wanted;
  if (!visible) return;
  SDL_SetWindowSize(window, size.x, size.y);
  SizeChanged();
}

void DrawFrame() {
  if (!CanDraw()) return;
  picture::DrawScreen(size, fine);
  if (!visible) return;
  picture::Show(size);
  SDL_GL_SwapWindow(window);
  if (!icon.empty()) SetIcon();
}

void ListFrame() { picture::ListScreen(); }

void Finish() {
  if (CanDraw()) glFinish();
}

bool SavePicture(const std::string& path) { return picture::Save(path); }

}  // namespace engine::device
