// The start of the game: the only place that knows everybody.
#include <malloc.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>
#include <optional>
#include <string>
#include <thread>
#include <vector>

#include "engine/app/app.h"
#include "engine/app/locale.h"
#include "engine/audio/audio.h"
#include "engine/data/child.h"
#include "engine/data/clock.h"
#include "engine/data/complain.h"
#include "engine/data/paths.h"
#include "engine/data/random.h"
#include "engine/data/settings.h"
#include "engine/data/store.h"
#include "engine/draw/device.h"
#include "engine/scene/scene.h"
#include "game/backend/wrapper/backend_mgr.h"
#include "game/core/real_time.h"
#include "game/core/time_util.h"
#include "game/match/toys.h"
#include "game/platform/publisher_sheet.h"
#include "game/start/scenes.h"
#include "game/start/views.h"
#include "outside/publisher/publisher.h"

#ifndef QUORYNTH_RELEASE
#include "game/tools/workshop.h"
#else  // what players get is built without the tools
namespace workshop {
constexpr char kOptions[] = "";
bool ReadOption(const std::string&, const std::string&) { return false; }
void Prepare() {}
void UseSettings() {}
bool Driven() { return false; }
void Offer() {}
bool Play() { return false; }
}  // namespace workshop
#endif

namespace {

constexpr char kHelp[] = R"(Quorynth, a match-3D puzzle game

Tap toys into the bar: three alike vanish. Collect what the cards at the top ask for. A mouse does all that a finger
does, and Escape leads back from anywhere.

  --home DIR         where your progress is kept [~/.local/share/quorynth]; each player has one
  --size 720x1280    of the window, when it opens
  --help             this text
)";

struct Choices {
  std::string home;
  glm::ivec2 size{720, 1280};
};

bool ReadSize(const std::string& text, glm::ivec2* size) {
  constexpr int kLeast = 100, kMost = 10'000;
  char more = 0;
  return std::sscanf(text.c_str(), "%dx%d%c", &size->x, &size->y, &more) == 2 && std::min(size->x, size->y) >= kLeast &&
         std::max(size->x, size->y) <= kMost;
}

bool ReadOption(const std::string& name, const std::string& value, Choices* choices) {
  if (name == "--home") return choices->home = value, !value.empty();
  if (name == "--size") return ReadSize(value, &choices->size);
  return workshop::ReadOption(name, value);
}

// The status to end with when the game is not to start.
std::optional<int> Read(int count, char** words, Choices* choices) {
  const std::vector<std::string> all(words + 1, words + count);
  if (std::ranges::find(all, "--help") != all.end()) return std::printf("%s%s", kHelp, workshop::kOptions), 0;
  for (size_t i = 0; i < all.size(); i += 2) {
    const std::string value = i + 1 < all.size() ? all[i + 1] : "";
    if (ReadOption(all[i], value, choices)) continue;
    std::fprintf(stderr, "quorynth: cannot use \"%s\"; see quorynth --help\n",
                 (all[i] + (value.empty() ? "" : " " + value)).c_str());
    return 2;
  }
  workshop::Prepare();
  return {};
}

std::string BackendPlace() {
  return engine::settings::Text("backend.host") + ":" + engine::settings::Text("backend.port");
}

// The online backend lives on the player's own machine and ends with the game. It shows the game's time, and at
// each start both go by the date, else whoever was away for some days would stay behind for ever.
void StartBackend(engine::Child& server) {
  std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorynth-server";
  if (!std::filesystem::exists(program)) return;
  RealTime::BelieveDate();
  server.Start({program, "--home", engine::paths::Home(), "--from",
                std::to_string(HaldorDefine::DateTimeToServerTime(TimeUtil::GetUtcNow()))},
               false);
}

// It needs a moment to start, in which the player sees the first picture.
void FindBackend(engine::Child& server) {
  if (!server.Running()) return;
  for (std::string line; server.Read(&line);) {
    if (!line.starts_with("port ")) continue;
    engine::settings::Set("backend.host", "127.0.0.1");
    engine::settings::Set("backend.port", line.substr(5));
    engine::settings::Set("backend.https", "false");
    engine::settings::Set("backend.own", "true");
    return;
  }
  engine::Complain("the backend did not start: the game is offline");
}

// What the publisher has for somebody who sits before the screen. Scripts begin without it.
void OfferToPlayer() {
  std::string text;
  engine::paths::ReadFile(engine::paths::Assets() + "/publisher.json", &text);
  if (!publisher::Read(text)) engine::Complain("publisher.json cannot be read: nothing is offered");
  publisher::Answer("UTGetLanguageCode", "", engine::SystemLocale().substr(0, 2));
  PublisherSheet::SwitchOn();
}

// As fast as the screen shows them, never faster than 60 a second.
void PlayFrames() {
  if (!engine::device::HasWindow()) return engine::Complain("there is no screen to play on");
  constexpr double kFrame = 0.0166;
  double last = engine::Clock::MachineSeconds();
  while (!engine::app::Quitting() && engine::device::TakeEvents()) {
    double now = engine::Clock::MachineSeconds();
    engine::app::Frame(now - last);
    last = now;
    double left = now + kFrame - engine::Clock::MachineSeconds();
    if (left > 0) std::this_thread::sleep_for(std::chrono::duration<double>(left));
  }
}

}  // namespace

int main(int count, char** words) {
  mallopt(M_MMAP_THRESHOLD, 256 << 10);  // else what levels leave behind is never given back
  mallopt(M_TRIM_THRESHOLD, 32 << 20);   // else a processor that draws gives memory back with every picture
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  const std::string usual_backend = BackendPlace();
  engine::SeedByChance();
  Choices choices;
  if (std::optional<int> status = Read(count, words, &choices)) return *status;
  if (!choices.home.empty()) engine::paths::SetHome(choices.home);
  engine::settings::Read(engine::paths::Home() + "/settings.json");
  workshop::UseSettings();
  if (!engine::paths::LockHome()) {
    std::fprintf(stderr, "quorynth: the game already runs with %s\n", engine::paths::Home().c_str());
    return 1;
  }
  if (chdir(engine::paths::Home().c_str()) == 0) {
    engine::store::Open("values.db");
    publisher::Open("publisher.state");
  } else {
    engine::Complain("cannot enter " + engine::paths::Home() + ": values last as long as the game");
  }

  const bool driven = workshop::Driven();
  engine::Child server;
  if (BackendPlace() == usual_backend) StartBackend(server);  // else the driver or a tester has one
  engine::device::Open({.size = choices.size, .window = !driven, .icon = "face_calf"});
  OfferToys();
  OfferViews();
  workshop::Offer();
  DefineScenes();
  if (engine::device::HasWindow()) OfferToPlayer();
  engine::scene::Load("Init");
  if (!driven) engine::app::Frame(0);
  engine::audio::Open(driven ? engine::audio::Output::kLoopback : engine::audio::Output::kDevice);
  FindBackend(server);

  if (!workshop::Play()) PlayFrames();
  Orvane_BackendMgr::Instance().FinishChanges(1);
  engine::store::Close();
  engine::audio::Close();
  engine::device::Close();
  server.End();
  std::fflush(stdout);
  std::_Exit(0);  // managers live to the end of the process
}
