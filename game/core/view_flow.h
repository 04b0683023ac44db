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

// Along a curve: from, to, and how far its middle bends to the right of the way.
struct BezierMoveData {
  explicit BezierMoveData(engine::Object* moved) : Target(moved) {}
  engine::Object* Target;
  glm::vec2 From{0}, To{0};
  float Bend = 1;
  float Speed = 0;  // units a second; 0: Duration counts
  float Duration = 0;
  engine::Ease Ease = engine::Ease::kLinear;
  bool FaceDirection = false;
  bool UseAnchoredPosition = false;
};

namespace CommonUtil {

inline engine::Seconds GetWait(int milliseconds) { return {milliseconds / 1000.0}; }
engine::Task WaitViewClosed(UIViewId id);  // neither open nor animating
engine::Task WaitViewsClosed(UIViewId id, std::vector<UIViewId> others = {});

// The motion of pop-ups: what PlayOpenAnim and PlayCloseAnim return.
engine::Tween PlayPopIn(engine::Rect* rect);
engine::Task OpenAnimation(engine::Ref<engine::Rect> rect);
engine::Task CloseAnimation(engine::Ref<engine::Rect> rect);  // they vanish at once

glm::vec2 QuadBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2);
glm::vec2 CubicBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, glm::vec2 p3);
engine::Tween MoveAlongBezier(const BezierMoveData& move);
engine::Task MoveAlongBezierRoutine(BezierMoveData move);
// 50 straight moves at one speed; total receives the whole time.
engine::Sequence BuildBezierPath(engine::Object* moved, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, float speed,
                                 bool anchored, float* total);
engine::Task BuildBezierPathRoutine(engine::Ref<engine::Object> moved, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2,
                                    float speed, bool anchored);

void PlayClickSound();                               // and vibration; OnTap does it
glm::vec2 GetScreenPoint(const engine::Rect& rect);  // pixels
bool IsInUpperHalf(const engine::Rect& rect);
bool IsNetworkReachable();
void TakeScreenshot();

}  // namespace CommonUtil

// How a button answers: with the click, and then with what it does.
void OnTap(engine::Object* button, std::function<void()> act);
void CloseOnTap(engine::Object* button, UIViewId view);
