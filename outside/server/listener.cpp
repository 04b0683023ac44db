#include "outside/server/listener.h"

#include <netinet/tcp.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <semaphore>
#include <stdexcept>

namespace server {
namespace {

using Time = std::chrono::steady_clock;  // of the network, which no test can set

constexpr std::chrono::seconds kRequestTime{10}, kReplyTime{10};
constexpr size_t kLongestHead = 16 << 10, kLongestRequest = 64 << 10, kLongestArchive = 16 << 20, kMostUnread = 1 << 20;

thread_local socket_t served = -1;

bool Wait(socket_t socket, short event, Time::time_point end) {
  auto left = std::chrono::duration_cast<std::chrono::milliseconds>(end - Time::now()).count();
  pollfd wanted{socket, event, 0};
  return left > 0 && poll(&wanted, 1, static_cast<int>(left)) > 0;
}

// What comes and goes on one connection.
class Connection : public httplib::Stream {
 public:
  explicit Connection(socket_t socket) : socket_(socket) {}

  void EndHead() { in_head_ = false; }

  ssize_t read(char* to, size_t room) override {
    if (in_head_ && (head_ += room) > kLongestHead) return -1;
    if (at_ == end_) {
      if (!Wait(socket_, POLLIN, request_end_)) return -1;
      ssize_t got = recv(socket_, buffer_, sizeof buffer_, 0);
      if (got <= 0) return got;
      at_ = 0;
      end_ = static_cast<size_t>(got);
    }
    size_t given = std::min(room, end_ - at_);
    std::copy_n(buffer_ + at_, given, to);
    at_ += given;
    return static_cast<ssize_t>(given);
  }
  ssize_t write(const char* from, size_t size) override {
    if (!Wait(socket_, POLLOUT, Time::now() + kReplyTime)) return -1;
    return send(socket_, from, size, MSG_NOSIGNAL);
  }

  // What was refused unread is still on its way: closed before it came, the connection would take the answer with it.
  void Close() {
    shutdown(socket_, SHUT_WR);
    for (size_t unread = 0; unread < kMostUnread && Wait(socket_, POLLIN, request_end_);) {
      ssize_t got = recv(socket_, buffer_, sizeof buffer_, 0);
      if (got <= 0) break;
      unread += static_cast<size_t>(got);
    }
    close(socket_);
  }

  bool is_readable() const override { return true; }
  bool is_writable() const override { return true; }
  void get_remote_ip_and_port(std::string&, int&) const override {}
  void get_local_ip_and_port(std::string&, int&) const override {}
  socket_t socket() const override { return socket_; }

 private:
  socket_t socket_;
  const Time::time_point request_end_ = Time::now() + kRequestTime;
  bool in_head_ = true;
  size_t head_ = 0, at_ = 0, end_ = 0;
  char buffer_[4096];
};

// A connection keeps its thread while it lives, so no more are accepted than there are threads; the rest wait outside.
class Connections : public httplib::ThreadPool {
 public:
  explicit Connections(int count) : ThreadPool(static_cast<size_t>(count)), free_(count) {}

  void enqueue(std::function<void()> serve) override {
    free_.acquire();
    ThreadPool::enqueue([this, serve = std::move(serve)] {
      serve();
      free_.release();
    });
  }

 private:
  std::counting_semaphore<> free_;
};

// A body that would be unpacked could fill all memory, and so could one without end, or many long ones: they are
// refused unread.
bool IsModest(const httplib::Request& request) {
  if (request.has_header("Content-Encoding") || request.has_header("Transfer-Encoding")) return false;
  if (!request.has_header("Content-Length")) return false;
  return request.path.ends_with(kUploadPath) || request.get_header_value<uint64_t>("Content-Length") <= kLongestRequest;
}

// The library's own reader of forms wants a line end after the last boundary, and an upload has none. So forms reach us
// as plain bytes, with their type under another name.
constexpr char kFormType[] = "Form-Type";
httplib::Server::HandlerResponse BeforeTheBody(const httplib::Request& request, httplib::Response& response) {
  if (!IsModest(request)) {
    response.status = 413;
    return httplib::Server::HandlerResponse::Handled;
  }
  if (request.is_multipart_form_data()) {
    httplib::Headers& headers = const_cast<httplib::Request&>(request).headers;
    headers.emplace(kFormType, request.get_header_value("Content-Type"));
    headers.erase("Content-Type");
  }
  return httplib::Server::HandlerResponse::Unhandled;
}

}  // namespace

void Listener::Start(int connections, int port) {
  new_task_queue = [connections] { return new Connections(connections); };
  set_payload_max_length(kLongestArchive);
  set_pre_routing_handler(BeforeTheBody);
  set_tcp_nodelay(true);
  set_socket_options([](socket_t socket) {  // the library's own choice lets a second server share a port
    int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
  });
  port_ = port ? (bind_to_port("127.0.0.1", port) ? port : -1) : bind_to_any_port("127.0.0.1");
  if (port_ < 0) throw std::runtime_error("port " + std::to_string(port) + " is taken");
  ::listen(svr_sock_, connections);  // the library leaves room for five to wait
  // Who has said nothing yet takes no thread from others.
  int patience = std::chrono::seconds(kRequestTime).count();
  setsockopt(svr_sock_, IPPROTO_TCP, TCP_DEFER_ACCEPT, &patience, sizeof patience);
  thread_ = std::thread([this] { listen_after_bind(); });
  while (!is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
}

void Listener::End() {
  stop();
  if (thread_.joinable()) thread_.join();
}

bool Listener::process_and_close_socket(socket_t socket) {
  served = socket;
  Connection connection(socket);
  bool closed = false;
  bool ok = process_request(connection, true, closed, [&](httplib::Request&) { connection.EndHead(); });
  connection.Close();
  served = -1;
  return ok;
}

// What stands between the blank line after its head and the next boundary.
std::string FormField(const httplib::Request& request, const std::string& name) {
  std::string type = request.get_header_value(kFormType);
  std::string boundary = "--" + type.substr(std::min(type.size(), type.find("boundary=") + 9));
  size_t field = request.body.find(boundary + "\r\nContent-Disposition: form-data; name=\"" + name + "\"");
  size_t start = request.body.find("\r\n\r\n", field);
  if (start == std::string::npos) return "";
  size_t end = request.body.find("\r\n" + boundary, start + 4);
  return request.body.substr(start + 4, end - start - 4);
}

void HangUp() { shutdown(served, SHUT_RDWR); }

}  // namespace server
