#include "game/core/task_runner.h"

namespace {

engine::TaskHost& HostOf(bool persistent) {
  return persistent ? PersistentTaskHost::GetInstance().tasks : StateTaskHost::GetInstance().tasks;
}

}  // namespace

// An error in the task leaves its runner running and out of the pool: nobody gets a runner in doubt.
engine::Task TaskRunner::Wrapped(std::shared_ptr<TaskRunner> runner, engine::Task task, int run) {
  co_await task;
  if (runner->run_ == run) runner->StopTask();
}

std::shared_ptr<TaskRunner> TaskRunner::RunTask(engine::Task task, bool persistent) {
  auto self = shared_from_this();
  if (running_) return self;
  running_ = true;
  persistent_ = persistent;
  int run = ++run_;
  engine::TaskHandle handle = HostOf(persistent).Start(Wrapped(self, std::move(task), run));
  if (run_ == run) {
    handle_ = handle;
  } else {
    HostOf(persistent).Stop(handle);  // somebody stopped it in its first step, and the runner may have another by now
  }
  return self;
}

void TaskRunner::StopTask() {
  if (!running_) return;
  running_ = false;
  ++run_;
  HostOf(persistent_).Stop(handle_);
  Release(shared_from_this());
}

void TaskRunner::Dispose() {
  handle_ = {};
  running_ = persistent_ = false;
}

std::shared_ptr<TaskRunner> RunTask(engine::Task task, bool persistent) {
  return TaskRunner::Get()->RunTask(std::move(task), persistent);
}
