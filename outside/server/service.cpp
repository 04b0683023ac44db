#include "outside/server/service.h"

#include <httplib.h>
#include <netinet/in.h>
#include <sys/socket.h>

#include <algorithm>
#include <semaphore>
#include <stdexcept>
#include <thread>

#include "engine/data/complain.h"
#include "outside/server/backend.h"
#include "outside/server/controls.h"
#include "outside/server/faults.h"

namespace server {
namespace {

constexpr int kConnections = 64, kControlConnections = 4;
constexpr size_t kLongestRequest = 64 << 10, kLongestArchive = 16 << 20;
constexpr char kRoot[] = "/haldorServer/", kUpload[] = "v1/uploadArchive";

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
  return request.path.ends_with(kUpload) || request.get_header_value<uint64_t>("Content-Length") <= kLongestRequest;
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

class Listener : public httplib::Server {
 public:
  ~Listener() override { End(); }

  void Start(int connections, int port) {
    new_task_queue = [connections] { return new Connections(connections); };
    set_keep_alive_max_count(1'000'000);
    set_payload_max_length(kLongestArchive);
    set_pre_routing_handler(BeforeTheBody);
    set_tcp_nodelay(true);
    port_ = port ? (bind_to_port("127.0.0.1", port) ? port : -1) : bind_to_any_port("127.0.0.1");
    if (port_ < 0) throw std::runtime_error("port " + std::to_string(port) + " is taken");
    ::listen(svr_sock_, kConnections);  // the library leaves room for five to wait
    thread_ = std::thread([this] { listen_after_bind(); });
    while (!is_running()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  void End() {
    stop();
    if (thread_.joinable()) thread_.join();
  }
  int Port() const { return port_; }

 private:
  int port_ = -1;
  std::thread thread_;
};

// One field of a form: what stands between the blank line after its head and the next boundary.
std::string FormField(const httplib::Request& request, const std::string& name) {
  std::string type = request.get_header_value(kFormType);
  std::string boundary = "--" + type.substr(std::min(type.size(), type.find("boundary=") + 9));
  size_t field = request.body.find(boundary + "\r\nContent-Disposition: form-data; name=\"" + name + "\"");
  size_t start = request.body.find("\r\n\r\n", field);
  if (start == std::string::npos) return "";
  size_t end = request.body.find("\r\n" + boundary, start + 4);
  return request.body.substr(start + 4, end - start - 4);
}

// Closes the connection that a request came on, without a word.
void HangUp(const httplib::Request& request) {
  for (int socket = 3; socket < 1024; ++socket) {
    sockaddr_in peer{};
    socklen_t size = sizeof peer;
    if (getpeername(socket, reinterpret_cast<sockaddr*>(&peer), &size) != 0 || peer.sin_family != AF_INET) continue;
    if (ntohs(peer.sin_port) == request.remote_port) shutdown(socket, SHUT_RDWR);
  }
}

}  // namespace

struct Service::Listeners {
  explicit Listeners(Backend& backend) : backend(backend), controls(backend, faults) {}

  void Serve(const httplib::Request& request, httplib::Response& response);
  bool Transfer(const std::string& path, const httplib::Request& request, httplib::Response& response);
  void Answer(const Entry& entry, const httplib::Request& request, httplib::Response& response,
              const std::vector<Fault>& hits);

  Backend& backend;
  Faults faults;
  Controls controls;
  Listener game, control;
};

void Service::Listeners::Serve(const httplib::Request& request, httplib::Response& response) {
  std::string path = request.path.substr(sizeof kRoot - 1);
  controls.Count(path);
  std::vector<Fault> hits = faults.Take(path);
  double delay = 0;
  for (const Fault& fault : hits) {
    if (fault.kind == Fault::kDelay) delay = std::max(delay, fault.amount);
    if (fault.kind == Fault::kDrop) return HangUp(request);
    if (fault.kind == Fault::kFail) response.status = static_cast<int>(fault.amount);
  }
  if (response.status == -1) {
    if (const Entry* entry = FindOperation(path)) {
      Answer(*entry, request, response, hits);
    } else if (!Transfer(path, request, response)) {
      response.status = 404;
    }
  }
  if (delay > 0) std::this_thread::sleep_for(std::chrono::duration<double>(delay));
  if (std::ranges::any_of(hits, [](const Fault& fault) { return fault.kind == Fault::kLose; })) HangUp(request);
}

bool Service::Listeners::Transfer(const std::string& path, const httplib::Request& request,
                                  httplib::Response& response) {
  if (path == kUpload) {
    auto part = [&](const char* name) { return FormField(request, name); };
    Archive stored = backend.Change([&](World& world) {
      return StoreArchive(world, part("projectId"), part("userId"), {0, part("uploadCode"), part("file")});
    });
    std::string line = std::to_string(stored.code) + (stored.code == kOk ? "#" + stored.upload_code : "");
    response.set_content(line, "text/plain");
    return true;
  }
  if (path == "v1/downloadArchive") {
    Fields wanted = Fields::Read(request.body);
    Archive found = backend.Change(
        [&](World& world) { return FetchArchive(world, wanted.Text("projectId"), wanted.Text("userId")); });
    response.set_header("code", std::to_string(found.code));
    response.set_header("uploadCode", found.upload_code);
    response.set_content(found.bytes, "application/octet-stream");
    return true;
  }
  return false;
}

void Service::Listeners::Answer(const Entry& entry, const httplib::Request& request, httplib::Response& response,
                                const std::vector<Fault>& hits) {
  uint8_t key = backend.ScramblingKey();
  try {
    List reply;
    auto refusal = std::ranges::find(hits, Fault::kRefuse, &Fault::kind);
    if (refusal != hits.end()) {
      reply = {static_cast<int>(refusal->amount), nullptr};
    } else {
      reply = backend.Answer(entry, Scramble(request.body, key));
    }
    response.set_content(Scramble(WriteBroken(std::move(reply), hits), key), "application/x-msgpack");
  } catch (const WireError& error) {
    engine::Complain(std::string("server: ") + error.what());
    response.status = 400;
  } catch (const std::exception& error) {
    engine::Complain(std::string("server: ") + entry.path + ": " + error.what());
    response.status = 500;
  }
}

Service::Service(Backend& backend, int port, int control_port) : listeners_(std::make_unique<Listeners>(backend)) {
  Listeners& all = *listeners_;
  all.game.Post(std::string(kRoot) + ".*",
                [&all](const httplib::Request& request, httplib::Response& response) { all.Serve(request, response); });
  all.control.Post(".*", [&all](const httplib::Request& request, httplib::Response& response) {
    std::string answer;
    if (!all.controls.Do(request.body, &answer)) response.status = 400;
    response.set_content(answer, "text/plain; charset=utf-8");
  });
  all.game.Start(kConnections, port);
  all.control.Start(kControlConnections, control_port);
}

Service::~Service() = default;

int Service::Port() const { return listeners_->game.Port(); }
int Service::ControlPort() const { return listeners_->control.Port(); }

}  // namespace server
