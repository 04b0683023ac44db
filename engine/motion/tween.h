// Motions: values that go somewhere in some time, alone or in sequences.
//
//   MoveX(rect, 100, 0.3).SetEase(Ease::kOutBack).OnComplete([] { … });
//   Sequence().Append(ScaleTo(object, 1.1f, 0.1)).Append(ScaleTo(object, 1, 0.1)).AppendCallback([] { … });
//
// A motion starts with the first motion step after it was made; its start value is read then. The default ease is
// out-quad. A Tween names a motion and is harmless after its end; a motion that went into a sequence belongs to it and
// ends with it. Between motions the younger one wins, within a sequence the one listed later, as long as it lasts. A
// motion whose target dies is over, without calls. Callbacks capture by value and never look into a task. co_await a
// Tween to wait for its end, however it ends.
#pragma once

#include <functional>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>
#include <memory>

#include "engine/app/task.h"
#include "engine/motion/ease.h"
#include "engine/scene/rect.h"

namespace engine {

class Graphic;
class Image;
class CanvasGroup;
class Motion;

enum class Loop { kRestart, kThereAndBack };

class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<Motion> motion) : motion_(std::move(motion)) {}

  Tween& SetEase(Ease ease, float overshoot = 1.70158f);
  Tween& SetDelay(double seconds);
  Tween& SetLoops(int count, Loop kind = Loop::kRestart);  // -1 = for ever
  Tween& SetTarget(Handled* target);                       // over when it dies
  Tween& OnStart(std::function<void()> call);
  Tween& OnUpdate(std::function<void()> call);
  Tween& OnComplete(std::function<void()> call);

  bool Running() const;  // made and not yet over; also while paused
  void Kill();           // stays where it is, no calls
  void Complete();  // jumps to its end, runs all calls that were still to come, in time order. Endless loops just end
  void Pause();
  void Resume();
  double Duration() const;  // of one loop

 protected:
  friend class Sequence;
  std::shared_ptr<Motion> motion_;
};

inline Until operator co_await(const Tween& tween) {
  return {[tween] { return !tween.Running(); }};
}

class Sequence : public Tween {
 public:
  Sequence();
  Sequence& Append(Tween tween);  // after all there is
  Sequence& Join(Tween tween);    // beside the last one
  Sequence& Insert(double at, Tween tween);
  Sequence& AppendInterval(double seconds);
  Sequence& AppendCallback(std::function<void()> call);
  Sequence& InsertCallback(double at, std::function<void()> call);
};

// --- What moves ------------------------------------------------------------------------------------------------------

Tween To(Handled* target, std::function<float()> get, std::function<void(float)> set, float end, double seconds);
Tween FromTo(float from, float to, double seconds, std::function<void(float)> set);
Tween Wait(double seconds);

Tween Move(Rect* rect, glm::vec2 anchored, double seconds);
Tween MoveX(Rect* rect, float x, double seconds);
Tween MoveY(Rect* rect, float y, double seconds);
Tween Resize(Rect* rect, glm::vec2 size_delta, double seconds);
Tween MoveLocal(Object* object, glm::vec3 position, double seconds);
Tween MoveLocalX(Object* object, float x, double seconds);
Tween MoveLocalY(Object* object, float y, double seconds);
Tween MoveLocalZ(Object* object, float z, double seconds);
Tween ScaleTo(Object* object, glm::vec3 scale, double seconds);
Tween ScaleTo(Object* object, float scale, double seconds);
Tween ScaleX(Object* object, float scale, double seconds);
// Each angle by the shorter way; half a turn keeps its sign.
Tween RotateTo(Object* object, glm::vec3 degrees, double seconds);
Tween Fade(Graphic* graphic, float alpha, double seconds);
Tween Fade(CanvasGroup* group, float alpha, double seconds);
Tween Recolor(Graphic* graphic, glm::vec4 color, double seconds);
Tween FillTo(Image* image, float amount, double seconds);
// Trembles about its place and ends there; strength in units, fading out.
Tween Shake(Rect* rect, double seconds, float strength, int vibrations, float randomness = 90);

namespace tweens {

void Advance(double seconds);  // a step of the frame: oldest first
void CompleteAll();            // and kill: what they start meanwhile, too
int Count();

}  // namespace tweens
}  // namespace engine
