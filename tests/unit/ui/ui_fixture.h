// A root canvas of 720×1280 pixels without a window, and fingers to touch it.
#pragma once

#include <gtest/gtest.h>

#include "engine/data/clock.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/graphic.h"
#include "engine/ui/pointer.h"

namespace engine {

// gtest builds a new fixture for each test, but the screen size, clock and scene are global, so
// the constructor sets them up and the destructor clears the tree.
struct UiTest : testing::Test {
  UiTest() {
    device::Resize({720, 1280});
    root.Add<Canvas>().SetStage(Canvas::Stage::kRoot);
    root.Add<Raycaster>();
    Look();
  }
  ~UiTest() override {
    // Freed at once, so object counts in the next test don't include this tree.
    root.Destroy();
    scene::FreeDestroyed();
  }

  // Order matters: time moves first, posted touches are taken up before components update, and the
  // canvas pass then sees what they changed.
  void Frame(double seconds = 1 / 60.0) {
    TheClock().Advance(seconds);
    input::BeginFrame();
    scene::UpdateComponents();
    canvases::RunPass();
    scene::FreeDestroyed();
  }

  // Places count from the middle of the screen.
  Image& Box(const char* name, Object* parent, glm::vec2 at, glm::vec2 size) {
    Object& object = Object::Create(name, parent ? parent : &root);
    object.Add<Rect>().SetSizeDelta(size);
    object.GetRect()->SetAnchoredPosition(at);
    return object.Add<Image>();
  }
  // On the 720×1280 screen (0, 0) becomes (360, 640).
  static glm::vec2 Pixel(glm::vec2 from_middle) { return from_middle + glm::vec2(device::ScreenSize()) * 0.5f; }

  // Long enough for the next tap to be no second one.
  static void Look() {
    // Moves the clock by 0.6 s without running a frame.
    for (int i = 0; i < 6; ++i) TheClock().Advance(0.1);
  }
  void Touch(input::TouchPhase phase, glm::vec2 from_middle, int finger = 0) {
    input::PostTouch(finger, phase, Pixel(from_middle));
    Frame();
  }
  void Tap(glm::vec2 from_middle) {
    Look();
    TapAgain(from_middle);
  }
  // Without the pause, so after Tap it can count as a second tap.
  void TapAgain(glm::vec2 from_middle) {
    Touch(input::TouchPhase::kBegan, from_middle);
    Touch(input::TouchPhase::kEnded, from_middle);
  }
  void Drag(glm::vec2 from, glm::vec2 to, int steps = 10) {
    Touch(input::TouchPhase::kBegan, from);
    // Starts at 1 so that the last move lands exactly on the target before release.
    for (int i = 1; i <= steps; ++i) {
      Touch(input::TouchPhase::kMoved, glm::mix(from, to, static_cast<float>(i) / static_cast<float>(steps)));
    }
    Touch(input::TouchPhase::kEnded, to);
  }

  // Initialized before the constructor body, which already adds components to it.
  Object& root = Object::Create("root");
};

}  // namespace engine
