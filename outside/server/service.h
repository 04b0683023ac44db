// The backend on two ports of 127.0.0.1: one for the game, one for the controls of a test.
#pragma once

#include <memory>
#include <string>

namespace server {

class Backend;

class Service {
 public:
  // Listens on free ports, or on the given ones. Throws when a port is taken.
  explicit Service(Backend& backend, int port = 0, int control_port = 0);
  ~Service();  // waits for the calls that are under way

  int Port() const;
  int ControlPort() const;

 private:
  struct Listeners;
  std::unique_ptr<Listeners> listeners_;
};

}  // namespace server
