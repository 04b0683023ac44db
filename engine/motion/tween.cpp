/*
 * Runs motions in time and builds the tweens that use them. A Tween is a handle to a shared
 * Motion; tweens::Start lists it in playing, and Advance moves each listed motion by the frame's
 * time through PlayTo, which sees to delay, loops and callbacks. A sequence is itself a motion: it
 * owns the ones put into it and plays them by its own time, so Advance passes over them. Callbacks
 * may end, complete or start motions at any point, which is why Over() is asked again after each
 * of them.
 */
#include "engine/motion/tween.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/data/complain.h"
#include "engine/data/random.h"
#include "engine/motion/motion.h"

namespace engine {
namespace {

// Slack for sums of times: 0.1 + 0.2 comes out a little above 0.3, and a part that ends there must
// still count as ended at 0.3.
constexpr double kTiny = 1e-9;
std::vector<std::shared_ptr<Motion>> playing;
// Raised by CompleteAll; Advance compares it to learn that its list was emptied under it.
int completions = 0;  // of all at once

void Call(const std::function<void()>& call) {
  if (call) Guard("a motion's call", call);
}

// The parts of a sequence, each with its own start. Values act in the order of listing; ends and callbacks come in the
// order of time.
class SequenceMotion : public Motion {
 public:
  struct Part {
    double at;
    std::shared_ptr<Motion> motion;  // or a callback
    std::function<void()> call;
    bool done = false;
    double End() const { return at + (motion ? motion->Length() : 0); }
  };

  // Any other ease would bend the time of all the parts, which have their own.
  SequenceMotion() { ease = Ease::kLinear; }

  // The duration grows to the latest end and does not shrink: a part from 0.2 to 0.5 in a sequence
  // of 1 s leaves it at 1.
  void Add(Part part) {
    duration = std::max(duration, part.End());
    parts_.push_back(std::move(part));
  }
  // Where Join puts its tween. Tweens and intervals set it, callbacks do not.
  double last_start = 0;

  // Advance does not touch owned motions, so they have to be ended from here.
  void End() override {
    Motion::End();
    for (Part& part : parts_) {
      if (part.motion) part.motion->End();
    }
  }

  // The next time at which something may be called, so that an outer sequence can stop there. The
  // times of the parts count only when time runs forward and unbent; otherwise they do not tell
  // when a part is reached.
  double NextCall() const override {
    double next = duration;
    for (size_t i = 0; i < parts_.size() && ease == Ease::kLinear && !Backwards(); ++i) {
      if (!parts_[i].done) next = std::min(next, parts_[i].motion ? parts_[i].End() : parts_[i].at);
    }
    return LoopStart() + std::min(next, NextInnerCall());
  }

 protected:
  void Begin() override {
    // The order is made once, when the sequence begins: a part added later is missing from
    // by_end_. The sort is stable, so of parts that end together the one listed first acts first.
    by_end_.resize(parts_.size());
    for (size_t i = 0; i < parts_.size(); ++i) by_end_[i] = static_cast<int>(i);
    std::stable_sort(by_end_.begin(), by_end_.end(),
                     [this](int a, int b) { return parts_[a].End() < parts_[b].End(); });
  }

  // However long the step is, the calls of inner sequences come in their time among the others.
  void Go(double to) override {
    to = Bend(to);
    // An ease that swings back can ask for an earlier time than the last.
    if (to < position_) return Rewind(to);
    // Stops at each inner call on the way. From 0 to 1, with an inner call due at 0.5 and a
    // callback here at 0.7, it plays to 0.5 and then to 1; in a single step the callback would
    // come first. The body runs at least once, even when the time has not moved.
    do {
      double next = NextInnerCall();
      Play(next > position_ && next < to ? next : to);
    } while (position_ < to && !Over());
  }
  void Return(double to) override { Rewind(Bend(to)); }

 private:
  double NextInnerCall() const {
    double next = std::numeric_limits<double>::infinity();
    for (const Part& part : parts_) {
      // Times of inner motions count from their own start, so part.at is added. Without any,
      // infinity lets Go take one step.
      if (part.motion && !part.done && !part.motion->Over()) next = std::min(next, part.at + part.motion->NextCall());
    }
    return next;
  }

  void Play(double to) {
    position_ = to;
    for (int index : by_end_) {
      Part& part = parts_[index];
      if (part.End() > to + kTiny) break;
      if (part.done) continue;
      // Set before the call: a callback that completes this sequence comes back into Play and must
      // not run a second time.
      part.done = true;
      // Played to its full length, however far past it the step goes, so that it lands on its end.
      part.motion ? part.motion->PlayTo(part.motion->Length()) : Call(part.call);
      if (Over()) return;
    }
    // Then those still under way, in the order of listing, so that the later one wins where two
    // set the same value. At 0.5, a part that starts at 0.2 is played to 0.3.
    for (size_t i = 0; i < parts_.size(); ++i) {
      Part& part = parts_[i];
      if (!part.motion || part.done || part.at > to + kTiny) continue;
      part.motion->PlayTo(to - part.at);
      if (Over()) return;
    }
  }

  void Rewind(double to) {
    position_ = to > 0 ? to : kNothing;
    // Latest end first, so that where several parts moved the same value, the earliest has the
    // last word. Parts that ended before this time stay done; the others can be played, and
    // called, again.
    for (auto index = by_end_.rbegin(); index != by_end_.rend(); ++index) {
      Part& part = parts_[*index];
      if (part.End() < to - kTiny) break;
      part.done = false;
      if (part.motion && !part.motion->Over()) part.motion->ShowAt(std::max(0.0, to - part.at));
    }
  }

  // Below 0, so that Go's test next > position_ also finds an inner call due at 0.
  static constexpr double kNothing = -1;  // not even the calls at time 0
  std::vector<Part> parts_;
  std::vector<int> by_end_;
  double position_ = kNothing;  // until where it was played
};

}  // namespace

// --- Motion ----------------------------------------------------------------------------------------------------------

double Motion::Bend(double time) const {
  // Without a duration there is no share to ease. Otherwise time becomes a share, is eased and
  // stretched again: if the ease gives 0.75 at half of 2 s, the result is 1.5. Some eases leave
  // the range from 0 to duration.
  return ease == Ease::kLinear || duration <= 0
             ? time
             : Eased(ease, static_cast<float>(time / duration), overshoot) * duration;
}

// The time counts from the start of the motion, delay and all loops included.
void Motion::PlayTo(double time) {
  if (Over()) return End();
  elapsed = time;
  time -= delay;
  if (time < -kTiny) return;
  if (!begun_) {
    begun_ = true;
    // Comes before Begin, so what it changes is already there when the motion prepares itself.
    Call(on_start);
    if (Over()) return;
    Begin();
  }
  bool ended = loops >= 0 && time >= duration * loops - kTiny;
  // With a duration of 0.5, a time of 1.2 lies in loop 2, 0.2 into it. At the end the last loop is
  // kept rather than one past it. A duration near 0 must not be divided by.
  int loop = ended ? loops - 1 : duration > kTiny ? static_cast<int>((time + kTiny) / duration) : 0;
  auto go = [&](double t) { Guard("a motion", [&] { Backwards() ? Return(duration - t) : Go(t); }); };
  // Loops that a long step has passed are each played to their end, so the calls of a sequence
  // inside them are not lost. A restarting loop is then set back to its beginning.
  while (loop_ < loop && !Over()) {
    go(duration);
    ++loop_;
    if (loop_kind == Loop::kRestart) Return(0);
  }
  if (Over()) return;
  // The slack of kTiny can put the time just outside the loop, so it is held inside.
  go(ended ? duration : std::clamp(time - loop_ * duration, 0.0, duration));
  if (Over()) return;
  Call(on_update);
  if (!ended || Over()) return;
  // An owned motion stays alive at its end, because a sequence that loops has to take it back and
  // play it again.
  if (!owned) End();
  Call(on_complete);
}

void Motion::Finish() {
  if (Over()) return;
  // An endless motion has no last moment to go to: it stops where it is, without on_complete.
  if (loops >= 0) PlayTo(Length());
  End();
}

// Shows an earlier moment without the callbacks of this motion. One that has not begun has nothing
// to take back.
void Motion::ShowAt(double time) {
  if (!begun_) return;
  elapsed = time;
  double inner = std::max(0.0, time - delay);
  // The very end belongs to the last loop: with 2 loops of 1 s, time 2 would give loop 2 and is
  // held at 1, so the place in it is 1.
  loop_ = duration > kTiny ? std::min(static_cast<int>(inner / duration), std::max(0, loops - 1)) : 0;
  double place = inner - loop_ * duration;
  Return(Backwards() ? duration - place : place);
}

// --- Tween -----------------------------------------------------------------------------------------------------------

Tween& Tween::SetEase(Ease ease, float overshoot) {
  if (motion_) motion_->ease = ease, motion_->overshoot = overshoot;
  return *this;
}
Tween& Tween::SetDelay(double seconds) {
  if (motion_) motion_->delay = seconds;
  return *this;
}
Tween& Tween::SetLoops(int count, Loop kind) {
  // Below 0 is endless; 0 is taken as once.
  if (motion_) motion_->loops = count == 0 ? 1 : count, motion_->loop_kind = kind;
  return *this;
}
Tween& Tween::SetTarget(Handled* target) {
  if (motion_) motion_->Follow(target);
  return *this;
}
Tween& Tween::OnStart(std::function<void()> call) {
  if (motion_) motion_->on_start = std::move(call);
  return *this;
}
Tween& Tween::OnUpdate(std::function<void()> call) {
  if (motion_) motion_->on_update = std::move(call);
  return *this;
}
Tween& Tween::OnComplete(std::function<void()> call) {
  if (motion_) motion_->on_complete = std::move(call);
  return *this;
}

bool Tween::Running() const { return motion_ && !motion_->Over(); }
void Tween::Kill() {
  // Leaves the values where they are and does not call on_complete, unlike Complete.
  if (motion_) motion_->End();
}
void Tween::Complete() {
  // The copy keeps the motion alive while it finishes, even if a callback lets go of this handle.
  if (auto motion = motion_) motion->Finish();
}
void Tween::Pause() {
  if (motion_) motion_->paused = true;
}
void Tween::Resume() {
  if (motion_) motion_->paused = false;
}
// Of one loop, without the delay.
double Tween::Duration() const { return motion_ ? motion_->duration : 0; }

// --- Sequence --------------------------------------------------------------------------------------------------------

Sequence::Sequence() : Tween(tweens::Start(std::make_shared<SequenceMotion>())) {}

Sequence& Sequence::Insert(double at, Tween tween) {
  auto& sequence = static_cast<SequenceMotion&>(*motion_);
  sequence.last_start = at;
  if (!tween.motion_) return *this;
  // From now on the sequence alone plays it, and Advance drops it from its list.
  tween.motion_->owned = true;
  // An endless part would have no end to sort by or to wait for.
  if (tween.motion_->loops < 0) tween.motion_->loops = 1;
  // The length is read here, so delay and loops have to be set on a tween before it is put in.
  sequence.Add({at, tween.motion_, nullptr});
  return *this;
}
Sequence& Sequence::Append(Tween tween) { return Insert(motion_->duration, std::move(tween)); }
Sequence& Sequence::Join(Tween tween) {
  return Insert(static_cast<SequenceMotion&>(*motion_).last_start, std::move(tween));
}
Sequence& Sequence::AppendInterval(double seconds) {
  // A Join after an interval starts together with the interval, not after it.
  static_cast<SequenceMotion&>(*motion_).last_start = motion_->duration;
  motion_->duration += seconds;
  return *this;
}
Sequence& Sequence::InsertCallback(double at, std::function<void()> call) {
  // Does not touch last_start, so a Join after a callback still goes with the tween before it. One
  // placed past the end makes the sequence longer.
  static_cast<SequenceMotion&>(*motion_).Add({at, nullptr, std::move(call)});
  return *this;
}
Sequence& Sequence::AppendCallback(std::function<void()> call) {
  return InsertCallback(motion_->duration, std::move(call));
}

// --- What moves ------------------------------------------------------------------------------------------------------

Tween To(Handled* target, std::function<float()> get, std::function<void(float)> set, float end, double seconds) {
  return tweens::Value(
      target, [get = std::move(get)](float&) { return get(); }, std::move(set), end, seconds);
}
Tween FromTo(float from, float to, double seconds, std::function<void(float)> set) {
  return tweens::Value(
      nullptr, [from](float&) { return from; }, std::move(set), to, seconds);
}
Tween Wait(double seconds) {
  return FromTo(0, 1, seconds, [](float) {});
}

Tween Move(Rect* rect, glm::vec2 anchored, double seconds) {
  return tweens::Value(
      rect, [rect](glm::vec2&) { return rect->AnchoredPosition(); },
      [rect](glm::vec2 p) { rect->SetAnchoredPosition(p); }, anchored, seconds);
}
Tween MoveX(Rect* rect, float x, double seconds) {
  return tweens::Value(
      rect, [rect](float&) { return rect->AnchoredPosition().x; },
      [rect](float v) {
        // The other axis is read afresh each time, so MoveX and MoveY can run on one rect
        // together.
        rect->SetAnchoredPosition({v, rect->AnchoredPosition().y});
      },
      x, seconds);
}
Tween MoveY(Rect* rect, float y, double seconds) {
  return tweens::Value(
      rect, [rect](float&) { return rect->AnchoredPosition().y; },
      [rect](float v) {
        rect->SetAnchoredPosition({rect->AnchoredPosition().x, v});
      },
      y, seconds);
}
Tween Resize(Rect* rect, glm::vec2 size_delta, double seconds) {
  return tweens::Value(
      rect, [rect](glm::vec2&) { return rect->SizeDelta(); }, [rect](glm::vec2 s) { rect->SetSizeDelta(s); },
      size_delta, seconds);
}
Tween MoveLocal(Object* object, glm::vec3 position, double seconds) {
  return tweens::Value(
      object, [object](glm::vec3&) { return object->LocalPosition(); },
      [object](glm::vec3 p) { object->SetLocalPosition(p); }, position, seconds);
}

namespace {

// Writes one axis and keeps what the others are at that moment, so several axes can move at once.
Tween MoveAxis(Object* object, int axis, float value, double seconds) {
  return tweens::Value(
      object, [=](float&) { return object->LocalPosition()[axis]; },
      [=](float v) {
        glm::vec3 p = object->LocalPosition();
        p[axis] = v;
        object->SetLocalPosition(p);
      },
      value, seconds);
}
Tween ScaleAxis(Object* object, int axis, float value, double seconds) {
  return tweens::Value(
      object, [=](float&) { return object->LocalScale()[axis]; },
      [=](float v) {
        glm::vec3 s = object->LocalScale();
        s[axis] = v;
        object->SetLocalScale(s);
      },
      value, seconds);
}

}  // namespace

Tween MoveLocalX(Object* object, float x, double seconds) { return MoveAxis(object, 0, x, seconds); }
Tween MoveLocalY(Object* object, float y, double seconds) { return MoveAxis(object, 1, y, seconds); }
Tween MoveLocalZ(Object* object, float z, double seconds) { return MoveAxis(object, 2, z, seconds); }
Tween ScaleX(Object* object, float scale, double seconds) { return ScaleAxis(object, 0, scale, seconds); }

Tween ScaleTo(Object* object, glm::vec3 scale, double seconds) {
  return tweens::Value(
      object, [object](glm::vec3&) { return object->LocalScale(); },
      [object](glm::vec3 s) { object->SetLocalScale(s); }, scale, seconds);
}
Tween ScaleTo(Object* object, float scale, double seconds) { return ScaleTo(object, glm::vec3(scale), seconds); }

Tween RotateTo(Object* object, glm::vec3 degrees, double seconds) {
  // Changes the end as well as giving the start, so that each axis turns the shorter way: from 350
  // to 10 the way is -340, which becomes 20, and the end 370. The slack above 180 leaves a half
  // turn in the direction asked for, despite rounding.
  auto get = [object](glm::vec3& end) {
    glm::vec3 start = object->LocalAngles();
    for (int i = 0; i < 3; ++i) {
      float way = end[i] - start[i];
      while (way > 180.001f) way -= 360;
      while (way < -180.001f) way += 360;
      end[i] = start[i] + way;
    }
    return start;
  };
  return tweens::Value(
      object, get, [object](glm::vec3 a) { object->SetLocalAngles(a); }, degrees, seconds);
}

// Moves the rect along a list of random offsets, made here in advance, and back to where it was.
Tween Shake(Rect* rect, double seconds, float strength, int vibrations, float randomness) {
  struct State {
    glm::vec2 home{0};
    std::vector<glm::vec2> steps;
  };
  // Shared, because the getter stores the home that the setter reads.
  auto state = std::make_shared<State>();
  int count = std::max(2, static_cast<int>(std::lround(vibrations * seconds)));
  float angle = LooksRandom().Float(0, 360);
  for (int i = 0; i < count; ++i) {
    // Each step goes to about the opposite side, off by up to randomness degrees.
    if (i) angle += 180 + LooksRandom().Float(-randomness, randomness);
    // Dies away evenly: strength 10 in 5 steps reaches 10, 8, 6 and 4, and the last is then set to
    // 0 so that it ends at home.
    float reach = strength * (1 - static_cast<float>(i) / static_cast<float>(count));
    state->steps.push_back(reach * glm::vec2(std::cos(glm::radians(angle)), std::sin(glm::radians(angle))));
  }
  state->steps.back() = glm::vec2(0);
  Tween tween = tweens::Value(
      rect, [=](float&) { return state->home = rect->AnchoredPosition(), 0.0f; },
      [=](float share) {
        float place = share * static_cast<float>(state->steps.size());
        // A share of 1 would point one past the last step. With 5 steps, a share of 0.5 gives
        // place 2.5: halfway from step 1 to step 2.
        size_t step = std::min(static_cast<size_t>(place), state->steps.size() - 1);
        glm::vec2 from = step ? state->steps[step - 1] : glm::vec2(0);
        rect->SetAnchoredPosition(state->home + glm::mix(from, state->steps[step], place - static_cast<float>(step)));
      },
      1.0f, seconds);
  return tween.SetEase(Ease::kLinear);
}

// --- All of them -----------------------------------------------------------------------------------------------------

namespace tweens {

Tween Start(std::shared_ptr<Motion> motion) {
  // The list holds the motion too, so it plays on when the caller drops the handle.
  playing.push_back(motion);
  return Tween(std::move(motion));
}

void Advance(double seconds) {
  // Motions started by a call during this pass wait for the next one.
  size_t count = playing.size();
  int before = completions;
  for (size_t i = 0; i < count && before == completions; ++i) {  // a call may complete all of them
    // A copy, since a call may add to the list and move its memory.
    std::shared_ptr<Motion> motion = playing[i];
    if (!motion->owned && !motion->paused) motion->PlayTo(motion->elapsed + seconds);
  }
  std::erase_if(playing, [](const auto& motion) { return motion->Over() || motion->owned; });
}

void CompleteAll() {
  ++completions;
  for (int round = 0; round < 100 && !playing.empty(); ++round) {
    std::vector<std::shared_ptr<Motion>> now;
    // Taken out first: what the callbacks start goes into the empty list and is completed in the
    // next round, up to 100 rounds.
    now.swap(playing);
    for (const auto& motion : now) {
      if (!motion->owned) motion->Finish();
    }
  }
  for (const auto& motion : playing) motion->End();  // what starts itself again for ever
  playing.clear();
}

int Count() {
  // Ended and owned motions stay in the list until the next Advance, so they are left out here.
  return static_cast<int>(
      std::count_if(playing.begin(), playing.end(), [](const auto& m) { return !m->Over() && !m->owned; }));
}

}  // namespace tweens
}  // namespace engine
