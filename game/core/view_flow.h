// How views follow each other and how things move between them: waits, the pop-in of pop-ups, curves, the click of a
// button.
#pragma once

#include <memory>
#include <vector>

#include "engine/app/task.h"
#include "engine/motion/tween.h"
#include "engine/ui/controls.h"
#include "game/core/z_event_listener.h"
#include "game/ids/views.h"

namespace CommonUtil {

inline engine::Seconds GetWait(int milliseconds) { return {milliseconds / 1000.0}; }
engine::Task WaitViewClosed(UIViewId id);  // neither open nor animating
engine::Task WaitViewsClosed(UIViewId id, std::vector<UIViewId> others = {});

// The motion of pop-ups: what PlayOpenAnim returns.
engine::Tween PlayPopIn(engine::Rect* rect);
engine::Task OpenAnimation(engine::Ref<engine::Rect> rect);

glm::vec2 QuadBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2);
glm::vec2 CubicBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, glm::vec2 p3);

void PlayClickSound();                               // and vibration; OnTap does it
glm::vec2 GetScreenPoint(const engine::Rect& rect);  // pixels
bool IsInUpperHalf(const engine::Rect& rect);
bool IsNetworkReachable();

}  // namespace CommonUtil

// How a button answers: with the click, and then with what it does.
void OnTap(engine::Object* button, std::function<void()> act);
void CloseOnTap(engine::Object* button, UIViewId view);
