// Many independent pieces of work on all cores.
#pragma once

#include <atomic>
#include <exception>
#include <mutex>
#include <thread>
#include <vector>

// Calls work(0) … work(count - 1), in any order, and returns when all are done. What the first failing one throws is
// thrown again.
template <class Work>
void OnAllCores(size_t count, const Work& work) {
  std::atomic<size_t> next = 0;
  std::exception_ptr mistake;
  std::mutex lock;
  auto run = [&] {
    for (size_t i; (i = next++) < count;) {
      try {
        work(i);
      } catch (...) {
        std::scoped_lock held(lock);
        if (!mistake) mistake = std::current_exception();
      }
    }
  };
  {
    std::vector<std::jthread> helpers;
    for (size_t i = 1; i < std::min<size_t>(count, std::thread::hardware_concurrency()); i++) helpers.emplace_back(run);
    run();
  }
  if (mistake) std::rethrow_exception(mistake);
}
