// HTTP on one port of 127.0.0.1, one request a connection. Whoever sends too much, too slowly or without an end is cut
// off, so that nobody can lock the others out.
#pragma once

#include <httplib.h>

#include <string>
#include <thread>

namespace server {

class Listener : public httplib::Server {
 public:
  ~Listener() override { End(); }

  // On a free port when it is 0. Throws when it is taken.
  void Start(int connections, int port);
  void End();  // waits for the calls that are under way
  int Port() const { return port_; }

 private:
  bool process_and_close_socket(socket_t socket) override;

  int port_ = -1;
  std::thread thread_;
};

constexpr char kUploadPath[] = "v1/uploadArchive";  // the only request that may be long

// One field of a form that was sent to a Listener.
std::string FormField(const httplib::Request& request, const std::string& name);

// Closes the connection of the request that this thread is serving, without a word.
void HangUp();

}  // namespace server
