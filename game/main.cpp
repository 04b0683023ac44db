// The start of the game: the only place that knows everybody.
#include <malloc.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <string>
#include <thread>
#include <utility>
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
#include "game/match/toys.h"
#include "game/platform/publisher_sheet.h"
#include "game/start/scenes.h"
#include "game/start/views.h"
#include "game/tools/drive/backend_words.h"
#include "game/tools/drive/drive.h"
#include "game/tools/drive/game_words.h"
#include "game/tools/drive/match_words.h"
#include "game/tools/drive/network_words.h"
#include "game/tools/drive/publisher_words.h"
#include "game/tools/drive/screen_words.h"
#include "game/tools/editor/offer.h"
#include "game/tools/self_play.h"
#include "outside/publisher/publisher.h"

namespace {

constexpr char kUsage[] =
    "quorynth [--home DIR] [--size 720x1280] [--seed N] [--set NAME=VALUE]\n"
    "         [--now \"2026-03-10 09:00:00\"] [--zone +02:00]\n";

struct Choices {
  std::string home;
  glm::ivec2 size{720, 1280};
  int driven_in = -1, driven_out = -1;
  std::vector<std::pair<std::string, std::string>> settings;
};

bool Read(int count, char** words, Choices* choices) {
  std::string now;
  bool seeded = false;
  for (int i = 1; i < count; i += 2) {
    std::string name = words[i];
    if (i + 1 == count) return false;
    std::string value = words[i + 1];
    if (name == "--home") {
      choices->home = value;
    } else if (name == "--size") {
      if (std::sscanf(value.c_str(), "%dx%d", &choices->size.x, &choices->size.y) != 2) return false;
    } else if (name == "--seed") {
      engine::TheRandom().Seed(std::strtoull(value.c_str(), nullptr, 10));
      seeded = true;
    } else if (name == "--now") {
      now = value;
    } else if (name == "--zone") {
      if (!drive::SetZone(value)) return false;
    } else if (name == "--driven") {
      if (std::sscanf(value.c_str(), "%d,%d", &choices->driven_in, &choices->driven_out) != 2) return false;
    } else if (size_t equals = value.find('='); name == "--set" && equals != std::string::npos) {
      choices->settings.emplace_back(value.substr(0, equals), value.substr(equals + 1));
    } else {
      return false;
    }
  }
  if (!seeded) engine::SeedByChance();
  return now.empty() || drive::SetLocalClock(now);
}

std::string BackendPlace() {
  return engine::settings::Text("backend.host") + ":" + engine::settings::Text("backend.port");
}

// The online backend lives on the player's own machine and ends with the game. It shows the game's time.
void StartBackend(engine::Child& server) {
  std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "quorynth-server";
  if (!std::filesystem::exists(program)) return;
  server.Start({program, "--home", engine::paths::Home(), "--from", std::to_string(engine::TheClock().UnixMillis())},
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

// Nobody can see or touch the game: it plays by itself for two minutes of its own time and leaves pictures.
void PlayUnseen() {
  std::string folder = std::filesystem::path(engine::paths::Assets()).parent_path() / "pictures";
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  std::printf("The game plays by itself and writes pictures to %s\n", folder.c_str());
  SelfPlay player;
  constexpr int kSeconds = 120, kEvery = 8;
  for (int second = 1; second <= kSeconds && !engine::app::Quitting(); ++second) {
    bool picture = second % kEvery == 0;
    for (int frame = 1; frame <= 60; ++frame) engine::app::Frame(1 / 60.0, picture && frame == 60);
    char name[40];
    std::snprintf(name, sizeof name, "/play-%03d.png", second);
    if (picture) engine::device::SavePicture(folder + name);
  }
}

}  // namespace

int main(int count, char** words) {
  mallopt(M_MMAP_THRESHOLD, 256 << 10);  // else what levels leave behind is never given back
  engine::settings::Read(engine::paths::Assets() + "/settings.json");
  const std::string usual_backend = BackendPlace();
  Choices choices;
  if (!Read(count, words, &choices)) {
    std::fputs(kUsage, stderr);
    return 2;
  }
  if (!choices.home.empty()) engine::paths::SetHome(choices.home);
  engine::settings::Read(engine::paths::Home() + "/settings.json");
  for (const auto& [name, value] : choices.settings) engine::settings::Set(name, value);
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

  bool driven = choices.driven_in >= 0;
  engine::Child server;
  if (BackendPlace() == usual_backend) StartBackend(server);  // else the driver or a tester has one
  engine::device::Open({.size = choices.size, .window = !driven, .icon = "face_calf"});
  OfferToys();
  OfferViews();
  OfferEditor();
  DefineScenes();
  if (engine::device::HasWindow()) OfferToPlayer();
  engine::scene::Load("Init");
  if (!driven) engine::app::Frame(0);
  engine::audio::Open(driven ? engine::audio::Output::kLoopback : engine::audio::Output::kDevice);
  FindBackend(server);

  if (driven) {
    drive::AddScreenWords();
    drive::AddGameWords();
    drive::AddNetworkWords();
    drive::AddPublisherWords();
    drive::AddMatchWords();
    drive::AddBackendWords();
    drive::Run(choices.driven_in, choices.driven_out);
  } else {
    engine::device::HasWindow() ? PlayFrames() : PlayUnseen();
  }
  Orvane_BackendMgr::Instance().FinishChanges(1);
  engine::store::Close();
  engine::audio::Close();
  engine::device::Close();
  server.End();
  std::fflush(stdout);
  std::_Exit(0);  // managers live to the end of the process
}
