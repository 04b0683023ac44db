/*
 * Checks when coroutine tasks run, stop and fail, by what they leave in two globals. Each step
 * adds a letter to said, and each Lock inside a coroutine counts in locks until its frame is
 * destroyed, so locks at 0 means that nothing is still held. Frame plays one frame of the engine:
 * the clock moves first, then waiting tasks resume, then those waiting for the end of the frame.
 */
#include "engine/app/task.h"

#include <gtest/gtest.h>

#include <stdexcept>
#include <string>

#include "engine/data/clock.h"

namespace engine {
namespace {

std::string said;
int locks = 0;
struct Lock {
  Lock() { ++locks; }
  ~Lock() { --locks; }
};

void Frame(double seconds = 1 / 60.0) {
  TheClock().Advance(seconds);
  tasks::Resume();
  tasks::ResumeAtEndOfFrame();
}

class TaskTest : public testing::Test {
 protected:
  void SetUp() override { said.clear(), locks = 0; }
  TaskHost host;
};

Task Inner(Lock* = nullptr) {
  Lock lock;
  said += "b";
  co_await NextFrame{};
  said += "c";
}
Task Outer() {
  Lock lock;
  said += "a";
  co_await Inner();
  said += "d";
  co_await Seconds{0.02};
  said += "e";
}

TEST_F(TaskTest, RunsItsFirstStepInsideTheStartAndNestsTasks) {
  TaskHandle task = host.Start(Outer());
  EXPECT_EQ(said, "ab");
  Frame();
  // One frame finishes Inner and carries Outer on to its next wait, so c and d come together.
  EXPECT_EQ(said, "abcd");
  Frame();
  EXPECT_EQ(said, "abcd");  // 20 ms are two frames
  Frame();
  EXPECT_EQ(said, "abcde");
  EXPECT_FALSE(task.Running());
  EXPECT_EQ(locks, 0);
}

TEST_F(TaskTest, GivesBackWhatItHeldWhenStopped) {
  TaskHandle task = host.Start(Outer());
  // Outer and the Inner it waits for are both suspended, each with its own Lock.
  EXPECT_EQ(locks, 2);
  host.Stop(task);
  EXPECT_EQ(locks, 0);
  Frame();
  EXPECT_EQ(said, "ab");
  EXPECT_EQ(host.Count(), 0);
}

TaskHost* switched = nullptr;
Task Next() {
  said += "2";
  co_await NextFrame{};
  said += "3";
}
Task StopsItself() {
  Lock lock;
  co_await NextFrame{};
  switched->StopAll();
  switched->Start(Next());
  said += "1";
  EXPECT_EQ(locks, 1);
  co_await Inner();  // not reached: this is the next suspension
  said += "never";
}

TEST_F(TaskTest, MayStopItselfAndIsFreedWhereItSuspendsNext) {
  switched = &host;
  host.Start(StopsItself());
  Frame();
  // Next runs its first step inside Start, so 2 comes before 1. Inner adds no b, because the
  // stopped task is freed at that co_await.
  EXPECT_EQ(said, "21");
  EXPECT_EQ(locks, 0);
  Frame();
  EXPECT_EQ(said, "213");
}

Task Fails() {
  co_await NextFrame{};
  throw std::runtime_error("broken");
}
Task Waits() {
  Lock lock;
  co_await Fails();
  said += "never";
}

Task Doubts() {
  Lock lock;
  const int64_t began = TheClock().Frame();
  // The condition is false in the frame it began in and throws in the next one.
  co_await Until{[began] { return TheClock().Frame() > began ? throw std::runtime_error("what now?") : false; }};
  said += "never";
}

TEST_F(TaskTest, AnErrorEndsOnlyItsTask) {
  host.Start(Waits());
  host.Start(Doubts());
  host.Start(Next());
  Frame();
  EXPECT_EQ(said, "23");
  EXPECT_EQ(locks, 0);
}

Task WaitsForAnswer(Pending<int> answer) {
  co_await answer;
  said += answer.Value() ? std::to_string(*answer.Value()) : "none";
  co_await EndOfFrame{};
  said += "!";
}

TEST_F(TaskTest, WaitsForAnswersAndTheEndOfTheFrame) {
  Promise<int> promise;
  host.Start(WaitsForAnswer(promise.GetPending()));
  Frame();
  promise.Finish(5);
  Frame();
  EXPECT_EQ(said, "");
  replies::Deliver();
  // One Frame gives both signs, since the end of the frame follows the resuming.
  Frame();
  EXPECT_EQ(said, "5!");
}

}  // namespace
}  // namespace engine
