// The backend without its wire: opens the world in a folder and lets one request at a time into it. A reply is returned
// only after everything that it confirms is stored.
#pragma once

#include <mutex>
#include <optional>
#include <string>

#include "outside/server/operations.h"
#include "outside/server/world.h"

namespace server {

// For the game's own clock, and for tests, in which every run has to be the same.
struct Script {
  std::optional<uint64_t> seed;  // of all ids
  std::optional<int64_t> now;    // where the clock stands until the controls move it,
  bool runs = false;             // or goes on from
};

class Backend {
 public:
  Backend(const std::string& folder, const Rules& rules, Script script = {});

  uint8_t ScramblingKey() const { return world_.rules.scrambling_key; }
  List Answer(const Entry& entry, std::string_view body);

  // Runs `work` alone in the world, all or nothing.
  template <typename Work>
  auto Change(Work work) {
    std::lock_guard lock(mutex_);
    Begin();
    try {
      auto result = work(world_);
      world_.store.Commit();
      return result;
    } catch (...) {
      world_.store.Rollback();
      throw;
    }
  }

  // Nobody gets in any more: what is answered is stored, the rest never happened.
  void Close() { mutex_.lock(); }

 private:
  void Begin();

  std::mutex mutex_;
  World world_;
};

}  // namespace server
