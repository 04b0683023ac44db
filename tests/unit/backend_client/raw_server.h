// Answers every connection with the same bytes, whatever they are, and closes it.
#pragma once

#include <netinet/in.h>
#include <sys/socket.h>
#include <unistd.h>

#include <string>
#include <thread>
#include <vector>

namespace backend_test {

class RawServer {
 public:
  explicit RawServer(std::string answer) : answer_(std::move(answer)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    // Local connections only. The port is left at 0, so the system picks one and getsockname tells
    // which.
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(listening_, reinterpret_cast<sockaddr*>(&address), size);
    listen(listening_, 8);
    getsockname(listening_, reinterpret_cast<sockaddr*>(&address), &size);
    port_ = ntohs(address.sin_port);
    thread_ = std::thread([this] { Run(); });
  }
  ~RawServer() { Stop(); }

  int Port() const { return port_; }
  const std::vector<std::string>& Stop() {  // what was asked, headers and all
    if (thread_.joinable()) {
      // Wakes the thread from accept, which then fails and ends Run. After the join asked_ no
      // longer changes, so it needs no lock; a second call just returns it again.
      shutdown(listening_, SHUT_RDWR);
      thread_.join();
      close(listening_);
    }
    return asked_;
  }

 private:
  void Run() {
    for (int client; (client = accept(listening_, nullptr, nullptr)) >= 0; close(client)) {
      std::string& all = asked_.emplace_back();
      char piece[65536];
      // The size is unknown until the headers are complete. If they end at byte 120 and announce
      // 10 bytes, reading stops at 120 + 4 + 10 = 134.
      for (size_t size = std::string::npos; all.size() < size;) {
        const ssize_t got = read(client, piece, sizeof piece);
        if (got <= 0) break;
        all.append(piece, static_cast<size_t>(got));
        const size_t body = all.find("\r\n\r\n"), length = all.find("Content-Length: ");
        if (body != all.npos && length < body) size = body + 4 + std::stoul(all.substr(length + 16));
      }
      // Without MSG_NOSIGNAL, a client that has already hung up would end the whole test process.
      send(client, answer_.data(), answer_.size(), MSG_NOSIGNAL);
    }
  }

  int listening_ = socket(AF_INET, SOCK_STREAM, 0);
  int port_ = 0;
  std::string answer_;
  std::vector<std::string> asked_;
  std::thread thread_;
};

}  // namespace backend_test
