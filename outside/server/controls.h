// What a test may do to the server, one line of words at a time; docs/server.md lists them.
#pragma once

#include <map>
#include <mutex>
#include <string>

namespace server {

class Backend;
class Faults;

class Controls {
 public:
  Controls(Backend& backend, Faults& faults) : backend_(backend), faults_(faults) {}

  // False when the line makes no sense; the answer then says why.
  bool Do(const std::string& line, std::string* answer);

  void Count(const std::string& path);

 private:
  std::string Calls();

  Backend& backend_;
  Faults& faults_;
  std::mutex mutex_;
  std::map<std::string, int> calls_;
};

}  // namespace server
