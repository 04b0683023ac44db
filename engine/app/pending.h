// Work that ends later: an answer from the network, a file, a decoded picture.
//
// A Pending is the reader's side. It changes only in the frame's step "replies", on the main thread: whoever looks at
// it within one frame sees one state. The worker keeps the Promise and may finish it from any thread; a Promise that is
// dropped unfinished fails its Pending. Both sides may be copied and outlive each other.
#pragma once

#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <utility>

namespace engine {

// The queue between workers and the main thread.
namespace replies {
void Post(std::function<void()> delivery);  // any thread
void Deliver();                             // main thread, once a frame: runs what was posted before the call
int InFlight();                             // promises that are not finished, or not delivered yet
void Started();
void Finished();
// Blocks the caller until something is posted or the time is over; false when nothing came.
bool WaitForPost(double seconds);
}  // namespace replies

template <class T>
class Promise;

template <class T>
class Pending {
 public:
  Pending() = default;
  // Done from the start, for answers that are already known.
  static Pending Ready(std::optional<T> value) {
    Pending p;
    p.state_ = std::make_shared<State>();
    p.state_->phase = Phase::kDone;
    p.state_->value = std::move(value);
    return p;
  }

  bool Running() const { return state_ && state_->phase == Phase::kRunning; }
  bool Done() const { return state_ && state_->phase == Phase::kDone; }
  bool Failed() const { return !state_ || state_->phase == Phase::kFailed; }
  const std::string& Error() const {
    static const std::string none;
    return state_ ? state_->error : none;
  }
  // The result; null while running, after a failure, and when the work ended without a value.
  T* Value() const { return Done() && state_->value ? &*state_->value : nullptr; }

 private:
  friend class Promise<T>;
  enum class Phase { kRunning, kDone, kFailed };
  struct State {
    Phase phase = Phase::kRunning;
    std::optional<T> value;
    std::string error;
  };
  std::shared_ptr<State> state_;
};

template <class T>
class Promise {
 public:
  Promise() : shared_(std::make_shared<Shared>()) {}

  Pending<T> GetPending() const {
    Pending<T> p;
    p.state_ = shared_->state;
    return p;
  }
  void Finish(std::optional<T> value) const {
    shared_->Settle([state = shared_->state, v = std::move(value)]() mutable {
      state->value = std::move(v);
      state->phase = Pending<T>::Phase::kDone;
    });
  }
  void Fail(std::string error) const {
    shared_->Settle([state = shared_->state, e = std::move(error)]() mutable {
      state->error = std::move(e);
      state->phase = Pending<T>::Phase::kFailed;
    });
  }

 private:
  struct Shared {
    std::shared_ptr<typename Pending<T>::State> state = std::make_shared<typename Pending<T>::State>();
    bool settled = false;
    Shared() { replies::Started(); }
    ~Shared() {
      if (!settled) Settle([s = state] { s->error = "given up", s->phase = Pending<T>::Phase::kFailed; });
    }
    void Settle(std::function<void()> apply) {
      if (settled) return;
      settled = true;
      replies::Post([a = std::move(apply)] { a(), replies::Finished(); });
    }
  };
  std::shared_ptr<Shared> shared_;
};

}  // namespace engine
