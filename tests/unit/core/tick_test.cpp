/*
 * Checks the dispatcher that calls objects once a frame, and two users of it: managers that can
 * pause and the frame counter. Objects that are added wait until the next Dispatch, which just
 * lets them in, and are called from the one after. Most counts below are therefore one less than
 * the number of dispatches. The dispatcher, the clock and the log are shared, so tests put back
 * what they change.
 */
#include "game/core/tick.h"

#include <gtest/gtest.h>

#include <functional>
#include <memory>
#include <stdexcept>

#include "engine/data/clock.h"
#include "game/core/fps_counter.h"
#include "game/core/log.h"

namespace {

struct Counter : ITickable {
  std::function<void()> on_tick;
  int ticks = 0;
  void Tick() override {
    ++ticks;
    if (on_tick) on_tick();
  }
};

class TickTest : public testing::Test {
 protected:
  void TearDown() override { TickDispatcher::DropInstance(); }
  TickDispatcher& dispatcher = TickDispatcher::GetInstance();
};

TEST_F(TickTest, CallsByPriorityFromTheNextFrameOn) {
  std::string order;
  Counter late, early;
  late.on_tick = [&] { order += 'l'; };
  early.on_tick = [&] { order += 'e'; };
  dispatcher.Add(&late, 9);
  // Adding an object again must not make a second entry; it would be called twice and the order
  // would read "ell".
  dispatcher.Add(&late, 4);
  dispatcher.Add(&early, 0);
  dispatcher.Dispatch();
  EXPECT_EQ(order, "");
  dispatcher.Dispatch();
  // The lower number goes first, whatever the order of adding.
  EXPECT_EQ(order, "el");
}

TEST_F(TickTest, WhoLeavesIsNotCalledAgainEvenInThisFrame) {
  Counter first, second, fickle;
  // Both leave while the frame's calls are under way; second has the same priority and its turn is
  // still to come, so it must be skipped.
  first.on_tick = [&] { dispatcher.Remove(&first), dispatcher.Remove(&second); };
  dispatcher.Add(&first, 2);
  dispatcher.Add(&second, 2);
  dispatcher.Add(&fickle, 2);
  dispatcher.Remove(&fickle);  // settled before joining
  for (int i = 0; i < 3; ++i) dispatcher.Dispatch();
  EXPECT_EQ(first.ticks, 1);
  EXPECT_EQ(second.ticks, 0);
  // Removing it before the first Dispatch had no effect: it joins there and is called in the other
  // two.
  EXPECT_EQ(fickle.ticks, 2);
}

TEST_F(TickTest, SurvivesObjectsThatThrowOrDieInTheirFrame) {
  std::string log;
  GameLog::SetSink([&](GameLog::Level, const std::string& line) { log += line; });
  GameLog::Enabled = true;
  auto victim = std::make_unique<Counter>();
  Counter killer, last;
  killer.on_tick = [&] {
    // The victim dies before its turn in the same frame, so the dispatcher must no longer hold its
    // address. In the next frame this reset does nothing.
    victim.reset();
    throw std::runtime_error("broken");
  };
  // Equal priorities are called in the order of adding, so the killer comes before the other two.
  for (ITickable* object :
       {static_cast<ITickable*>(&killer), static_cast<ITickable*>(victim.get()), static_cast<ITickable*>(&last)})
    dispatcher.Add(object, 2);
  dispatcher.Dispatch();
  dispatcher.Dispatch();
  // The killer throws again in the next frame, but with the log off nothing is added, so "broken"
  // stands there once. The last object is still called both times.
  GameLog::Enabled = false;
  dispatcher.Dispatch();
  GameLog::SetSink(nullptr);
  EXPECT_EQ(last.ticks, 2);
  EXPECT_EQ(log, "broken");
}

struct Manager : UpdatableSingleton<Manager> {
  int ticks = 0;
  void OnTick() override { ++ticks; }
};

TEST_F(TickTest, ManagersPauseAndComeBackUnpaused) {
  Manager& manager = Manager::GetInstance();
  manager.Init();
  // A second Init must not register the manager twice, or it would tick twice a frame.
  manager.Init();
  dispatcher.Dispatch();
  dispatcher.Dispatch();
  manager.Paused = true;
  dispatcher.Dispatch();
  // The first frame lets it in, the second ticks, and the third is skipped by the pause.
  EXPECT_EQ(manager.ticks, 1);
  manager.Deinit();
  dispatcher.Dispatch();
  manager.Init();
  dispatcher.Dispatch();
  dispatcher.Dispatch();
  // One frame to join again and one tick, though nobody has reset Paused since Deinit.
  EXPECT_EQ(manager.ticks, 2);
  Manager::DropInstance();
  EXPECT_EQ(Manager::GetInstance().ticks, 0);
  Manager::DropInstance();
}

TEST_F(TickTest, FramesPerSecondOverHalfSecondsAtAnySpeed) {
  // Game time runs ten times as fast, but the counter must go by real time and still find 50 and
  // 100.
  engine::TheClock().SetScale(10);
  FpsCounter& counter = FpsCounter::GetInstance();
  counter.Tick();
  counter.StartRecord();
  // Stopped before a frame was counted, so the average is 0 and not a division by zero.
  EXPECT_EQ(counter.StopRecord().Average, 0);
  counter.StartRecord();
  for (int frame = 0; frame < 200; ++frame) {
    // Two seconds at 50 frames per second, then one at 100, so several half seconds fall wholly
    // into each speed.
    engine::TheClock().Advance(frame < 100 ? 0.02 : 0.01);
    counter.Tick();
  }
  FpsRecord record = counter.StopRecord();
  EXPECT_NEAR(record.Min, 50, 1);
  EXPECT_NEAR(record.Max, 100, 1);
  EXPECT_GT(record.Average, record.Min);
  EXPECT_LT(record.Average, record.Max);
  FpsCounter::DropInstance();
  engine::TheClock().SetScale(1);
}

}  // namespace
