/*
 * Runs coroutines step by step and frees them when they end or are stopped. Start puts a run in
 * one shared list and takes its first step; later each pass of ResumeWhere steps the runs that are
 * due. An awaited task becomes the run's current coroutine, and at its end control returns to the
 * outer one. Stopping marks a run as over, and whoever is not inside it frees it.
 */
#include "engine/app/task.h"

#include <algorithm>
#include <vector>

#include "engine/data/clock.h"
#include "engine/data/complain.h"

namespace engine {

struct TaskRun {
  TaskHost* host = nullptr;
  Task root;
  // The innermost coroutine, the one to resume; root owns the outermost.
  Task::Handle current;
  enum class Wait { kFrame, kTime, kFrameEnd, kCondition } wait = Wait::kFrame;
  double due = 0;
  int64_t since = 0;  // the frame in which it began to wait
  std::function<bool()> condition;
  bool on_stack = false, over = false;

  void WaitFor(Wait what) {
    wait = what;
    since = TheClock().Frame();
  }
  bool Due() {
    // A wait never ends in the frame where it began, so even Seconds{0} lasts until the next one.
    if (TheClock().Frame() <= since) return false;
    switch (wait) {
      case Wait::kFrame:
        return true;
      case Wait::kTime:
        // The margin absorbs rounding: ten steps of 0.1 add up to slightly less than 1.0 and still
        // count.
        return TheClock().Now() >= due - 1e-9;
      case Wait::kFrameEnd:
        return false;
      case Wait::kCondition:
        return condition();
    }
    return false;
  }
};

namespace {

std::vector<std::shared_ptr<TaskRun>> runs;

void Free(TaskRun& run) {
  run.over = true;
  run.condition = nullptr;
  // Emptying run.root first means that a nested Free finds nothing left to destroy a second time.
  Task root = std::move(run.root);  // its scope objects may stop other tasks, or this one again
}

void Step(const std::shared_ptr<TaskRun>& run) {
  run->on_stack = true;
  run->current.resume();
  run->on_stack = false;
  if (run->over) {
    Free(*run);
    return;
  }
  // An inner task hands current back to its outer one when it ends, so a finished current means
  // the root is finished.
  if (!run->current.done()) return;
  // Copied before Free, which destroys the promise that holds it.
  std::exception_ptr error = run->current.promise().error;
  Free(*run);
  if (error) Guard("a task", [&] { std::rethrow_exception(error); });
}

template <class F>
void ResumeWhere(F due) {
  // Steps may start tasks, which lengthens the list. The fixed count leaves those for a later
  // pass, and the index and the copied pointer survive a reallocation.
  size_t count = runs.size();
  for (size_t i = 0; i < count; ++i) {
    std::shared_ptr<TaskRun> run = runs[i];
    if (run->over || run->on_stack) continue;
    try {
      if (due(*run)) Step(run);
    } catch (...) {  // the condition that it waits for
      ComplainOfError("a task");
      Free(*run);
    }
  }
  std::erase_if(runs, [](const auto& run) { return run->over && !run->on_stack; });
}

}  // namespace

std::coroutine_handle<> Task::promise_type::Final::await_suspend(Handle self) noexcept {
  promise_type& promise = self.promise();
  // Without an outer task, or once stopped, control goes back to Step.
  if (!promise.outer || promise.run->over) return std::noop_coroutine();
  promise.run->current = promise.outer;
  return promise.outer;
}

std::coroutine_handle<> Task::await_suspend(Handle outer) {
  TaskRun* run = outer.promise().run;
  // A task that was stopped during this step doesn't begin the inner one; Step then frees it.
  if (run->over) return std::noop_coroutine();
  handle_.promise().run = run;
  handle_.promise().outer = outer;
  run->current = handle_;
  return handle_;
}

void NextFrame::await_suspend(Task::Handle task) const { task.promise().run->WaitFor(TaskRun::Wait::kFrame); }

void Seconds::await_suspend(Task::Handle task) const {
  TaskRun& run = *task.promise().run;
  run.WaitFor(TaskRun::Wait::kTime);
  run.due = TheClock().Now() + seconds;
}

void EndOfFrame::await_suspend(Task::Handle task) const { task.promise().run->WaitFor(TaskRun::Wait::kFrameEnd); }

void Until::await_suspend(Task::Handle task) {
  TaskRun& run = *task.promise().run;
  run.WaitFor(TaskRun::Wait::kCondition);
  run.condition = ready;
}

bool TaskHandle::Running() const {
  auto run = run_.lock();
  return run && !run->over;
}

TaskHandle TaskHost::Start(Task task) {
  TaskHandle handle;
  if (!task) return handle;
  auto run = std::make_shared<TaskRun>();
  run->host = this;
  run->current = task.Release();
  run->root = Task(run->current);
  // Must be set before the first step, because each wait reaches its run through the promise.
  run->current.promise().run = run.get();
  runs.push_back(run);
  handle.run_ = run;
  Step(run);
  return handle;
}

void TaskHost::Stop(const TaskHandle& task) {
  auto run = task.run_.lock();
  if (!run || run->over || run->host != this) return;
  run->over = true;
  // A coroutine that is still running can't be destroyed; Step does it after the next suspension.
  if (!run->on_stack) Free(*run);
}

void TaskHost::StopAll() {
  // Walks a copy, since freeing a task runs destructors that may start others and change the list.
  for (const auto& run : std::vector(runs)) {
    if (run->host != this || run->over) continue;
    run->over = true;
    if (!run->on_stack) Free(*run);
  }
}

int TaskHost::Count() const {
  return static_cast<int>(
      std::count_if(runs.begin(), runs.end(), [this](const auto& r) { return r->host == this && !r->over; }));
}

namespace tasks {

void Resume() {
  ResumeWhere([](TaskRun& run) { return run.Due(); });
}

void ResumeAtEndOfFrame() {
  // Doesn't ask Due, so a task that began this wait earlier in the frame goes on in the same
  // frame.
  ResumeWhere([](TaskRun& run) { return run.wait == TaskRun::Wait::kFrameEnd; });
}

int Count() {
  return static_cast<int>(std::count_if(runs.begin(), runs.end(), [](const auto& r) { return !r->over; }));
}

}  // namespace tasks
}  // namespace engine
