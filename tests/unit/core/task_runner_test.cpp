/*
 * Checks how tasks start, stop and share runners. A counting coroutine adds one for each frame it
 * lives through, so its counter shows when it was stopped. NextFrame stands in for the game loop.
 */
#include "game/core/task_runner.h"

#include <gtest/gtest.h>

#include "engine/data/clock.h"

namespace {

void NextFrame() {
  engine::TheClock().Advance(0.02);
  engine::tasks::Resume();
}

// RunTask runs this up to the first co_await, where the counter is still 0; each resume then adds
// one.
engine::Task Count(int* steps, std::function<void()> first = {}) {
  if (first) first();
  for (;; ++*steps) co_await engine::NextFrame{};
}

TEST(TaskRunner, StatesEndTheirTasksAndPersistentOnesGoOn) {
  int state = 0, persistent = 0, refused = 0;
  auto runner = RunTask(Count(&state));
  // The runner is busy, so this task is turned away and never counts.
  runner->RunTask(Count(&refused), false);
  auto other = RunTask(Count(&persistent), true);
  NextFrame();
  StateTaskHost::GetInstance().StopAllTasks();
  NextFrame();
  EXPECT_EQ(state, 1);
  EXPECT_EQ(persistent, 2);
  EXPECT_EQ(refused, 0);
  other->StopTask();
  NextFrame();
  EXPECT_EQ(persistent, 2);
}

// A view may close itself, and with it the task, before the task has waited once; the runner is free for others then.
TEST(TaskRunner, ATaskStoppedInItsFirstStepGoesNoFurtherAndDisturbsNobody) {
  int stopped = 0, next = 0;
  std::shared_ptr<TaskRunner> runner = TaskRunner::Get(), same;
  runner->RunTask(Count(&stopped,
                        [&] {
                          runner->StopTask();
                          // Started from within the stopped task's first step; when that step
                          // returns, it must not end this new one.
                          same = runner->RunTask(Count(&next), false);
                        }),
                  false);
  NextFrame();
  NextFrame();
  EXPECT_EQ(stopped, 0);
  EXPECT_EQ(next, 2);
  same->StopTask();
  NextFrame();
  EXPECT_EQ(next, 2);
}

}  // namespace
