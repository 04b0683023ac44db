#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/app/app.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls.h"

namespace engine {
namespace {

void Push(SDL_Event event) { SDL_PushEvent(&event); }

// What the window tells arrives as fingers, keys and letters, in pixels from the lower left corner.
TEST(EventsTest, TheWindowSpeaksToTheInputLayer) {
  ASSERT_TRUE(device::Open({.size = {200, 400}, .window = false}));
  SDL_Event press{.type = SDL_MOUSEBUTTONDOWN};
  press.button.windowID = 1;
  press.button.button = SDL_BUTTON_LEFT;
  press.button.x = 50;
  press.button.y = 100;
  SDL_Event finger{.type = SDL_FINGERDOWN};
  finger.tfinger.fingerId = 77;
  finger.tfinger.x = 0.5f;
  finger.tfinger.y = 0.25f;
  SDL_Event back{.type = SDL_KEYDOWN};
  back.key.keysym.sym = SDLK_AC_BACK;
  for (const SDL_Event& event : {press, finger, back}) Push(event);
  EXPECT_TRUE(device::TakeEvents());
  input::BeginFrame();
  const auto& touches = input::Touches();
  ASSERT_EQ(touches.size(), 2u);
  EXPECT_LT(glm::distance(touches[0].position, glm::vec2(50.5f, 299.5f)), 0.01f);
  EXPECT_LT(glm::distance(touches[1].position, glm::vec2(100, 300)), 0.01f);
  EXPECT_NE(touches[0].finger, touches[1].finger);
  EXPECT_TRUE(input::KeyWentDown("escape"));  // a phone's back key is the escape key

  press.type = SDL_MOUSEBUTTONUP;
  finger.type = SDL_FINGERUP;
  for (const SDL_Event& event : {press, finger, SDL_Event{.type = SDL_QUIT}}) Push(event);
  EXPECT_FALSE(device::TakeEvents());
  input::BeginFrame();
  for (const auto& touch : touches) EXPECT_EQ(touch.phase, input::TouchPhase::kEnded);
  input::BeginFrame();
  EXPECT_TRUE(touches.empty());
  device::Close();
}

TEST(EventsTest, TheKeyboardComesWithAFieldAndMayBePutAway) {
  ASSERT_TRUE(device::Open({.size = {200, 400}, .window = false}));
  Object& object = Object::Create("field");
  object.Add<Rect>();
  auto& field = object.Add<InputField>();
  device::TakeEvents();
  EXPECT_FALSE(SDL_IsTextInputActive());
  field.Focus();
  device::TakeEvents();
  EXPECT_TRUE(SDL_IsTextInputActive());
  SDL_StopTextInput();  // as a phone's back key does
  device::TakeEvents();
  EXPECT_FALSE(field.Focused());
  EXPECT_FALSE(SDL_IsTextInputActive());
  object.Destroy();
  scene::FreeDestroyed();
  device::Close();
}

TEST(EventsTest, AHiddenWindowHoldsTheGame) {
  ASSERT_TRUE(device::Open({.size = {200, 400}, .window = false}));
  std::vector<bool> told;
  app::OnPause([&](bool paused) { told.push_back(paused); });
  SDL_Event change{.type = SDL_WINDOWEVENT};
  for (auto what : {SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_MINIMIZED, SDL_WINDOWEVENT_RESTORED}) {
    change.window.event = static_cast<uint8_t>(what);
    Push(change);
  }
  EXPECT_TRUE(device::TakeEvents());
  EXPECT_EQ(told, (std::vector{false, true, false}));
  device::Close();
}

}  // namespace
}  // namespace engine
