// Work of a manager that is done once at a time, and goes on when the view that asked for it has gone:
//
//   engine::Task Join() { return join_.Run(JoinGroup()); }   // whoever asks meanwhile waits for the same
#pragma once

#include "game/core/task_runner.h"

class SharedTask {
 public:
  engine::Task Run(engine::Task work) {
    if (!Running()) running_ = PersistentTaskHost::GetInstance().tasks.Start(std::move(work));
    return Wait(running_);
  }
  bool Running() const { return running_.Running(); }

 private:
  static engine::Task Wait(engine::TaskHandle work) {
    while (work.Running()) co_await engine::NextFrame{};
  }
  engine::TaskHandle running_;
};
