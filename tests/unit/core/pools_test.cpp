/*
 * Checks three pools that differ in which object they hand out next. ObjectPool gives the one
 * released first, ItemPool the one released last, and CallbackPool runs the functions it was built
 * with. In all three an object released twice must be stored once, or two users would share it.
 */
#include "game/core/pools.h"

#include <gtest/gtest.h>

namespace {

struct Row : PoolItem {
  int number = 0;
  int recycled = 0;
  void Dispose() { number = 0; }
  void OnRecycle() override { ++recycled; }
};

TEST(Pools, GiveTheOldestObjectAgainOnceAndFresh) {
  auto first = ObjectPool::Get<Row>(), second = ObjectPool::Get<Row>();
  EXPECT_NE(first, second);
  first->number = 7;
  // If the second release counted, first would be in the pool twice and the last Get below would
  // return it again.
  ObjectPool::Release(first);
  ObjectPool::Release(first);
  ObjectPool::Release(second);
  EXPECT_EQ(ObjectPool::Get<Row>(), first);
  EXPECT_EQ(first->number, 0);
  EXPECT_EQ(ObjectPool::Get<Row>(), second);
  EXPECT_NE(ObjectPool::Get<Row>(), first);

  auto list = ListPool<int>::Get();
  list->push_back(1);
  ListPool<int>::Release(list);
  EXPECT_EQ(ListPool<int>::Get(), list);
  EXPECT_TRUE(list->empty());
}

TEST(Pools, OfAnOwnerGiveTheNewestItem) {
  ItemPool<Row> pool;
  auto first = pool.Get(), second = pool.Get();
  pool.Release(first);
  pool.Release(second);
  pool.Release(second);
  // The second release of the same item must not reach OnRecycle.
  EXPECT_EQ(second->recycled, 1);
  EXPECT_EQ(pool.Get(), second);
  pool.Clear();
  EXPECT_NE(pool.Get(), first);
}

TEST(CallbackPool, NeverHandsOneObjectToTwo) {
  int taken = 0;
  CallbackPool<std::vector<int>> pool([&](auto&) { ++taken; }, [](auto& list) { list.clear(); });
  auto list = pool.Get();
  list->push_back(1);
  pool.Release(list);
  pool.Release(list);
  EXPECT_EQ(pool.CountInactive(), 1);
  EXPECT_TRUE(pool.Get()->empty());
  EXPECT_NE(pool.Get(), list);
  EXPECT_EQ(pool.CountAll(), 2);
  EXPECT_EQ(pool.CountActive(), 2);
  // Three calls of Get, but two objects: the first list was handed out twice.
  EXPECT_EQ(taken, 3);
}

}  // namespace
