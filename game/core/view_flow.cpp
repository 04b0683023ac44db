/*
 * Lets tasks wait until views are closed, gives pop-ups their motion, moves objects along curves
 * and answers taps. The waits ask the controllers in UIMgr once a frame. MoveAlongBezier runs a
 * single tween over t with a bend worked out from its data, while BuildBezierPath strings straight
 * moves along a given curve to keep an even speed; routine forms let a task await either.
 */
#include "game/core/view_flow.h"

#include <ifaddrs.h>
#include <net/if.h>

#include <cmath>
#include <glm/geometric.hpp>

#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/draw/device.h"
#include "engine/ui/canvas.h"
#include "game/core/hooks.h"
#include "game/core/sound_mgr.h"
#include "game/core/task_runner.h"
#include "game/core/ui_mgr.h"
#include "game/core/ui_view_root.h"

namespace CommonUtil {

// --- Views, one after another ----------------------------------------------------------------------------------------

engine::Task WaitViewClosed(UIViewId id) {
  // A missing controller counts as closed, and the task then ends without waiting a frame.
  UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(id);
  while (ctrl && (ctrl->IsOpen || ctrl->Busy)) co_await engine::NextFrame{};
}

// Ends in the first frame that finds none of them open, so a view opened while another closes
// keeps it waiting. Busy is not asked: unlike with WaitViewClosed, a closing animation may still
// run when this returns.
engine::Task WaitViewsClosed(UIViewId id, std::vector<UIViewId> others) {
  others.insert(others.begin(), id);
  for (;;) {
    bool open = false;
    for (UIViewId view : others) {
      UIViewCtrlBase* ctrl = UIMgr::GetInstance().GetCtrl(view);
      open = open || (ctrl && ctrl->IsOpen);
    }
    if (!open) co_return;
    co_await engine::NextFrame{};
  }
}

// Takes 0.12 + 0.09 + 0.06 = 0.27 seconds. The scale is set to 1 first, so that an earlier pop cut
// short leaves no trace.
engine::Tween PlayPopIn(engine::Rect* rect) {
  engine::Object* object = &rect->GetObject();
  object->SetLocalScale(1);
  engine::Sequence pop;
  pop.Append(engine::ScaleTo(object, 1.02f, 0.12)).Append(engine::ScaleTo(object, 0.99f, 0.09));
  pop.Append(engine::ScaleTo(object, 1, 0.06));
  return pop;
}

// Whole from the first picture: a panel that fades shows its edges through what lies on it.
engine::Task OpenAnimation(engine::Ref<engine::Rect> rect) {
  // The rect may be destroyed during this frame, hence the test after it.
  co_await engine::NextFrame{};
  if (rect) co_await PlayPopIn(rect.Get());
}

engine::Task CloseAnimation(engine::Ref<engine::Rect>) { co_return; }

// --- Curves ----------------------------------------------------------------------------------------------------------

glm::vec2 QuadBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2) {
  float u = 1 - t;
  return u * u * p0 + 2 * t * u * p1 + t * t * p2;
}

glm::vec2 CubicBezier(float t, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, glm::vec2 p3) {
  float u = 1 - t;
  return u * u * u * p0 + 3 * t * u * u * p1 + 3 * t * t * u * p2 + t * t * t * p3;
}

engine::Tween MoveAlongBezier(const BezierMoveData& move) {
  if (!move.Target) return {};
  const glm::vec2 way = move.To - move.From;
  // Speed is measured on the straight way, not on the curve: 300 units at 600 a second take 0.5
  // seconds.
  const float length = glm::length(way), seconds = move.Speed > 0 ? length / move.Speed : move.Duration;
  glm::vec2 bend = move.From + way / 2.0f;
  // From (0, 0) to (0, 100) with Bend 20 the control point is (20, 50), and the curve's middle
  // passes (10, 50). A way of no length has no side to bend to.
  if (length > 0) bend += glm::vec2(way.y, -way.x) / length * move.Bend;
  engine::Tween tween = engine::FromTo(0, 1, seconds, [move, bend](float t) {
    glm::vec2 place = QuadBezier(t, move.From, bend, move.To);
    glm::vec2 here = move.UseAnchoredPosition ? move.Target->GetRect()->AnchoredPosition() : move.Target->Position();
    // Has to come before the move, as the direction is the step from the present place. A step up
    // gives 0 degrees, one to the right -90; without a step the old angle stays.
    if (move.FaceDirection && place != here) {
      glm::vec2 ahead = place - here;
      move.Target->SetLocalAngles({0, 0, glm::degrees(std::atan2(-ahead.x, ahead.y))});
    }
    if (move.UseAnchoredPosition) {
      move.Target->GetRect()->SetAnchoredPosition(place);
    } else {
      move.Target->SetPosition({place, 0});
    }
  });
  return tween.SetTarget(move.Target).SetEase(move.Ease);
}

engine::Task MoveAlongBezierRoutine(BezierMoveData move) { co_await MoveAlongBezier(move); }

// Equal steps of t cover unequal distances, so each move gets its own length divided by speed as
// its time. speed must be above 0, and moved should stand at p0, from where the first move is
// timed.
engine::Sequence BuildBezierPath(engine::Object* moved, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2, float speed,
                                 bool anchored, float* total) {
  constexpr int kMoves = 50;
  engine::Sequence path;
  float time = 0;
  glm::vec2 last = p0;
  for (int i = 1; i <= kMoves; ++i) {
    glm::vec2 next = QuadBezier(static_cast<float>(i) / kMoves, p0, p1, p2);
    float seconds = glm::distance(last, next) / speed;
    engine::Tween step = anchored ? engine::Move(moved->GetRect(), next, seconds)
                                  : engine::MoveLocal(moved, glm::vec3(next, 0), seconds);
    path.Insert(time, step.SetEase(engine::Ease::kLinear));
    time += seconds;
    last = next;
  }
  if (total) *total = time;
  return path;
}

engine::Task BuildBezierPathRoutine(engine::Ref<engine::Object> moved, glm::vec2 p0, glm::vec2 p1, glm::vec2 p2,
                                    float speed, bool anchored) {
  if (moved) co_await BuildBezierPath(moved.Get(), p0, p1, p2, speed, anchored, nullptr);
}

// --- Fingers and screen ----------------------------------------------------------------------------------------------

void PlayClickSound() {
  SoundMgr::GetInstance().PlaySound(o_SOUND_COMMON_BTN, 0.01f, 1);
  if (Hooks.clicked) Hooks.clicked();
}

glm::vec2 GetScreenPoint(const engine::Rect& rect) { return engine::canvases::ToPixel(rect); }
bool IsInUpperHalf(const engine::Rect& rect) {
  return GetScreenPoint(rect).y >= static_cast<float>(engine::device::ScreenSize().y) * 0.5f;
}

// A way out of the device; a backend on the device itself needs none.
bool IsNetworkReachable() {
  if (!engine::settings::Flag("network", true)) return false;
  if (engine::settings::Text("backend.host").starts_with("127.")) return true;
  ifaddrs* list = nullptr;
  if (getifaddrs(&list)) return false;
  bool up = false;
  // One running interface besides loopback is enough; whether a server answers is not tested.
  for (ifaddrs* a = list; a; a = a->ifa_next) {
    up = up || ((a->ifa_flags & IFF_RUNNING) && !(a->ifa_flags & IFF_LOOPBACK));
  }
  freeifaddrs(list);
  return up;
}

namespace {

engine::Task CaptureScreenshotRoutine() {
  // The picture is taken once the frame is complete, and the notice comes after the saving, so it
  // is not in the picture.
  co_await engine::EndOfFrame{};
  if (engine::device::SavePicture(engine::NewGuid() + ".png"))
    Orvane_UIViewRoot::Instance()->ShowNotice("截图完成", false);
}

}  // namespace

void TakeScreenshot() { RunTask(CaptureScreenshotRoutine()); }

}  // namespace CommonUtil

void OnTap(engine::Object* button, std::function<void()> act) {
  // A second OnTap on the same button replaces the first action.
  Orvane_ZEventListener::Get(button)->OnClick = [act = std::move(act)] {
    CommonUtil::PlayClickSound();
    act();
  };
}

void CloseOnTap(engine::Object* button, UIViewId view) {
  OnTap(button, [view] { UIMgr::GetInstance().CloseView(view); });
}
