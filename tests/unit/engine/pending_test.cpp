/*
 * Checks that an answer given on another thread, or by dropping the promise, reaches its pending
 * only through replies::Deliver, and that the first answer stands.
 */
#include "engine/app/pending.h"

#include <gtest/gtest.h>

#include <thread>

namespace engine {

TEST(Pending, ChangesOnlyWhenRepliesAreDelivered) {
  Promise<int> promise;
  Pending<int> pending = promise.GetPending();
  // The thread is joined before the checks, so only the missing Deliver keeps the pending running.
  std::thread([promise] { promise.Finish(7); }).join();
  EXPECT_TRUE(pending.Running());
  EXPECT_EQ(replies::InFlight(), 1);
  replies::Deliver();
  ASSERT_TRUE(pending.Done());
  EXPECT_EQ(*pending.Value(), 7);
  EXPECT_EQ(replies::InFlight(), 0);
}

TEST(Pending, FailsWhenThePromiseIsDropped) {
  Pending<int> pending = Promise<int>().GetPending();
  replies::Deliver();
  EXPECT_TRUE(pending.Failed());
  EXPECT_EQ(pending.Value(), nullptr);
  EXPECT_EQ(replies::InFlight(), 0);
}

TEST(Pending, KeepsItsFirstResult) {
  Promise<int> promise;
  promise.Fail("no answer");
  promise.Finish(1);
  replies::Deliver();
  EXPECT_EQ(promise.GetPending().Error(), "no answer");
}

}  // namespace engine
