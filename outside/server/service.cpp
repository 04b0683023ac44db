/*
 * Runs two HTTP listeners on one Backend. A POST under kRoot goes to Serve, which counts the path,
 * takes the faults set for it, and lets Answer run an operation or Transfer move an archive before
 * the delaying, holding and losing faults act. A POST to the other port goes to Controls, which
 * shares the Faults object with Serve, so a command sent there changes how later game calls are
 * treated.
 */
#include "outside/server/service.h"

#include <algorithm>
#include <thread>

#include "engine/data/complain.h"
#include "outside/server/backend.h"
#include "outside/server/controls.h"
#include "outside/server/faults.h"
#include "outside/server/listener.h"

namespace server {
namespace {

constexpr int kConnections = 64, kControlConnections = 4;
constexpr char kRoot[] = "/haldorServer/";

}  // namespace

// The order of the members matters. Controls is built on faults, so faults comes before it. The
// listeners come last and are destroyed first, while the faults and controls that their handlers
// use still exist.
struct Service::Listeners {
  explicit Listeners(Backend& backend) : backend(backend), controls(backend, faults) {}
  ~Listeners() { faults.Go(); }  // the listeners wait for what is held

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
  // sizeof counts the closing zero, hence the 1: kRoot has 14 characters, and
  // "/haldorServer/v1/downloadArchive" leaves "v1/downloadArchive". The pattern given to Post
  // guarantees the prefix.
  std::string path = request.path.substr(sizeof kRoot - 1);
  controls.Count(path);
  std::vector<Fault> hits = faults.Take(path);
  double delay = 0;
  // Of several delays the longest counts, so 1 and 3 wait 3 seconds. A drop ends the call before
  // any operation has run.
  for (const Fault& fault : hits) {
    if (fault.kind == Fault::kDelay) delay = std::max(delay, fault.amount);
    if (fault.kind == Fault::kDrop) return HangUp();
    if (fault.kind == Fault::kFail) response.status = static_cast<int>(fault.amount);
  }
  // httplib leaves the status at -1 until somebody sets it. A fail fault has set it by now, so the
  // operation is skipped and the world stays as it was.
  if (response.status == -1) {
    if (const Entry* entry = FindOperation(path)) {
      Answer(*entry, request, response, hits);
    } else if (!Transfer(path, request, response)) {
      engine::Complain("server: operations.cpp has no " + path);
      response.status = 404;
    }
  }
  if (delay > 0) std::this_thread::sleep_for(std::chrono::duration<double>(delay));
  faults.WaitToGo(path);
  // Unlike a drop, this comes after the operation: the change is made, but the caller does not
  // learn of it.
  if (std::ranges::any_of(hits, [](const Fault& fault) { return fault.kind == Fault::kLose; })) HangUp();
}

bool Service::Listeners::Transfer(const std::string& path, const httplib::Request& request,
                                  httplib::Response& response) {
  if (path == kUploadPath) {
    auto part = [&](const char* name) { return FormField(request, name); };
    Archive stored = backend.Change([&](World& world) {
      return StoreArchive(world, part("projectId"), part("userId"), {0, part("uploadCode"), part("file")});
    });
    // The upload code follows only on success; a failure sends the bare number.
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
  // The key is read once, so that request and reply are scrambled with the same one.
  uint8_t key = backend.ScramblingKey();
  try {
    List reply;
    // A refusal never reaches the backend; its amount becomes the reply code.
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
    // A command that fails still sends its answer text, with status 400.
    if (!all.controls.Do(request.body, &answer)) response.status = 400;
    response.set_content(answer, "text/plain; charset=utf-8");
  });
  all.game.Start(kConnections, port);
  all.control.Start(kControlConnections, control_port);
}

// Defined here because unique_ptr needs the complete Listeners to delete it, and the header only
// declares that type.
Service::~Service() = default;

int Service::Port() const { return listeners_->game.Port(); }
int Service::ControlPort() const { return listeners_->control.Port(); }

}  // namespace server
