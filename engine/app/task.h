// Stepwise tasks: routines that go on over many frames.
//
//   Task Open(Ref<Rect> rect) {           // arguments by value; never a capturing lambda
//     InputLock lock;                      // what a task holds is a scope object: given back however the task ends
//     co_await NextFrame{};
//     co_await Seconds{0.5};
//     co_await PlayPopIn(rect);            // a tween, another task, a Pending
//     co_await Until{[] { return …; }};    // looked at once a frame
//   }
//
// The first step runs inside Start. A task may stop itself, or be stopped by a call that it is in the middle of: it is
// marked and freed where it suspends next. An error ends the task, with one line of complaint, and nothing else.
#pragma once

#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/app/pending.h"

namespace engine {

struct TaskRun;  // what the host knows of one started task

class Task {
 public:
  struct promise_type {
    TaskRun* run = nullptr;
    std::coroutine_handle<promise_type> outer;
    std::exception_ptr error;

    Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
    std::suspend_always initial_suspend() noexcept { return {}; }
    struct Final {
      bool await_ready() noexcept { return false; }
      std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> self) noexcept;
      void await_resume() noexcept {}
    };
    Final final_suspend() noexcept { return {}; }
    void return_void() {}
    void unhandled_exception() { error = std::current_exception(); }
  };
  using Handle = std::coroutine_handle<promise_type>;

  Task() = default;
  explicit Task(Handle handle) : handle_(handle) {}
  Task(Task&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Task& operator=(Task&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Task() {
    if (handle_) handle_.destroy();
  }
  explicit operator bool() const { return static_cast<bool>(handle_); }
  Handle Release() { return std::exchange(handle_, nullptr); }

  // co_await task: runs it to its end as a part of the waiting one. An empty task is over at once.
  bool await_ready() const { return !handle_; }
  std::coroutine_handle<> await_suspend(Handle outer);
  void await_resume() {
    if (handle_ && handle_.promise().error) std::rethrow_exception(handle_.promise().error);
  }

 private:
  Handle handle_;
};

// --- What a task waits for -------------------------------------------------------------------------------------------

struct NextFrame {
  bool await_ready() const { return false; }
  void await_suspend(Task::Handle task) const;
  void await_resume() const {}
};

// Game time. At least until the next frame.
struct Seconds {
  double seconds;
  bool await_ready() const { return false; }
  void await_suspend(Task::Handle task) const;
  void await_resume() const {}
};

// After the frame is drawn.
struct EndOfFrame {
  bool await_ready() const { return false; }
  void await_suspend(Task::Handle task) const;
  void await_resume() const {}
};

struct Until {
  std::function<bool()> ready;
  bool await_ready() const { return ready(); }
  void await_suspend(Task::Handle task);
  void await_resume() const {}
};

template <class T>
Until operator co_await(const Pending<T>& pending) {
  return {[pending] { return !pending.Running(); }};
}

// --- Who runs them ---------------------------------------------------------------------------------------------------

class TaskHandle {
 public:
  TaskHandle() = default;
  bool Running() const;  // started, not over, not stopped

 private:
  friend class TaskHost;
  std::weak_ptr<TaskRun> run_;
};

class TaskHost {
 public:
  TaskHost() = default;
  TaskHost(const TaskHost&) = delete;
  TaskHost& operator=(const TaskHost&) = delete;
  ~TaskHost() { StopAll(); }

  TaskHandle Start(Task task);
  void Stop(const TaskHandle& task);
  void StopAll();
  int Count() const;
};

namespace tasks {

// Steps of a frame: all due tasks, in the order of their start; and those that wait for the end of the frame.
void Resume();
void ResumeAtEndOfFrame();
int Count();

}  // namespace tasks
}  // namespace engine
