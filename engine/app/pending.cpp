/*
 * Passes closures from any thread to the one that calls Deliver, through a queue under a mutex.
 * The atomic counter is separate and needs no lock.
 */
#include "engine/app/pending.h"

#include <atomic>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <vector>

#include "engine/data/complain.h"

namespace engine::replies {
namespace {
std::mutex mutex;
std::condition_variable posted;
std::vector<std::function<void()>> queue;
std::atomic<int> in_flight = 0;
}  // namespace

void Post(std::function<void()> delivery) {
  {
    std::lock_guard lock(mutex);
    queue.push_back(std::move(delivery));
  }
  posted.notify_all();
}

void Deliver() {
  std::vector<std::function<void()>> now;
  {
    std::lock_guard lock(mutex);
    now.swap(queue);
  }
  // Runs outside the lock, so a delivery may itself call Post; that one waits for the next
  // Deliver.
  for (auto& delivery : now) Guard("an answer's reader", delivery);
}

int InFlight() { return in_flight; }
void Started() { ++in_flight; }
void Finished() { --in_flight; }

bool WaitForPost(double seconds) {
  std::unique_lock lock(mutex);
  // The condition guards against false wake-ups and returns at once when something is already
  // queued.
  return posted.wait_for(lock, std::chrono::duration<double>(seconds), [] { return !queue.empty(); });
}

}  // namespace engine::replies
