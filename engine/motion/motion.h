// Inside of the motion folder: a motion on its way, single or a sequence of others.
#pragma once

#include <functional>
#include <limits>
#include <memory>

#include "engine/motion/tween.h"

namespace engine {

class Motion {
 public:
  virtual ~Motion() = default;

  double delay = 0, duration = 0;
  int loops = 1;  // -1 = for ever
  Loop loop_kind = Loop::kRestart;
  Ease ease = Ease::kDefault;
  float overshoot = 1.70158f;
  std::function<void()> on_start, on_update, on_complete;
  bool owned = false;  // by a sequence, which plays it
  bool paused = false;

  bool Over() const { return over_ || Orphaned(); }
  virtual void End() { over_ = true; }  // where it stands, without calls
  double Length() const { return delay + duration * (loops < 0 ? 1 : loops); }
  void Follow(Handled* target) { target_ = target, has_target_ = target != nullptr; }

  // Goes on to a time since its own start, with all calls on the way.
  void PlayTo(double time);
  void Finish();  // to the end, with all calls; an endless loop just ends
  // Back to a time, without calls; the next PlayTo goes on from there.
  void ShowAt(double time);
  double elapsed = 0;
  // When a sequence calls somebody next, since its own start. All others call at their ends only.
  virtual double NextCall() const { return std::numeric_limits<double>::infinity(); }

 protected:
  virtual void Begin() = 0;            // reads the start value
  virtual void Go(double to) = 0;      // within one loop
  virtual void Return(double to) = 0;  // the same backwards, without calls
  double Bend(double time) const;      // the ease, on the time of one loop
  double LoopStart() const { return delay + loop_ * duration; }
  bool Backwards() const { return loop_kind == Loop::kThereAndBack && loop_ % 2; }

 private:
  bool Orphaned() const { return has_target_ && !target_; }
  bool over_ = false, begun_ = false, has_target_ = false;
  int loop_ = 0;
  Ref<Handled> target_;
};

// A single value: its functors read it, and set it for a share of the way.
template <class T, class Get, class Set>
class ValueMotion : public Motion {
 public:
  ValueMotion(Get get, Set set, T end) : get_(std::move(get)), set_(std::move(set)), end_(end) {}

 protected:
  void Begin() override { start_ = get_(end_); }
  void Go(double to) override { Show(to); }
  void Return(double to) override { Show(to); }

 private:
  void Show(double time) {
    float share = duration > 0 ? Eased(ease, static_cast<float>(time / duration), overshoot) : 1;
    set_(share == 1 ? end_ : start_ + (end_ - start_) * share);
  }
  Get get_;  // may correct the end, which it is given
  Set set_;
  T start_{}, end_;
};

namespace tweens {

Tween Start(std::shared_ptr<Motion> motion);

template <class T, class Get, class Set>
Tween Value(Handled* target, Get get, Set set, T end, double seconds) {
  auto motion = std::make_shared<ValueMotion<T, Get, Set>>(std::move(get), std::move(set), end);
  motion->duration = seconds;
  motion->Follow(target);
  return Start(std::move(motion));
}

}  // namespace tweens
}  // namespace engine
