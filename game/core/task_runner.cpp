#include "game/core/task_runner.h"

namespace {

engine::TaskHost& HostOf(bool persistent) {
  return persistent ? PersistentTaskHost::GetInstance().tasks : StateTaskHost::GetInstance().tasks;
}

// An error in the task leaves its runner running and out of the pool: nobody gets a runner in doubt.
engine::Task Wrapped(std::shared_ptr<TaskRunner> runner, engine::Task task) {
  co_await task;
  runner->StopTask();
}

}  // namespace

std::shared_ptr<TaskRunner> TaskRunner::RunTask(engine::Task task, bool persistent) {
  auto self = shared_from_this();
  if (running_) return self;
  running_ = true;
  persistent_ = persistent;
  engine::TaskHandle handle = HostOf(persistent).Start(Wrapped(self, std::move(task)));
  if (running_ && handle.Running()) handle_ = handle;
  return self;
}

void TaskRunner::StopTask() {
  if (!running_) return;
  running_ = false;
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
