// What happens in the window, in the words of the input layer. The mouse is a finger.
#include <SDL.h>

#include <algorithm>
#include <string>
#include <vector>

#include "engine/app/app.h"
#include "engine/data/words.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "engine/ui/controls.h"

namespace engine::device {

// Defined in device.cpp but not declared in device.h, so the two signatures must be kept alike by
// hand.
void SizeChanged();

namespace {

constexpr int kMouse = 0;  // real fingers count from 1
bool hidden = false;       // minimised, or behind another app
// The place in this list, plus 1, is the finger's number; -1 marks a place that is free again.
std::vector<SDL_FingerID> fingers;

// A finger keeps its number until it is lifted, and the lifting still reports it. With 1 and 2
// down, lifting 1 frees the first place; the next finger becomes 1 while the other stays 2.
int FingerNumber(SDL_FingerID id, bool up) {
  auto known = std::find(fingers.begin(), fingers.end(), id);
  if (known == fingers.end()) known = std::find(fingers.begin(), fingers.end(), SDL_FingerID{-1});
  if (known == fingers.end()) known = fingers.insert(fingers.end(), id);
  *known = up ? SDL_FingerID{-1} : id;
  return static_cast<int>(known - fingers.begin()) + 1;
}

glm::vec2 FromWindow(uint32_t window_id, int x, int y) {
  // Both start at 1, so an id without a window does not divide by zero.
  int width = 1, height = 1;
  SDL_GetWindowSize(SDL_GetWindowFromID(window_id), &width, &height);
  // Takes the middle of the window's pixel as a share, since window units and screen pixels can
  // differ, and turns y upwards. In a 360 x 640 window on a 720 x 1280 screen, (0, 0) becomes (1,
  // 1279).
  glm::vec2 share((static_cast<float>(x) + 0.5f) / static_cast<float>(width),
                  1 - (static_cast<float>(y) + 0.5f) / static_cast<float>(height));
  return share * glm::vec2(ScreenSize());
}

void TakeWindow(uint8_t what) {
  if (what == SDL_WINDOWEVENT_SIZE_CHANGED) SizeChanged();
  if (what != SDL_WINDOWEVENT_MINIMIZED && what != SDL_WINDOWEVENT_RESTORED) return;
  // While this is set, TakeEvents waits for events instead of polling.
  hidden = what == SDL_WINDOWEVENT_MINIMIZED;
  app::TellPause(hidden);
}

void TakeTouch(const SDL_TouchFingerEvent& touch, input::TouchPhase phase) {
  int number = FingerNumber(touch.fingerId, phase == input::TouchPhase::kEnded);
  // SDL gives touches as shares from 0 to 1 with y downwards, so no window size is needed here.
  input::PostTouch(number, phase, glm::vec2(touch.x, 1 - touch.y) * glm::vec2(ScreenSize()));
}

void TakeKey(const SDL_KeyboardEvent& key) {
  SDL_Keycode code = key.keysym.sym == SDLK_AC_BACK ? SDLK_ESCAPE : key.keysym.sym;
  std::string name = LowerCase(SDL_GetKeyName(code));
  bool down = key.type == SDL_KEYDOWN;
  // A key that is held counts once, but goes on erasing.
  if (key.repeat && code != SDLK_BACKSPACE) return;
  // A release before each repeated press makes every repeat of backspace count as a new one.
  if (key.repeat) input::PostKey(name, false);
  input::PostKey(name, down);
}

// The keyboard of a phone comes and goes with the field that is written in, and leaves it to be seen.
void TendKeyboard() {
  // What the last call wanted. If it wanted the keyboard and SDL has none now, somebody else
  // closed it; the field is then left, or the keyboard would come straight back.
  static bool shown = false;
  InputField* field = InputField::Writing();
  bool active = SDL_IsTextInputActive() == SDL_TRUE;
  if (field && shown && !active) {  // the player put it away
    field->Blur();
    field = nullptr;
  }
  shown = field != nullptr;
  if (shown == active) return;
  if (!shown) return SDL_StopTextInput();
  glm::vec4 place = canvases::PixelBox(*field->GetRect());
  int width = 0, height = 0;
  SDL_GetWindowSize(SDL_GL_GetCurrentWindow(), &width, &height);
  glm::vec2 screen(ScreenSize()), scale = glm::vec2(width, height) / screen;
  // SDL counts from the upper left in window units, so the upper edge of the box, place.w, gives
  // y.
  glm::ivec2 corner(glm::vec2(place.x, screen.y - place.w) * scale);
  glm::ivec2 size(glm::vec2(place.z - place.x, place.w - place.y) * scale);
  SDL_Rect rect{corner.x, corner.y, size.x, size.y};
  SDL_SetTextInputRect(&rect);
  SDL_StartTextInput();
}

}  // namespace

// While hidden the loop blocks, until a restore or a quit lets it poll the queue empty. Testing
// open as well keeps a quit that comes while hidden from waiting for yet another event.
bool TakeEvents() {
  bool open = true;
  if (CanDraw()) TendKeyboard();
  SDL_Event event;
  // Without a picture too: a signal to end arrives here.
  while (hidden && open ? SDL_WaitEvent(&event) : SDL_PollEvent(&event)) {
    switch (event.type) {
      case SDL_QUIT:
        open = false;
        break;
      case SDL_WINDOWEVENT:
        TakeWindow(event.window.event);
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        // SDL also makes mouse events out of touches. They are dropped here, as the finger events
        // below already report them and a tap would count twice.
        if (event.button.which == SDL_TOUCH_MOUSEID || event.button.button != SDL_BUTTON_LEFT) break;
        input::PostTouch(kMouse,
                         event.type == SDL_MOUSEBUTTONDOWN ? input::TouchPhase::kBegan : input::TouchPhase::kEnded,
                         FromWindow(event.button.windowID, event.button.x, event.button.y));
        break;
      case SDL_MOUSEMOTION:
        // A finger does not hover, so motion counts only while the left button is held.
        if (event.motion.which == SDL_TOUCH_MOUSEID || !(event.motion.state & SDL_BUTTON_LMASK)) break;
        input::PostTouch(kMouse, input::TouchPhase::kMoved,
                         FromWindow(event.motion.windowID, event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEWHEEL:
        input::PostWheel(FromWindow(event.wheel.windowID, event.wheel.mouseX, event.wheel.mouseY),
                         event.wheel.preciseY);
        break;
      case SDL_FINGERDOWN:
        TakeTouch(event.tfinger, input::TouchPhase::kBegan);
        break;
      case SDL_FINGERMOTION:
        TakeTouch(event.tfinger, input::TouchPhase::kMoved);
        break;
      case SDL_FINGERUP:
        TakeTouch(event.tfinger, input::TouchPhase::kEnded);
        break;
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        TakeKey(event.key);
        break;
      case SDL_TEXTINPUT:
        input::PostText(event.text.text);
        break;
    }
  }
  return open;
}

}  // namespace engine::device
