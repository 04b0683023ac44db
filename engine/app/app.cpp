/*
 * Runs the steps of one frame in a fixed order and passes on pauses. Quit only sets a flag, so the
 * running frame still ends normally; whoever calls Frame has to ask Quitting.
 */
#include "engine/app/app.h"

#include <vector>

#include "engine/app/pending.h"
#include "engine/app/task.h"
#include "engine/audio/audio.h"
#include "engine/data/clock.h"
#include "engine/data/store.h"
#include "engine/draw/device.h"
#include "engine/motion/tween.h"
#include "engine/physics/physics.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas.h"
#include "engine/ui/pointer.h"

namespace engine::app {
namespace {
bool quitting = false, in_background = false;
std::vector<std::function<void(bool)>> on_pause;
}  // namespace

void Frame(double seconds, bool draw) {
  Clock& clock = TheClock();
  clock.Advance(seconds);
  input::BeginFrame();
  replies::Deliver();
  // The steps get the clock's Delta rather than the raw seconds, so they agree on the frame's
  // length.
  physics::Advance(clock.Delta());
  scene::UpdateComponents();
  tweens::Advance(clock.Delta());
  tasks::Resume();
  canvases::RunPass();
  audio::Step(clock.Delta());
  if (draw) device::DrawFrame();
  tasks::ResumeAtEndOfFrame();
  scene::FreeDestroyed();
  store::Commit();
}

void Quit() { quitting = true; }
bool Quitting() { return quitting; }

void OnPause(std::function<void(bool)> call) {
  call(in_background);
  on_pause.push_back(std::move(call));
}

void TellPause(bool paused) {
  // A repeated notice stops here, so listeners hear only real changes.
  if (paused == in_background) return;
  in_background = paused;
  audio::SetSuspended(paused);
  for (const auto& call : on_pause) call(paused);
  // Comes after the listeners, so that what they store is flushed too.
  store::Flush();
}

}  // namespace engine::app
