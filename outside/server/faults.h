// What may go wrong between game and backend, ordered by a test for the next calls.
#pragma once

#include <condition_variable>
#include <mutex>
#include <optional>
#include <string>
#include <vector>

#include "outside/server/wire.h"

namespace server {

struct Fault {
  enum Kind {
    kDelay,    // the finished reply is held back for `amount` seconds
    kFail,     // HTTP status `amount` in place of any work
    kRefuse,   // reply code `amount` in place of any work
    kDrop,     // the connection closes before any work
    kLose,     // the work is done, but the connection closes in place of a reply
    kCut,      // the reply ends half-way
    kShort,    // the reply ends after its code
    kLong,     // more follows than belongs there
    kType,     // the first value after the code is of another type
    kMillion,  // the first list in the reply announces a million entries
  };
  Kind kind;
  double amount = 0;
  int times = 1;
  std::string at;  // only calls whose path holds this
};

class Faults {
 public:
  void Add(Fault fault);
  void Clear();
  std::vector<Fault> Take(const std::string& path);  // those that hit this call, each used up by one

  // Finished replies are kept back, from paths that hold `at`, until all may go.
  void Hold(const std::string& at);
  void Go();
  void WaitToGo(const std::string& path);
  int Held();  // how many wait now

 private:
  std::mutex mutex_;
  std::vector<Fault> faults_;
  std::optional<std::string> hold_at_;
  int held_ = 0;
  std::condition_variable go_;
};

// The reply as the faults leave it.
std::string WriteBroken(List reply, const std::vector<Fault>& faults);

}  // namespace server
